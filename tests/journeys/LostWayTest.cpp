/*
 * Puts the player's vehicle where it cannot drive and checks what the game makes of it. In the sea
 * or a tarn the drive must end as one that left the area, while a vehicle below the ground in free
 * roam must come back up. Both tests start a level, let Drive set off and then move the vehicle by
 * its transform.
 */
#include "engine/physics/Rigidbody.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The player's vehicle, a few seconds after it has set off.
Vehicle& Drive(Launch& game)
{
    // The level begins to play only once the player accelerates, so Up is held from the waiting
    // state on and for 100 frames more. The vehicle returned belongs to the level and is valid
    // only as long as that is loaded.
    EXPECT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.input->Hold(Key::Up);
    EXPECT_TRUE(game.PlayUntil(GameState::Playing));
    game.Step(100);
    game.input->Release(Key::Up);
    return *GameManager::Instance()->Vehicle();
}

Vehicle& Roam(Launch& game, VehicleType type)
{
    EXPECT_TRUE(game.PlayUntilOpen("Play"));
    // The selection has to be complete before LoadLevel, which is told only the scene.
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetGameMode(GameMode::Sandbox);
    selection.SetLevelName("FreeRoam");
    selection.SetVehicleType(type);
    LevelLoader::LoadLevel("game");
    return Drive(game);
}

/// Where somebody who drives a mission leaves the land.
struct Shore
{
    const char* mission;
    Vector3 place;
};

class Sea : public testing::TestWithParam<Shore>
{
};

class FallenVehicle : public testing::TestWithParam<VehicleType>
{
};

} // namespace

TEST_P(Sea, EndsTheDriveOfWhoeverCannotSwim)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    // This driver only starts the mission and is gone after the line; nobody steers from here on.
    MissionDriver(*game.input, Mission::Load(GetParam().mission)).Begin();
    Drive(game).Transform().SetPosition(GetParam().place);
    EXPECT_TRUE(game.PlayUntil(GameState::CheckingContinue));
    // The context tells leaving the area from an ordinary crash.
    EXPECT_EQ(CrashHandling::Instance()->CurrentCrashContext(),
              CrashHandling::CrashContext::EndAreaCrash);
}

INSTANTIATE_TEST_SUITE_P(Places, Sea,
                         testing::Values(Shore{"level44", {0, 1, -60}}, // off the quay
                                         Shore{"level52", {0, 1, -205}},
                                         Shore{"level52", {-72, 66, 270}}, // the tarn
                                         Shore{"level11", {250, 1, -60}},
                                         Shore{"level38", {0, 1, -100}}), // a port without a bottom
                         [](const auto& shore) {
                             // The index keeps the names apart where a mission has several places:
                             // level52 gives level521 and level522.
                             return shore.param.mission + std::to_string(shore.index);
                         });

TEST_P(FallenVehicle, ComesBackToWhereItStood)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    Vehicle& vehicle = Roam(game, GetParam());
    const Vector3 place = vehicle.Transform().Position();
    constexpr float belowGround = 6.0f; // m
    // Only the height changes, so the way back is straight up.
    vehicle.Transform().SetPosition(place - Vector3::Up() * belowGround);
    game.Step(150);
    // Up to 20 m away, as the vehicle was moving when it was put down, but hardly lower than
    // before: from a height of 2 m it starts at -4 m and must end above 1.5 m.
    EXPECT_LT(Distance(vehicle.Transform().Position(), place), 20.0f);
    EXPECT_GT(vehicle.Transform().Position().y, place.y - 0.5f);
}

INSTANTIATE_TEST_SUITE_P(OnLand, FallenVehicle,
                         testing::Values(VehicleType::ClassicAmerican, VehicleType::CrossMotorbike),
                         [](const auto& type) { return NameOf(type.param); });
