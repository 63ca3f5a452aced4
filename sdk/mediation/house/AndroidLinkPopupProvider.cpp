/*
 * Offers a link in a native popup in place of an interstitial. ShowAd checks the remote texts,
 * marks the advert as showing and asks for the popup; the shared click event then leads to
 * OnButton, which opens the address if the player accepts and ends the advert either way.
 */
#include "sdk/mediation/house/AndroidLinkPopupProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

namespace
{

// Both labels are button texts and also the values that OnButton compares with, so they must
// differ from each other.
constexpr const char* declining = "No, thanks";
constexpr const char* accepting = "Get it now!";

} // namespace

void AndroidLinkPopupProvider::Describe(engine::TypeBuilder<AndroidLinkPopupProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidLinkPopupProvider::Initialize(engine::Transform& parent,
                                          const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    PluginManager::PopupButtonClickEvent.Add(this, &AndroidLinkPopupProvider::OnButton);
}

bool AndroidLinkPopupProvider::ShowAd(Text /*variant*/)
{
    if (!PluginManager::IsPluginManagerReady())
    {
        return false;
    }
    const std::string title = PluginManager::GetRemoteParameter("LINK_POPUP_TITLE");
    const std::string text = PluginManager::GetRemoteParameter("LINK_POPUP_TEXT");
    if (title.empty() || text.empty() ||
        PluginManager::GetRemoteParameter("LINK_POPUP_URL").empty())
    {
        ZQLogger::Info("You dont have content for link popup on server,please ad tags : "
                       "LINK_POPUP_TITLE LINK_POPUP_TEXT LINK_POPUP_URL");
        return false;
    }
    // Set before the popup appears, because OnButton ignores clicks while this is false.
    isAdShow = true;
    PluginManager::ShowPopup(title, text, std::vector<std::string>{declining, accepting});
    return true;
}

void AndroidLinkPopupProvider::OnButton(Text label)
{
    // Other parts of the SDK show popups too. One that is cancelled gives no label.
    if (!isAdShow || (label != declining && label != accepting && !label.empty()))
    {
        return;
    }
    // Cleared before the end event, so that its handlers find no advert showing.
    isAdShow = false;
    if (label == accepting)
    {
        engine::World::Current().Outside().addresses->Open(
            PluginManager::GetRemoteParameter("LINK_POPUP_URL"));
    }
    EndOfAdEvent();
}
