/*
 * Decides when full-screen adverts and banners are asked of PluginManager, and passes its reports
 * on as events of its own. The single instance subscribes to those reports when it is created;
 * Init then adds the events of scenes, menus and levels, once. Adverts are blocked when a level is
 * loaded, and let through again for the pause menu, a return from the background and the end of
 * the level. Counters in the preferences and limits from remote parameters settle whether a
 * finished run or a return to the menu brings an advert.
 */
#include "game/economy/AdManager.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/Network.h"
#include "engine/scene/Preferences.h"
#include "game/economy/InstalledAppsBase.h"
#include "game/economy/ShowInMode.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/saving/PrefNames.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// 1 while an advert stands between the level and its end screen.
constexpr const char* levelEndAdKey = "AdWasShown";

/// The player has just watched a video for a doubled reward: that was enough.
constexpr const char* doubleVideoKey = "DoubleVideoWasPlayed";

// Counts the arrivals in the menu scene. HandleLoadSceneFinished raises it and never sets it back.
constexpr const char* menuReturnsKey = "Menu_VideoDelay";

bool IsLevelRunning()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()) &&
           level != nullptr && level->IsGameStarted();
}

// The name alone is not enough: while other windows are in the cycle, opening the pause menu
// brings no advert and closing it does not block them.
bool IsOutermostPauseMenu(const MenuWindow& menu)
{
    return menu.Name() == "PauseMenu" && MenuManager::Instance().WindowsInCycle() == 0;
}

} // namespace

void Describe(engine::TypeBuilder<AdManager::FullScreenVariant>& type)
{
    using Variant = AdManager::FullScreenVariant;
    // CacheAllFullScreenAds walks over these names and hands them to the SDK, so a variant left
    // out here is not cached in advance.
    type.Value("DEFAULT", Variant::DEFAULT)
        .Value("BACK_TO_MAINMENU", Variant::BACK_TO_MAINMENU)
        .Value("GAME_START", Variant::GAME_START)
        .Value("ON_PAUSE", Variant::ON_PAUSE)
        .Value("FROM_BACKGROUND", Variant::FROM_BACKGROUND)
        .Value("CROSS_PROMO", Variant::CROSS_PROMO);
}

AdManager& AdManager::Instance()
{
    // The lambda stands inside a member, which is why it may use the private constructor.
    return engine::OnePerWorld([] { return new AdManager; });
}

AdManager::AdManager()
{
    // Subscribed here and not in Init, so InitStatic is enough to have the reports passed on,
    // whatever ShowAdsCheck says.
    PluginManager::VideoWatchedWithSuccessEvent.Add(this, &AdManager::HandleVideoWatched);
    PluginManager::VideoWatchingCancelledEvent.Add(this, &AdManager::HandleVideoCanceled);
    PluginManager::FailWhileWathchingVideoEvent.Add(this, &AdManager::HandleVideoFailed);
    PluginManager::EndOfAdEvent.Add(this, &AdManager::HandleAdEnded);
    PluginManager::AdFailEvent.Add(this, &AdManager::HandleAdFailed);
    PluginManager::DisableAllTouchesEvent.Add(this, &AdManager::HandleTouchesTaken);
    PluginManager::EnableAllTouchesEvent.Add(this, &AdManager::HandleTouchesGiven);
}

void AdManager::Init()
{
    AdManager& self = Instance();
    // Sets the flag and tests its old value in one step. A second pass would subscribe the
    // handlers twice, and a return to the menu would then be able to count double.
    if (std::exchange(self.isInitialized, true))
    {
        return;
    }
    const std::string rateDateKey = engine::NameOf(PrefNames::LastRateMeDate);
    // Written only while no date is stored, so later starts keep the one that is there.
    if (RemotePrefsAgent::GetString(rateDateKey).empty())
    {
        RemotePrefsAgent::SetString(rateDateKey, engine::ToText(engine::DateTime::Now()));
    }
    if (ShowAdsCheck())
    {
        PluginManager::BackFromBackgroundEvent.Add(&self, &AdManager::HandleBackFromBackground);
        // The scene that is already loaded is handed over directly, as its event has passed. A
        // start in the menu therefore counts as a return too.
        self.HandleLoadSceneFinished(VantorSceneManager::CurrentSceneName());
        VantorSceneManager::LoadSceneFinished.Add(&self, &AdManager::HandleLoadSceneFinished);
        UnblockAllAds();
        MenuManager& menus = MenuManager::Instance();
        menus.MenuOpened.Add(&self, &AdManager::HandleMenuOpened);
        menus.MenuOpen.Add(&self, &AdManager::HandleMenuOpen);
        menus.MenuClose.Add(&self, &AdManager::HandleMenuClose);
        menus.MenuClosed.Add(&self, &AdManager::HandleMenuClosed);
        // Takes the level manager that may exist already; InstanceInit brings the later ones.
        self.InitGameManager();
        GameManager::InstanceInit.Add(&self, &AdManager::InitGameManager);
        CacheAllFullScreenAds();
    }
    ReadParameters();
    // A mark left over from an earlier run would keep the end screen waiting for an advert that is
    // not coming.
    engine::Preferences().SetInt(levelEndAdKey, 0);
}

