#include "game/economy/AdManager.h"

#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "sdk/core/PluginManager.h"

bool AdManager::ShowAdsCheck()
{
    return VorurazIvoz::Gameplay::GameManager::Instance() == nullptr ||
           GameSettings::Instance().levelSettings.GameplayType() !=
               GameplayType::AsyncMultiplayerTournament;
}

bool AdManager::IsMoreGamesAvailable()
{
    return PluginManager::IsFunctionalityEnableInReview(PMFunctionality::more_games);
}

void AdManager::ShowMoreGames()
{
    PluginManager::ShowMoreGames();
}
