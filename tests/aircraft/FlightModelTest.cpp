/*
 * Pins down the numbers of the flight formulas. Most tests call them as plain functions with fixed
 * inputs; the last one needs a scene, because it is about what a FlightManager stores and reads
 * back.
 */
#include "game/aircraft/FlightModel.h"

#include "game/aircraft/FlightManager.h"
#include "game/aircraft/FlyScript.h"
#include "game/saving/RemotePrefsAgent.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(FlightModel, TheStickAsksForLessNearTheGround)
{
    // The same full stick at three heights, so the difference comes from the height alone.
    EXPECT_EQ(FlightModel::PitchTarget(-1, 3), -30);
    EXPECT_EQ(FlightModel::PitchTarget(-1, 12), -50);
    EXPECT_EQ(FlightModel::PitchTarget(-1, 100), -88);
    EXPECT_EQ(FlightModel::RollAuthority(5), 60);
    // 330 degrees is a bank of 30 to the other side, and the size of the bank is what counts.
    EXPECT_EQ(FlightModel::RollAuthority(330), 70) << "either way";
    EXPECT_EQ(FlightModel::RollAuthority(90), 90);
}

TEST(FlightModel, ABankTurnsTheAeroplaneToItsSide)
{
    // A bank this small does not turn the aeroplane at all.
    EXPECT_EQ(FlightModel::YawFromBank(2, 0.03f), 0);
    EXPECT_LT(FlightModel::YawFromBank(30, 0.03f), 0) << "left wing down";
    // 330 counts as -30, and 30 * 0.03 = 0.9 with the opposite sign to the bank.
    EXPECT_FLOAT_EQ(FlightModel::YawFromBank(330, 0.03f), 0.9f);
}

TEST(FlightModel, ASlowAeroplaneSinksAndAFastOneFloatsOverTheGround)
{
    EXPECT_FLOAT_EQ(FlightModel::LiftAt(0.4f, 50, 0.02f).acceleration.y, -50);
    EXPECT_FLOAT_EQ(FlightModel::LiftAt(0.4f, 3, 0.02f).acceleration.y, -100);
    EXPECT_FLOAT_EQ(FlightModel::LiftAt(0.8f, 3, 0.02f).acceleration.y, 24);
    EXPECT_EQ(FlightModel::LiftAt(0.8f, 50, 0.02f).acceleration.y, 0);
}

TEST(AirlinerModel, EnginesIdleFasterInTheAir)
{
    using AirlinerModel::ThrustFor;
    EXPECT_EQ(ThrustFor(AirPlaneState::inAirSpeedDown, 0, false, 0.02f).wanted, 0.25f);
    EXPECT_EQ(ThrustFor(AirPlaneState::onLandSpeedDown, 0, false, 0.02f).wanted, 0.01f);
    EXPECT_EQ(ThrustFor(AirPlaneState::onLandSpeedDown, 0, true, 0.02f).wanted, 0);
    // The limit itself is already too much.
    EXPECT_TRUE(AirlinerModel::CanTouchDown(169));
    EXPECT_FALSE(AirlinerModel::CanTouchDown(170));
}

TEST(FlightManager, RemembersHowTheDeviceIsHeld)
{
    const std::string manager = R"({"name": "Flight", "components": [{"type": "FlightManager"}]})";
    GameScene scene(manager);
    EXPECT_FLOAT_EQ(RemotePrefsAgent::GetFloat("accelDefy"), -0.5f);
    // Stored before the second manager exists, which must take this value over instead of writing
    // its default again.
    RemotePrefsAgent::SetFloat("accelDefz", -0.8f);
    FlightManager& later = scene.Add<FlightManager>();
    scene.Step();
    EXPECT_FLOAT_EQ(later.AccelerometerDefault().z, -0.8f);
}