void AdManager::ReadParameters()
{
    AdManager& self = Instance();
    const auto number = [](RemoteParamName name, int otherwise) {
        return PluginManagerUtil::GetRemoteParameterInt(name, otherwise);
    };
    // With the fallback of 100 for both numbers, adverts are due at runs 200, 300 and so on; run
    // 100 is still among the free ones.
    self.success.adInterval = number(RemoteParamName::FINISH_SUCCESS_AdInterval, 100);
    self.success.runsWithoutAd = number(RemoteParamName::FINISH_SUCCESS_NoAd, 100);
    self.failure.adInterval = number(RemoteParamName::FINISH_FAIL_AdInterval, 100);
    self.failure.runsWithoutAd = number(RemoteParamName::FINISH_FAIL_NoAd, 100);
    self.menuVideoDelay = number(RemoteParamName::MENU_VIDEO_DELAY, 3);
}

// --- What may show

bool AdManager::ShowAdsCheck()
{
    // Without a level manager the answer is yes, whatever gameplay type the settings still hold.
    // The type counts only once there is a manager.
    return GameManager::Instance() == nullptr ||
           GameSettings::Instance().levelSettings.GameplayType() !=
               GameplayType::AsyncMultiplayerTournament;
}

bool AdManager::IsBannerBlockingMenu(const std::string& menuName)
{
    return std::ranges::count(bannerBlockingMenus, menuName) > 0;
}

bool AdManager::NoBannerBlockingMenuOpen()
{
    const engine::Ref<MenuWindow> current = MenuManager::Instance().CurrentMenu();
    // No open menu at all counts as nothing in the way.
    return current == nullptr || !IsBannerBlockingMenu(current->Name());
}

bool AdManager::HasInternet()
{
    return engine::World::Current().Outside().network->IsReachable();
}

bool AdManager::IsMoreGamesAvailable()
{
    return PluginManager::IsFunctionalityEnableInReview(PMFunctionality::more_games);
}

// --- Requests

void AdManager::ShowFullScreen()
{
    if (ShowAdsCheck())
    {
        engine::LogInfo("=====FULL SCREEN");
        PluginManager::ShowAdIfPossible();
    }
}

void AdManager::ShowFullScreen(const std::string& variant, bool alwaysShow)
{
    if (ShowAdsCheck())
    {
        engine::LogInfo("=====FULL SCREEN VARIANT " + variant);
        PluginManager::ShowAdWithVariant(variant, alwaysShow);
    }
}

void AdManager::CacheFullScreenAd(const std::string& variant)
{
    PluginManager::CacheAdWithVariant(variant);
}

void AdManager::CacheAllFullScreenAds()
{
    for (const engine::EnumerationValue& variant : engine::TypeOf<FullScreenVariant>().values)
    {
        CacheFullScreenAd(std::string(variant.name));
    }
}

void AdManager::ShowCachedFullScreenAdWithVariant(const std::string& variant)
{
    engine::LogInfo("=====SHOW CACHED FULL SCREEN VARIANT " + variant);
    PluginManager::ShowCachedAdWithVariant(variant);
    CacheFullScreenAd(variant); // the next one
}

void AdManager::ShowVideoAd(const std::string& variant)
{
    constexpr bool ignoreBlockAllAds = true;
    engine::LogInfo("=====FULL SCREEN VIDEO " + variant);
    PluginManager::ShowVideoForCoin(variant, ignoreBlockAllAds);
}

