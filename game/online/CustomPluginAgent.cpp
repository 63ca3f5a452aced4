/*
 * Listens to the plug-ins, the scenes and the windows, and reacts with small routines. Init
 * connects the single agent, whose lastLevelIndex stops one ended level from being considered
 * twice until another scene load resets it. What must outlast a session, such as the skipped menu,
 * the count of returns and the prompts already shown, is kept in preferences. The first launch is
 * separate from those events and is started through TryImmediateLaunch.
 */
#include "game/online/CustomPluginAgent.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/scene/Preferences.h"
#include "game/economy/AdManager.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/FibrelHost.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;

namespace PluginAgents
{

CustomPluginAgent& CustomPluginAgent::Instance()
{
    return engine::OnePerWorld([] { return new CustomPluginAgent; });
}

void CustomPluginAgent::Init()
{
    // The exchange sets the flag and gives its old value in one step, so a second call adds no
    // handler twice.
    if (std::exchange(Instance().isSubscribed, true))
    {
        return; // start-up may come here twice
    }
    CustomPluginAgent* agent = &Instance();
    PluginManager::PluginManagerMakePauseEvent.Add(agent, &CustomPluginAgent::HandlePauseRequest);
    PluginManager::BackFromBackgroundEvent.Add(agent, &CustomPluginAgent::HandleReturn);
    VantorSceneManager::LoadSceneFinished.Add(agent, &CustomPluginAgent::HandleSceneLoaded);
    MenuManager::Instance().MenuOpened.Add(agent, &CustomPluginAgent::HandleMenuOpened);
}

int CustomPluginAgent::StartsCount()
{
    return RemotePrefsAgent::GetInt(engine::NameOf(PrefNamesInt::RunsCount));
}

void CustomPluginAgent::HandleReturn()
{
    constexpr double longTime = 8.0; // h
    engine::DateTime& lastActive = GameSettings::Instance().LastActive;
    const engine::DateTime now = engine::DateTime::Now();
    // LastActive is moved here only when a return is counted, so shorter absences add up. If it
    // stands at 9:00 and nothing else sets it, a return at 14:00 changes nothing, and one at 18:00
    // counts because nine hours have passed.
    if ((now - lastActive).TotalHours() >= longTime)
    {
        RemotePrefsAgent::SetInt(engine::NameOf(PrefNamesInt::RunsCount), StartsCount() + 1);
        lastActive = now;
    }
}

void CustomPluginAgent::HandlePauseRequest()
{
    if (const engine::Ref<DragObserver> touches = DragObserver::Instance())
    {
        touches->EndAllTouches();
    }
}

// --- The first press

bool CustomPluginAgent::WasDirectLaunchExecuted()
{
    return RemotePrefsAgent::GetInt(engine::NameOf(PrefNamesInt::WasMenuSkipped)) != 0;
}

void CustomPluginAgent::TryImmediateLaunch()
{
    if (WasDirectLaunchExecuted())
    {
        return;
    }
    if (PluginManagerUtil::GetRemoteParamBool(RemoteParamName::FIRST_START_MENUS_SKIP, true))
    {
        FibrelHost::HostFibrel(LaunchFirstLevel());
    }
    // Set whether or not a level was launched, so a player gets this chance once, even where the
    // parameter was false or the routine went back to the menu.
    RemotePrefsAgent::SetInt(engine::NameOf(PrefNamesInt::WasMenuSkipped), 1);
}

engine::Routine CustomPluginAgent::LaunchFirstLevel()
{
    MenuManager::Instance().OpenMenu("Loading", false);
    co_await engine::EndOfFrame();

    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const VehicleType vehicle = Garage::CurrentConfig().CurrentVehicleType();
    const std::optional<int> chapter = IAP::IAPStoreData::ChapterOf(vehicle);
    // A vehicle's levels follow each other in one list, by chapter. If a chapter had 10 levels,
    // chapter 2 would begin at index 20. The 0 for a missing chapter only keeps the sum valid, as
    // that case is turned away below.
    const auto first =
        static_cast<std::size_t>(chapter.value_or(0) * IAP::IAPStoreData::levelsPerChapter);
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(selection.GameMode(), false);
    const LevelScoreDataManager::Records records = LevelScoreDataManager::Instance().LoadModeScores(
        selection.GameMode(), GameDifficulty::Normal, vehicle);
    // The smaller of the two sizes bounds the index, because it is used on both lists. The test
    // for Locked must stay last, since it reads the record at that index.
    if (!chapter.has_value() || first >= std::min(levels.size(), records.size()) ||
        records[first]->LevelState == LevelState::Locked)
    {
        MenuManager::Instance().CloseMenu("Loading"); // the player goes on in the menu
        co_return;
    }
    selection.SetLevelName(levels[first]);
    selection.SetGameDifficulty(GameDifficulty::Normal);
    selection.SetGameplayType(GameplayType::SinglePlayer);
    VantorSceneManager::LoadVantorScene(VantorSceneManager::GameSceneName());
}

// --- After a level

void CustomPluginAgent::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == "EndGameMenu" && MenuManager::Instance().WindowsInCycle() <= 1)
    {
        FibrelHost::HostFibrel(ConsiderRating());
    }
}

bool CustomPluginAgent::IsDue(const std::string& levelsParameter, PrefNamesInt done)
{
    // The level must exist here, which ConsiderRating has checked. Indices start at 0 and the
    // publisher's lists at 1, so index 4 is looked up as 5, and a list of "3;5" makes it due.
    const int number = GameManager::Instance()->LevelIndex() + 1;
    const std::vector<int> levels =
        PluginManagerUtil::GetRemoteParamIntArray(levelsParameter).value_or(std::vector<int>());
    const std::string key = engine::NameOf(done) +
                            engine::NameOf(GameSettings::Instance().levelSettings.GameMode()) +
                            std::to_string(number);
    if (std::ranges::count(levels, number) == 0 || RemotePrefsAgent::GetInt(key) != 0)
    {
        return false;
    }
    // Asking uses the answer up: the same level in the same mode is not due again for this
    // preference. Ask only when the prompt will really follow.
    RemotePrefsAgent::SetInt(key, 1);
    return true;
}

engine::Routine CustomPluginAgent::ConsiderRating()
{
    co_await engine::EndOfFrame();
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || !AdManager::ShowAdsCheck() || level->LevelIndex() == lastLevelIndex ||
        level->GameResult() != GameResult::Finished)
    {
        co_return;
    }
    // Noted only after all the tests above have passed, so a level that was not finished can still
    // be considered later.
    lastLevelIndex = level->LevelIndex();
    if (IsDue("SUCCESS_LEVELS_CROSS_PROMO", PrefNamesInt::WasCrossPromoDisplayed))
    {
        engine::LogInfo(">>>>Show Cross promo");
    }
    // The rating is tested first because IsDue marks the level as done. In the other order, a
    // player who has already rated would use the mark up without seeing a window.
    if (engine::Preferences().GetInt("WasAppRated") == 0 &&
        IsDue("SUCCESS_LEVELS_RATE_POPUP", PrefNamesInt::WasRatePopupDisplayed))
    {
        engine::LogInfo(">>>>Open Rate Popup");
        MenuManager::Instance().OpenMenu("RatePopup");
    }
}

} // namespace PluginAgents
