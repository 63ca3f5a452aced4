#include "engine/scene/Preferences.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

// There is no advert provider yet. Whoever asks for an advert hears at once that there is none, and
// so never waits for its end.

void PlatformPluginManager::AdFail()
{
    ZQLogger::Info("PM OnAdFail");
    PluginEvents::AdFailEvent();
}

void PlatformPluginManager::ShowAdIfPossible()
{
    AdFail();
}

void PlatformPluginManager::ShowAdWithVariant(Text /*adVariant*/, bool /*alwaysShow*/)
{
    AdFail();
}

void PlatformPluginManager::ShowCachedAdWithVariant(Text /*adVariant*/)
{
    AdFail();
}

void PlatformPluginManager::ShowOfferWall(Text /*variant*/)
{
    PluginEvents::FailWhileShowingOfferWallEvent();
}

void PlatformPluginManager::ShowVideoForCoin(Text /*variant*/, bool /*ignoreBlockAllAds*/,
                                             const std::optional<std::string>& /*placement*/)
{
    StartRoutine(WaitForVideoFail());
}

Routine PlatformPluginManager::WaitForVideoFail()
{
    co_await EndOfFrame();
    PluginEvents::FailWhileWathchingVideoEvent();
}

void PlatformPluginManager::BlockAdsAfterBuyingInapp()
{
    Preferences().SetInt("PM_BLOCK_ADS_AFTER_INAPP", 1);
}

void PlatformPluginManager::SetGameState(PMGameState state)
{
    const bool isGameplayHidden =
        PluginManager::GetRemoteParameter("PM_DISABLE_GAMEPLAY_STATE") == "TRUE";
    gameState = state == PMGameState::gameplay && isGameplayHidden ? PMGameState::main_menu : state;
}
