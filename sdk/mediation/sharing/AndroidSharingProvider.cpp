/*
 * Opens the Android share panel for a list of texts, or for a message with a picture. Both
 * overloads take the same path: they report the share to AppsFlyerProvider, make the native call
 * inside RunGuarded, and then raise FalseBackFromBackgroundEvent.
 */
#include "sdk/mediation/sharing/AndroidSharingProvider.h"

#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "sdk/core/android/PellorAndroidNative.h"
#include "sdk/mediation/attribution/AppsFlyerProvider.h"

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
        // The items are joined with nothing between them, so {"a", "b"} is shared as "ab".
        PellorAndroidNative::OpenSharePanel(engine::Join(items, ""), mailTitle, panelTitle);
    });
    FalseBackFromBackgroundEvent();
}

void AndroidSharingProvider::OpenSharePanel(Text message, engine::Ref<engine::Texture> picture,
                                            Text mailTitle)
{
    AppsFlyerProvider::TrackShare();
    // Without a picture no panel opens, though the share is tracked and the event below is raised
    // all the same.
    if (picture != nullptr)
    {
        engine::RunGuarded(panelTitle, [&] {
            PellorAndroidNative::OpenSharePanel(message, mailTitle, *picture, panelTitle);
        });
    }
    FalseBackFromBackgroundEvent();
}
