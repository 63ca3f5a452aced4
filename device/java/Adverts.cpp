#include "device/java/Classes.h"

namespace device
{

void JavaClasses::AddAdverts()
{
    Add("com.ironsource.adqualitysdk.sdk.IronSourceAdQuality")
        .Answer("getInstance", GiveItself)
        .Accept({"initialize", "setUserConsent"});
    Add("com.facebook.ads.AdSettings").Accept({"setDataProcessingOptions"});
}

} // namespace device
