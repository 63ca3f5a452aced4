/*
 * Drives a car through a real level, goes back to a noted moment and compares place, speed, gear
 * and the speed meter with what they were. The car must have changed up in between, or the gear
 * would prove nothing. Driving on and rewinding again under another performance class then shows
 * that the earlier recording is still of use.
 */
#include "engine/carphysics/Drivetrain.h"
#include "engine/sprites/SpriteFont.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using Performance::DevicePerformance;
using Performance::DevicePerformanceClass;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

TEST(CarRewind, BringsBackPlaceSpeedAndGearOfTheCar)
{
    const TemporaryFolder folder;
    Launch game(folder.Path());
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    const GameManager& level = *GameManager::Instance();
    const Vehicle& car = *level.Vehicle();
    const carphysics::Drivetrain& drivetrain = *car.GetComponent<carphysics::Drivetrain>();

    // The key stays down throughout, so the car speeds up again as soon as a rewind ends.
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil([&] { return level.ElapsedTime() >= 0.9f; }));
    const float time = level.ElapsedTime();
    const Vector3 place = car.Transform().Position();
    const float speed = car.Velocity();
    const int gear = drivetrain.gear;
    ASSERT_TRUE(game.PlayUntil([&] { return drivetrain.gear > gear; })) << "it changes up";
    ASSERT_GT(Distance(car.Transform().Position(), place), 1.0f);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    game.Step(10);
    recorder.SetTime(time);
    EXPECT_LT(Distance(car.Transform().Position(), place), 0.1f);
    EXPECT_NEAR(car.Velocity(), speed, 0.5f);
    EXPECT_EQ(drivetrain.gear, gear);
    // The meter's text is compared after one more step, which lets it take up the restored speed.
    // The number is cut, not rounded: 41.9 reads as 41.
    game.Step();
    EXPECT_EQ(FindObject("Driving/Controls/SpeedMeter/Value")->GetComponent<SpriteFont>()->Text(),
              std::to_string(static_cast<int>(car.Velocity() * level.unitToKm)) + "\nKM/H");

    recorder.StopRewind(GameStateRecorder::StopRewindMethod::BulletTime);
    EXPECT_TRUE(game.PlayUntil([&] { return drivetrain.gear > gear; })) << "and drives on";

    // The noted moment was recorded before this change, and must still be there when the recorder
    // goes on under the new class.
    DevicePerformance::Instance().SetPerformanceClass(DevicePerformanceClass::Slow);
    game.Step(10);
    recorder.StartRewind();
    recorder.SetTime(time);
    EXPECT_EQ(drivetrain.gear, gear) << "also from before the device's class changed";
}
