/*
 * Lists the advert providers for testers, with their state and buttons to load and show their
 * adverts. ShowProvidersGUI subscribes to the advert events, reads the providers from the registry
 * and opens the screen. OnFrame polls which adverts are loaded, and DrawTests chooses between the
 * "Cache" and "Show" buttons by what it found. ShowAd tries an advert out and reports the result.
 * While adIsCurrentlyDisplayed is set, Draw leaves the screen empty, so each way in which an
 * advert can end or fail has to clear it.
 */
#include "sdk/config/testing/ProvidersGUI.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Find.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"

using namespace engine;

namespace
{

constexpr const char* adVariant = "TesterGUI";
// The remaining fifth on the right holds the column of buttons.
constexpr float listWidth = 0.8f; // part of the screen
constexpr float listHeight = 1 - TesterScreen::top;

/// A cell of the list.
GuiOptions Cell(float width)
{
    return {.width = static_cast<float>(PMUtils::GetPixelWidth(width)),
            .height = static_cast<float>(PMUtils::GetPixelHeight(TesterScreen::rowHeight))};
}

// A full row takes 0.22 + 2 * 0.11 + 3 * 0.1 = 0.74 of the width, which fits the 0.78 that Draw
// gives the list. Check this sum when a column is added or widened.
constexpr float nameWidth = 0.22f;
constexpr float stateWidth = 0.11f;
constexpr float testWidth = 0.1f;

const char* NameOf(PMAdType type)
{
    switch (type)
    {
    case PMAdType::interstitial:
        return "interstitial";
    case PMAdType::banner:
        return "banner";
    // Any other value also reads as video, so a new advert type needs a case of its own here and
    // in ShowAd.
    default:
        return "video";
    }
}

} // namespace

void ProvidersGUI::Describe(TypeBuilder<ProvidersGUI>& type)
{
    type.Base<TesterScreen>();
}

void ProvidersGUI::ShowProvidersGUI()
{
    FollowAdverts();
    // A flag left over from an advert whose end was never reported would keep the screen empty.
    adIsCurrentlyDisplayed = false;
    RefreshProviders();
    Show();
}

void ProvidersGUI::FollowAdverts()
{
    Follow(PluginManager::EnableAllTouchesEvent, &ProvidersGUI::OnEndOfAd);
    Follow(PluginManager::BackFromBackgroundEvent, &ProvidersGUI::OnBackFromBackground);
    Follow(PluginManager::EndOfAdEvent, &ProvidersGUI::OnEndOfAd);
    Follow(PluginManager::InterstitialClickedEvent, &ProvidersGUI::OnClick);
    Follow(PluginManager::VideoWatchedWithSuccessEvent, &ProvidersGUI::OnWatched);
    Follow(PluginManager::VideoWatchingCancelledEvent, &ProvidersGUI::OnEndOfAd);
    Follow(PluginManager::FailWhileWathchingVideoEvent, &ProvidersGUI::OnEndOfAd);
}

// Asks the object itself which kinds of advert it has, so a provider with both interstitials and
// videos gets both sets of handlers.
void ProvidersGUI::FollowAdvertsOf(IProvider& provider)
{
    if (auto* interstitials = dynamic_cast<IAdsProvider*>(&provider))
    {
        Follow(interstitials->EndOfAdEvent, &ProvidersGUI::OnEndOfAd);
        Follow(interstitials->AdFailEvent, &ProvidersGUI::OnEndOfAd);
    }
    if (auto* videos = dynamic_cast<IVideoAds*>(&provider))
    {
        Follow(videos->VideoWatchedWithSuccessEvent, &ProvidersGUI::OnWatched);
        Follow(videos->VideoWatchingCaneceledEvent, &ProvidersGUI::OnEndOfAd);
        Follow(videos->FailWhileWathchingVideoEvent, &ProvidersGUI::OnEndOfAd);
    }
}

// The argument types are deduced from the event and from the handler, so the two must match
// exactly. ShowProvidersGUI and ShowAd come here again on every call, often with the same pair.
template <class... Args>
void ProvidersGUI::Follow(Event<Args...>& event, void (ProvidersGUI::*handler)(Args...))
{
    event.Remove(this, handler); // it may follow already
    event.Add(this, handler);
}

void ProvidersGUI::OnBackFromBackground()
{
    // Otherwise the return may bring the next advert.
    if (!PluginManager::IsBackgroundAdActive())
    {
        OnEndOfAd();
    }
}

// Rebuilds both lists from the registry. It also drops the configuration text, which is how the
// "Refresh Providers" button leads back from that text to the list. Without a registry both lists
// stay empty.
void ProvidersGUI::RefreshProviders()
{
    providersConfigText.clear();
    providers.clear();
    idleTags.clear();
    const Ref<PMProvidersManager> registry = Find<PMProvidersManager>();
    if (registry == nullptr)
    {
        return;
    }
    for (const auto& [tag, provider] : registry->GetProviders())
    {
        if (ToLower(tag) != "empty")
        {
            providers[tag] = provider;
        }
    }
    // Must follow the loop above: a tag with data counts as idle only if it is not among the
    // providers.
    for (const auto& [tag, record] : registry->GetProvidersData())
    {
        if (!providers.contains(tag))
        {
            idleTags.insert(tag);
        }
    }
}

