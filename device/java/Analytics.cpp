#include "device/java/Classes.h"
#include "engine/core/Device.h"

using namespace engine;

namespace device
{

void JavaClasses::AddAnalytics()
{
    // A shared slot that holds the listener, not the listener itself: both answers below keep the
    // same slot, so one sees what the other has stored later.
    const auto listener = std::make_shared<std::shared_ptr<JavaListener>>();
    Add("com.zentiq.sdk.firebase.core.Analytics")
        .Answer("getInstance", GiveItself)
        .Answer("setVantorProxyListener", KeepListenerIn(listener))
        .Answer("getAppInstanceId",
                [listener](const JavaCall&) {
                    // Reads the slot at the time of the call. Without a listener the request is
                    // dropped, not kept for one that comes later.
                    CallLater(*listener, "AppInstanceIdReceived", {Device::Current().identifier});
                    return Value();
                })
        .Accept({"logEvent", "setConsent", "setUserId", "setUserProperty"});

    Add("com.zentiq.sdk.firebase.FCrashlytics")
        .Accept({"setCustomKey", "logMessage", "setUserId", "logException",
                 "setCrashlyticsCollectionEnabled"});
}

} // namespace device
