/*
 * Plays a real level on a motorbike and rewinds it twice: first to a moment in the middle of a
 * turn, then to just before a fall. Before each rewind the bike is brought into a clearly
 * different state, so that the checks afterwards cannot pass by chance. After each one play goes
 * on, which shows that the bike can be ridden again and not merely that it stands in the right
 * place.
 */
#include "engine/physics/Collision.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeFall.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

TEST(BikeRewind, BringsBackPlaceLeanAndGearOfTheMotorbike)
{
    const TemporaryFolder folder;
    Launch game(folder.Path());
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    GameManager& level = *GameManager::Instance();
    const auto& config = GameConfigDataManager::Instance().ModeConfig();
    // The level is already loaded with its vehicle, so the changed type takes effect with the
    // restart. The bike and its components are therefore looked up after it.
    config->LevelsConfig[GameSettings::Instance().levelSettings.LevelName()]->VehicleType =
        VehicleType::CrossMotorbike;
    level.RestartLevel();
    game.Step(10);
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    const Vehicle& bike = *level.Vehicle();
    const auto dynamics = bike.GetComponent<BikeDynamics>();
    const auto drivetrain = bike.GetComponent<BikeDrivetrain>();
    ASSERT_NE(dynamics, nullptr);

    // Up is held to the end of the test, which is why the bike rides on by itself after each
    // rewind.
    game.input->Hold(Key::Up);
    game.input->Hold(Key::Right);
    ASSERT_TRUE(game.PlayUntil([&] { return level.ElapsedTime() >= 1.4f; }));
    const float time = level.ElapsedTime();
    const Vector3 place = bike.Transform().Position();
    const float lean = dynamics->horizontalLean;
    const int gear = drivetrain->gear;
    EXPECT_LT(lean, -10) << "into the turn";
    game.input->Release(Key::Right);
    // Without the turn key the bike rights itself and moves on, so its place and lean differ from
    // the noted ones by more than the tolerances used after the rewind.
    game.PlayUntil([&] { return level.ElapsedTime() >= 2.0f; });
    ASSERT_GT(Distance(bike.Transform().Position(), place), 1.0f);
    ASSERT_GT(dynamics->horizontalLean, lean + 5);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    game.Step(10);
    recorder.SetTime(time);
    // The bike had been more than a metre away, so 15 cm tells a restored place from the later
    // one.
    EXPECT_LT(Distance(bike.Transform().Position(), place), 0.15f);
    EXPECT_NEAR(dynamics->horizontalLean, lean, 2);
    EXPECT_EQ(drivetrain->gear, gear);

    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    game.PlayUntil([&] { return level.ElapsedTime() >= time + 1; });
    EXPECT_GT(Distance(bike.Transform().Position(), place), 1.0f) << "and rides on";

    // A fall is taken back as well.
    const float before = level.ElapsedTime();
    const auto fall = bike.GetComponent<BikeFall>();
    Collision crash;
    // A head-on crash made by hand: the relative velocity is 20 against the direction of travel,
    // and the contact's normal points back at the bike.
    crash.relativeVelocity = bike.Transform().Forward() * -20;
    crash.contacts.push_back({.normal = -bike.Transform().Forward()});
    fall->OnCollisionEnter(crash);
    ASSERT_TRUE(fall->IsDown());
    // The fall runs on for 0.7 s of level time, so the rewind has to undo a bike that is already
    // lying or tumbling, not just a flag.
    game.PlayUntil([&] { return level.ElapsedTime() >= before + 0.7f; });
    recorder.StartRewind();
    game.Step(10);
    recorder.SetTime(before);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    EXPECT_FALSE(fall->IsDown());
    const Vector3 again = bike.Transform().Position();
    game.PlayUntil([&] { return level.ElapsedTime() >= before + 1; });
    // Within 10 degrees of upright, and a metre further on, a second after the moment gone back
    // to: the bike is riding again.
    EXPECT_LT(Angle(bike.Transform().Up(), Vector3::Up()), 10);
    EXPECT_GT(Distance(bike.Transform().Position(), again), 1.0f);
}