void AdManager::ShowBanner()
{
    if (ShowAdsCheck())
    {
        engine::LogInfo("=====SHOW BANNER ");
        PluginManager::ShowBanner();
    }
}

void AdManager::ShowBannerWithVariant(const std::string& variant)
{
    if (ShowAdsCheck())
    {
        PluginManager::ShowBannerWithVariant(variant);
    }
}

void AdManager::HideBanner()
{
    PluginManager::HideBanner();
}

void AdManager::BlockAllAds()
{
    // Takes down a banner that already stands before new adverts are blocked.
    HideBanner();
    PluginManager::BlockAllAds();
}

void AdManager::UnblockAllAds()
{
    PluginManager::UnlockAllAds();
}

void AdManager::ShowProperBannerIfPossible()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // All four conditions must hold, so callers may ask at any moment and nothing happens away
    // from the end screen of a single-player game. The manager is tested for null before its state
    // is read.
    const bool isEndOfGame =
        GameSettings::Instance().levelSettings.GameplayType() == GameplayType::SinglePlayer &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()) &&
        level != nullptr && level->GameState() == GameState::EndGameScreen;
    if (isEndOfGame && NoBannerBlockingMenuOpen())
    {
        ShowBannerWithVariant("END_SCREEN");
    }
}

void AdManager::ShowMoreGames()
{
    if (!HasInternet())
    {
        // Offline the player gets only this message, and MoreGamesOpen is not raised.
        PluginManager::ShowPopup("Feature Unavailable",
                                 "Internet access requires for this feature to work", "OK");
        return;
    }
    PluginManager::ShowMoreGames();
    MoreGamesOpen();
}

// --- What the SDK reports

void AdManager::HandleVideoWatched(int)
{
    VideoAdWatchingSuccess();
}

// Each report of taken touches has added one TouchBlock, and each report here removes one. Two
// taken and one given back leave one block in place.
void AdManager::HandleTouchesGiven()
{
    if (!touches.empty()) // some networks give back what they never took
    {
        touches.pop_back();
    }
}

void AdManager::HandleBackFromBackground()
{
    if (const engine::Ref<DragObserver> fingers = DragObserver::Instance())
    {
        // Drags that were under way when the game left the foreground are ended before anything
        // else reacts.
        fingers->EndAllTouches();
    }
    ShowProperBannerIfPossible();
    // The parameter governs only the full-screen advert; the banner above is renewed either way.
    if (!PluginManagerUtil::GetRemoteParamBool(
            RemoteParamName::ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR))
    {
        return;
    }
    // In a running level adverts are blocked, so the block is lifted for this one request and set
    // again below. Whether the level runs is asked anew afterwards and not remembered.
    if (IsLevelRunning())
    {
        UnblockAllAds();
    }
    ShowCachedFullScreenAdWithVariant(engine::NameOf(FullScreenVariant::FROM_BACKGROUND));
    if (IsLevelRunning())
    {
        BlockAllAds();
    }
}

// --- Where the player is

void AdManager::InitGameManager()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || !ShowAdsCheck())
    {
        return;
    }
    level->LevelLoaded.Add(this, &AdManager::HandleLevelLoaded);
    level->GameFinished.Add(this, &AdManager::HandleGameFinished);
    // A level that is already loaded will not announce itself again, so the block is set here in
    // place of HandleLevelLoaded.
    if (level->IsLevelLoaded())
    {
        BlockAllAds();
    }
}

void AdManager::HandleLoadSceneFinished(const std::string& name)
{
    // The name is stored before the early return, so other scenes are remembered too. Menu, game,
    // menu counts as one return; loading the menu over itself counts as none.
    const std::string previous = std::exchange(previousSceneLoaded, name);
    if (name != VantorSceneManager::MenuSceneName() || previous == name)
    {
        return;
    }
    engine::PreferenceStore& preferences = engine::Preferences();
    // With menuVideoDelay at 3 the returns 1 to 3 stay quiet, and from the fourth on each one asks
    // for an advert.
    const int returns = preferences.GetInt(menuReturnsKey) + 1;
    preferences.SetInt(menuReturnsKey, returns);
    // The watched video makes up for one advert. The mark is used up at this return even if none
    // was due yet, and the return is counted all the same.
    if (preferences.GetInt(doubleVideoKey) == 1)
    {
        preferences.SetInt(doubleVideoKey, 0);
    }
    else if (returns > menuVideoDelay)
    {
        ShowCachedFullScreenAdWithVariant(engine::NameOf(FullScreenVariant::BACK_TO_MAINMENU));
    }
}

