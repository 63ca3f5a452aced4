/*
 * Checks how the configuration of a game mode and of its single levels decides what is played, and
 * how a difficulty changes a level's target time. The fixture fills the shared GameConfig, and the
 * tests ask it directly or through a LevelSettings selection, which looks things up there. A
 * level's entry wins over its mode, and what the entry leaves open comes from the mode, except for
 * custom parameters.
 */
#include "game/level/GameConfig.h"

#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelSettingsModifierManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace VorurazIvoz::GameConfiguration;

namespace
{

/// Missions in town with a quad; the second one in the harbour with a boat.
class Configured : public testing::Test
{
protected:
    Configured()
    {
        auto missions = std::make_shared<GameModeConfig>();
        missions->SceneryName = "town";
        missions->VehicleType = VehicleType::Quad;
        missions->CustomViewParameters.Set(MissionConfigurationParameters::Reward, 100);
        auto boat = std::make_shared<ModeLevelConfig>();
        boat->SceneryName = "harbour";
        boat->VehicleType = VehicleType::RIB;
        missions->LevelsConfig.Set("level02", boat);
        // An entry that sets nothing, to tell a missing value apart from a missing entry.
        missions->LevelsConfig.Set("level03", std::make_shared<ModeLevelConfig>());
        config.ModeConfigs.Set(GameMode::Quarnel, missions);
    }

    GameScene scene;
    GameConfig& config = GameConfigDataManager::Instance().Config();
};

} // namespace

TEST_F(Configured, LevelsGoBeforeTheirMode)
{
    constexpr GameMode mode = GameMode::Quarnel;
    EXPECT_EQ(config.TryGetSceneryName(mode, "level01"), "town");
    EXPECT_EQ(config.TryGetSceneryName(mode, "level02"), "harbour");
    EXPECT_EQ(config.TryGetSceneryName(mode, "level03"), "town") << "the entry names none";
    EXPECT_EQ(config.TryGetVehicleType(mode, "level02"), VehicleType::RIB);
    EXPECT_EQ(config.TryGetVehicleType(mode, "level03"), VehicleType::Quad);
    EXPECT_EQ(config.TryGetSceneryName(GameMode::Sandbox, "level01"), std::nullopt);

    const char* reward = MissionConfigurationParameters::Reward;
    EXPECT_TRUE(config.TryGetCustomParameter(mode, "level01", reward).has_value());
    // Scenery and vehicle fall back one by one, but parameters do not: level02 has an entry
    // without a reward, and the mode's 100 is not used in its place.
    EXPECT_FALSE(config.TryGetCustomParameter(mode, "level02", reward).has_value())
        << "an entry replaces the mode's parameters";
    EXPECT_EQ(config.TryGetGameModeWithDefaultVehicle(VehicleType::Quad), mode);
    // The boat belongs to a level's entry, and this search looks at the modes' own vehicles.
    EXPECT_EQ(config.TryGetGameModeWithDefaultVehicle(VehicleType::RIB), std::nullopt);
}

TEST_F(Configured, DecidesWhatASelectionIsPlayedWith)
{
    Settings::LevelSettings selection;
    selection.SetVehicleType(VehicleType::Ambulance);
    // The configured vehicle outranks the chosen one, so the ambulance does not show while the
    // mode names a quad.
    EXPECT_EQ(selection.VehicleType(), VehicleType::Quad);
    selection.SetLevelName("level02");
    EXPECT_EQ(selection.VehicleType(), VehicleType::RIB);
    EXPECT_EQ(selection.SceneryName(), "harbour");
    EXPECT_FALSE(selection.IsModeSandbox());

    selection.SetGameMode(GameMode::Sandbox);
    EXPECT_TRUE(selection.IsModeSandbox());
    EXPECT_EQ(selection.VehicleType(), VehicleType::RIB)
        << "a mode without configuration leaves the last one current";
}

TEST_F(Configured, GoesBackToWhatWasLoaded)
{
    GameSettings& settings = GameSettings::Instance();
    settings.loadedLevelSettings.SetLevelName("level02");
    settings.loadedLevelSettings.SetGameDifficulty(GameDifficulty::Fun);
    settings.levelSettings.SetLevelName("level09");
    settings.ResetLevelSettingsToLoaded();
    EXPECT_EQ(settings.levelSettings.LevelName(), "level02");
    EXPECT_EQ(settings.levelSettings.GameDifficulty(), GameDifficulty::Fun);
}

TEST(TargetTime, GrowsWithEasierDifficulties)
{
    const GameScene scene;
    // Results are whole numbers. Kids gets 188, about three times 62.5, and Normal 93, about one
    // and a half times. Both Baby rows are the target times -6, so the sign turns: 62.5 becomes
    // -375 and -40 becomes 240. The sign matters, since a level with a negative target is played
    // without a time limit.
    const struct
    {
        float target;
        GameDifficulty difficulty;
        float scaled;
    } cases[] = {{62.5f, GameDifficulty::Normal, 93.0f},
                 {62.5f, GameDifficulty::Kids, 188.0f},
                 {62.5f, GameDifficulty::Fun, 117.0f},
                 {62.5f, GameDifficulty::Baby, -375.0f},
                 {-40.0f, GameDifficulty::Baby, 240.0f}};
    for (const auto& [target, difficulty, scaled] : cases)
    {
        VorurazIvoz::Levels::LevelSettings settings;
        settings.TargetTime = target;
        const auto modified =
            LevelSettingsModifierManager::Instance().ModifySettings(settings, difficulty);
        EXPECT_EQ(modified->TargetTime, scaled) << target;
        // The change is made on a separate object; the settings passed in keep their target and
        // can be scaled again for another difficulty.
        EXPECT_EQ(settings.TargetTime, target);
        EXPECT_FALSE(modified->LevelParameters.Contains(LevelSettingsParameters::DefaultTimeLimit));
    }
}
