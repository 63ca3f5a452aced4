#include "sdk/mediation/sharing/AndroidSharingProvider.h"

#include "device/Java.h"
#include "engine/core/Encoding.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "sdk/mediation/attribution/AppsFlyerProvider.h"

using device::JavaClass;

namespace
{

constexpr const char* panelTitle = "Sharing";

} // namespace

void AndroidSharingProvider::Describe(engine::TypeBuilder<AndroidSharingProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidSharingProvider::OpenSharePanel(const std::vector<std::string>& items, Text mailTitle,
                                            engine::Vector2 /*position*/)
{
    AppsFlyerProvider::TrackShare();
    engine::RunGuarded(panelTitle, [&] {
        device::JavaObject& intent = JavaClass("android.content.Intent");
        intent.Call("setAction", "android.intent.action.SEND");
        intent.Call("setType", "text/plain");
        intent.Call("putExtra", "android.intent.extra.SUBJECT", mailTitle);
        intent.Call("putExtra", "android.intent.extra.TEXT", engine::Join(items, ""));
        JavaClass("com.zentiq.MainActivity")
            .Call("startActivity",
                  intent.CallForObject("createChooser", intent.shared_from_this(), panelTitle));
    });
    FalseBackFromBackgroundEvent();
}

void AndroidSharingProvider::OpenSharePanel(Text message, engine::Ref<engine::Texture> picture,
                                            Text mailTitle)
{
    AppsFlyerProvider::TrackShare();
    if (picture != nullptr)
    {
        engine::RunGuarded(panelTitle, [&] {
            JavaClass("com.qorm.pellorandroidnative.Utils")
                .Call("shareTextAndPicture", mailTitle, message, panelTitle,
                      engine::ToBase64(picture->ToPng()));
        });
    }
    FalseBackFromBackgroundEvent();
}