bool AdManager::FinishRule::IsDue() const
{
    const int runs = engine::Preferences().GetInt(counterKey);
    // With 5 free runs and an interval of 3, adverts are due at runs 6, 9 and 12, but not at 3. An
    // interval of 0 or less is taken as 1, which avoids a division by zero and makes each run
    // after the free ones due.
    return runs > runsWithoutAd && runs % std::max(adInterval, 1) == 0;
}

void AdManager::HandleGameFinished()
{
    // Comes first: the block from loading the level would still be in force for the banner and the
    // advert below.
    UnblockAllAds();
    if (ShowInMode::Instance() != nullptr)
    {
        ShowCustomOrNormalBanner();
    }
    else
    {
        ShowProperBannerIfPossible();
    }
    // Any result other than Finished falls under the rule for failures.
    const bool hasSucceeded = GameManager::Instance()->GameResult() == GameResult::Finished;
    if ((hasSucceeded ? success : failure).IsDue())
    {
        engine::Preferences().SetInt(levelEndAdKey, 1); // the end screen waits for it
        // The end of a level uses the same sequence as the return to the menu.
        ShowCachedFullScreenAdWithVariant(engine::NameOf(FullScreenVariant::BACK_TO_MAINMENU));
    }
}

// Needs a ShowInMode instance, which HandleGameFinished has checked. Plays are counted for each
// game mode: with an interval of 3, plays 1 and 2 bring the normal banner, and play 3 brings the
// custom one and starts again from 0.
void AdManager::ShowCustomOrNormalBanner()
{
    if (!ShowAdsCheck())
    {
        return;
    }
    // With nothing left to recommend, the count stays as it is and the normal banner is asked for.
    if (!InstalledAppsBase::Instance().NotInstalledIDs().empty())
    {
        const std::string key = "PLAYS_INTERVAL_PER_MODE_" +
                                engine::NameOf(GameSettings::Instance().levelSettings.GameMode());
        const int plays = RemotePrefsAgent::GetInt(key) + 1;
        RemotePrefsAgent::SetInt(key, plays);
        const std::optional<int> interval =
            engine::ParseInt(PluginManagerUtil::GetRemoteParameter("CUSTOM_BANNER_INTERVAL"));
        // At least, not exactly: if the interval is lowered below the present count, the custom
        // banner comes at the next play. An interval that is no number leaves only the normal
        // banner.
        if (interval && plays >= *interval)
        {
            RemotePrefsAgent::SetInt(key, 0);
            ShowInMode::Instance()->ShowElement();
            return;
        }
        if (interval)
        {
            engine::LogInfo(engine::Format("{0}:{1}", *interval, plays));
        }
    }
    ShowProperBannerIfPossible();
}

void AdManager::HandleMenuOpen(MenuWindow& menu)
{
    if (IsOutermostPauseMenu(menu))
    {
        // Lifts the level's block for the time of the pause; HandleMenuClose sets it again.
        UnblockAllAds();
        ShowCachedFullScreenAdWithVariant(engine::NameOf(FullScreenVariant::ON_PAUSE));
    }
    if (IsBannerBlockingMenu(menu.Name()))
    {
        HideBanner();
    }
}

void AdManager::HandleMenuOpened(MenuWindow& menu)
{
    // This menu is not among bannerBlockingMenus, so it takes the banner down but does not ask for
    // it back when it closes.
    if (menu.Name() == "Loading")
    {
        HideBanner();
    }
}

void AdManager::HandleMenuClose(MenuWindow& menu)
{
    if (IsOutermostPauseMenu(menu))
    {
        BlockAllAds();
    }
}

void AdManager::HandleMenuClosed(MenuWindow& menu)
{
    const engine::Ref<ShowInMode> custom = ShowInMode::Instance();
    // A custom banner that is showing keeps the normal one away. If another blocking menu is the
    // current one by now, ShowProperBannerIfPossible does nothing.
    if (IsBannerBlockingMenu(menu.Name()) && (custom == nullptr || !custom->IsShowing()))
    {
        ShowProperBannerIfPossible();
    }
}