// Asks the providers at most once in 2 s of real time, and only while the screen is shown. Tags
// are only added here; ShowAd takes them out again.
void ProvidersGUI::OnFrame()
{
    constexpr double refreshInterval = 2; // s
    if (!IsShown() || Time::Real() - lastCacheRefreshTime <= refreshInterval)
    {
        return;
    }
    lastCacheRefreshTime = Time::Real();
    for (const auto& [tag, provider] : providers)
    {
        if (provider == nullptr || !provider->IsProviderEnable)
        {
            continue;
        }
        auto* interstitials = dynamic_cast<ICachedInterstitial*>(provider.Get());
        if (interstitials != nullptr && interstitials->IsInterstitialCached())
        {
            cachedAds.insert(tag);
        }
        auto* videos = dynamic_cast<IVideoAds*>(provider.Get());
        if (videos != nullptr && videos->IsVideoAvailable())
        {
            availableVideoProviders.insert(tag);
        }
    }
}

// --- Trying out

void ProvidersGUI::ShowAd(const std::string& tag, IProvider& provider, PMAdType type)
{
    FollowAdvertsOf(provider); // the core tells only of those that it has asked for
    bool isShown = false;
    try
    {
        switch (type)
        {
        case PMAdType::interstitial:
            cachedAds.erase(tag);
            adIsCurrentlyDisplayed = true; // before the call, which may end it at once
            isShown = dynamic_cast<IAdsProvider&>(provider).ShowAd(adVariant);
            // If a handler has cleared the flag during the call, it stays clear even though ShowAd
            // returned true; a false result clears it as well.
            adIsCurrentlyDisplayed = adIsCurrentlyDisplayed && isShown;
            break;
        case PMAdType::banner:
            isShown =
                dynamic_cast<IBannerProvider&>(provider).ShowBanner(BannerPosition::bottom_center);
            // Holds the tag of the provider, as HideBanner has to find it again. A failed attempt
            // leaves no banner noted.
            bannerShown = isShown ? tag : "";
            break;
        case PMAdType::video:
            availableVideoProviders.erase(tag);
            adIsCurrentlyDisplayed = true;
            dynamic_cast<IVideoAds&>(provider).ShowVideoForCoin(adVariant);
            // No result is looked at here, so SUCCESS in the log means only that the call did not
            // throw.
            isShown = true;
            break;
        default:
            break;
        }
    }
    catch (const std::exception& error)
    {
        ZQLogger::Warning("ShowAd Exception: ", error.what());
        // The flag was set before the call, and no event need follow an exception, so the screen
        // would stay empty.
        adIsCurrentlyDisplayed = false;
    }
    ZQLogger::Info("ShowAd ", NameOf(type), isShown ? " SUCCESS for " : " FAIL for ", tag);
    if (!isShown)
    {
        PluginManager::ShowPopup("ShowAd FAIL",
                                 std::string("ShowAd ") + NameOf(type) + " FAILED for " + tag +
                                     "\nCheck log for more info.",
                                 "OK");
    }
}

// Hides the banner of the provider noted in bannerShown, whichever row was pressed. The note is
// cleared first, so the "Show BANNER" buttons come back even if a refresh has dropped that
// provider.
void ProvidersGUI::HideBanner()
{
    const auto shown = providers.find(std::exchange(bannerShown, {}));
    auto* provider =
        shown != providers.end() ? dynamic_cast<IBannerProvider*>(shown->second.Get()) : nullptr;
    if (provider != nullptr)
    {
        provider->HideBanner();
    }
}

void ProvidersGUI::LoadProvidersConfig(const std::string& platform)
{
    const std::string path = PMUtils::GetProvidersDataFilePath(platform);
    const Ref<TextAsset> text = Resources::Load<TextAsset>(path);
    // A missing file and an empty one are treated alike: the text stays empty, and Draw goes on
    // showing the list.
    providersConfigText = text != nullptr ? text->Text() : "";
    if (providersConfigText.empty())
    {
        ZQLogger::Warning("Providers file not found in Resources catalog! ", path);
    }
}

// --- Drawing

void ProvidersGUI::Draw()
{
    if (adIsCurrentlyDisplayed)
    {
        return;
    }
    Gui::Box(PMUtils::MakeRect(0, top, 1, listHeight), "", backgroundStyle);
    DrawButtons();
    const GuiArea area(PMUtils::MakeRect(0.01f, top, listWidth - 0.02f, listHeight));
    if (!PluginManager::IsPluginManagerReady())
    {
        Gui::Label("Waiting for PM ready event", {}, labelStyle);
        if (Gui::Button("Start PM again", Cell(testWidth * 2), buttonStyle))
        {
            PluginManager::StartPluginManager();
        }
        return;
    }
    if (!providersConfigText.empty())
    {
        const GuiScrollView view(
            scrollPosition, {.maxHeight = static_cast<float>(PMUtils::GetPixelHeight(listHeight))});
        Gui::Label(providersConfigText, {}, labelStyle);
        return;
    }
    DrawList();
}

