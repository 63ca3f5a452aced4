#pragma once

#include "engine/core/Event.h"
#include "game/ui/touch/TouchBlock.h"

#include <array>
#include <cstdint>
#include <list>
#include <string>
#include <string_view>

namespace engine
{
template <class T>
class TypeBuilder;
}
class MenuWindow;

/// The game's rules for adverts: when it asks the SDK for one, and when none may disturb.
class AdManager final : public engine::Referable
{
public:
    /// Moments for a full-screen advert; the names are the SDK's names of the sequences.
    enum class FullScreenVariant : std::int32_t
    {
        DEFAULT = 0,
        BACK_TO_MAINMENU = 1,
        GAME_START = 2,
        ON_PAUSE = 3,
        FROM_BACKGROUND = 4,
        CROSS_PROMO = 5
    };

    /// Passes on what the SDK reports of its adverts. Again and again does no harm.
    static void InitStatic() { Instance(); }

    /// Begins to follow the player through menus and levels, once.
    static void Init();

    /// Takes over how often the publisher wants adverts.
    static void ReadParameters();

    // --- What may show

    /// Whether adverts may show at all: in tournaments against others they may not.
    static bool ShowAdsCheck();
    static bool IsBannerBlockingMenu(const std::string& menuName);
    static bool NoBannerBlockingMenuOpen();
    static bool HasInternet();
    static bool IsMoreGamesAvailable();
    static bool CanShowRateThisApp() { return false; }

    // --- Requests

    static void ShowFullScreen();
    static void ShowFullScreen(const std::string& variant, bool alwaysShow = false);
    static void CacheFullScreenAd(const std::string& variant);
    static void CacheAllFullScreenAds();
    static void ShowCachedFullScreenAdWithVariant(const std::string& variant);
    static void ShowVideoAd(const std::string& variant); ///< also while adverts are blocked
    static void ShowBanner();
    static void ShowBannerWithVariant(const std::string& variant);
    static void HideBanner();
    static void BlockAllAds();
    static void UnblockAllAds();
    static void ShowMoreGames();

    /// The only place for a banner is the end screen.
    static void ShowProperBannerIfPossible();

    // --- What became of them

    static inline engine::Event<> VideoAdWatchingSuccess;
    static inline engine::Event<> VideoAdWatchingCancel;
    static inline engine::Event<> VideoAdWatchingFailure;
    static inline engine::Event<> FullscreenAdEnded; ///< of every full-screen advert
    static inline engine::Event<> FullscreenAdFailure;
    static inline engine::Event<> MoreGamesOpen;

private:
    /// Full-screen adverts between so many runs, after the first ones without.
    struct FinishRule
    {
        const char* counterKey;
        int adInterval = 0;
        int runsWithoutAd = 0;

        bool IsDue() const;
    };

    AdManager();
    static AdManager& Instance();

    // What the SDK reports
    void HandleVideoWatched(int points);
    void HandleVideoCanceled() { VideoAdWatchingCancel(); }
    void HandleVideoFailed() { VideoAdWatchingFailure(); }
    void HandleAdEnded() { FullscreenAdEnded(); }
    void HandleAdFailed() { FullscreenAdFailure(); }
    void HandleTouchesTaken() { touches.emplace_back().Take(); }
    void HandleTouchesGiven();
    void HandleBackFromBackground();

    // Where the player is
    void InitGameManager();
    void HandleLevelLoaded() { BlockAllAds(); }
    void HandleGameFinished();
    void HandleLoadSceneFinished(const std::string& name);
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);

    void ShowCustomOrNormalBanner();

    static constexpr std::array<std::string_view, 4> bannerBlockingMenus{"Shop", "Shop_Currency",
                                                                         "GameMode", "Levels"};

    FinishRule success{"Finish_Success"};
    FinishRule failure{"Finish_Fail"};
    int menuVideoDelay = 0; ///< returns to the menu that never bring an advert
    std::string previousSceneLoaded;
    bool isInitialized = false;
    std::list<TouchBlock> touches; ///< one for each of the SDK's own screens
};
void Describe(engine::TypeBuilder<AdManager::FullScreenVariant>& type);