void ProvidersGUI::DrawButtons()
{
    // Rows are 0.1 of the screen apart and buttons 0.095 high, which leaves a gap of 0.005; row 3
    // starts at top + 0.3.
    const auto isPressed = [this](int row, const char* text) {
        return Gui::Button(
            PMUtils::MakeRect(listWidth, top + 0.1f * static_cast<float>(row), 0.198f, 0.095f),
            text, buttonStyle);
    };
    if (isPressed(0, "Refresh Providers"))
    {
        RefreshProviders();
    }
    if (isPressed(1, "Show Android Configuration"))
    {
        LoadProvidersConfig("android");
    }
    if (isPressed(2, "Show iOS Configuration"))
    {
        LoadProvidersConfig("ios");
    }
    if (isPressed(3, "Show Amazon Configuration"))
    {
        LoadProvidersConfig("amazon");
    }
}

void ProvidersGUI::DrawList()
{
    {
        const GuiRow header;
        Gui::Label("<b>Provider</b>", Cell(nameWidth), labelStyle);
        Gui::Label("<b>Initialized</b>", Cell(stateWidth), labelStyle);
        Gui::Label("<b>Available</b>", Cell(stateWidth), labelStyle);
        Gui::Label("<b>TEST SHOW (BETA)</b>", Cell(3 * testWidth), labelStyle);
    }
    // The height left out, one and a half rows, makes room for the header.
    const GuiScrollView view(scrollPosition,
                             {.maxHeight = static_cast<float>(PMUtils::GetPixelHeight(
                                  listHeight - 1.5f * TesterScreen::rowHeight))});
    // The buttons in these rows run their actions inside this loop, so nothing they call may
    // change providers; RefreshProviders, for one, clears it.
    for (const auto& [tag, provider] : providers)
    {
        if (provider != nullptr)
        {
            DrawProvider(tag, *provider);
        }
    }
    for (const std::string& tag : idleTags)
    {
        const GuiRow row;
        Gui::Label(tag, Cell(nameWidth), labelStyle);
        // The two cells follow the header: not initialized, but available.
        DrawState(false);
        DrawState(true);
    }
}

void ProvidersGUI::DrawState(bool isGood)
{
    const Colour green{0.1f, 0.55f, 0.25f};
    const Colour red{0.75f, 0.2f, 0.15f};
    Gui::Label(isGood ? "TRUE" : "FALSE", Cell(stateWidth),
               PMUtils::CreateStyle(GuiSkin::Current().label, isGood ? green : red, Colour::White(),
                                    GuiAlign::MiddleCentre));
}

void ProvidersGUI::DrawProvider(const std::string& tag, IProvider& provider)
{
    const GuiRow row;
    Gui::Label(tag + " " + provider.PluginVersion, Cell(nameWidth), labelStyle);
    // Being in providers is what counts as initialized; the next cell tells whether the provider
    // is enabled.
    DrawState(true);
    DrawState(provider.IsProviderEnable);
    if (provider.IsProviderEnable)
    {
        DrawTests(tag, provider);
    }
}

// Draws up to three buttons, one for each kind of advert that the provider implements, which is
// why the header cell is three test cells wide.
void ProvidersGUI::DrawTests(const std::string& tag, IProvider& provider)
{
    const auto isPressed = [this](const char* text) {
        return Gui::Button(text, Cell(testWidth), buttonStyle);
    };
    if (dynamic_cast<IAdsProvider*>(&provider) != nullptr)
    {
        auto* cache = dynamic_cast<ICachedInterstitial*>(&provider);
        // A provider that cannot load ahead has no "Cache AD" step and gets "Show AD" at once. For
        // the others the button changes when OnFrame has found the advert loaded.
        if (cache != nullptr && !cachedAds.contains(tag))
        {
            if (isPressed("Cache AD"))
            {
                cache->CacheInterstitial(adVariant);
            }
        }
        else if (isPressed("Show AD"))
        {
            ShowAd(tag, provider, PMAdType::interstitial);
        }
    }
    if (dynamic_cast<IBannerProvider*>(&provider) != nullptr)
    {
        // There is one note for all providers, so while any banner is shown each banner row offers
        // to hide it.
        if (bannerShown.empty())
        {
            if (isPressed("Show BANNER"))
            {
                ShowAd(tag, provider, PMAdType::banner);
            }
        }
        else if (isPressed("Hide BANNER"))
        {
            HideBanner();
        }
    }
    if (auto* videos = dynamic_cast<IVideoAds*>(&provider))
    {
        // ShowAd removes the tag, so after a video the button is "Cache VIDEO" again until a later
        // poll finds one available.
        if (!availableVideoProviders.contains(tag))
        {
            if (isPressed("Cache VIDEO"))
            {
                videos->CacheVideo(adVariant);
            }
        }
        else if (isPressed("Show VIDEO"))
        {
            ShowAd(tag, provider, PMAdType::video);
        }
    }
}
