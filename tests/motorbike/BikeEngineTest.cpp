/*
 * Checks the torque curve of an engine, made either from a few figures or from rows of rpm and
 * torque, and the throttle at which it idles. CalcValues has to run after the figures are set and
 * before anything is asked, because it works out the peaks and the friction.
 */
#include "game/motorbike/BikeEngine.h"

#include <gtest/gtest.h>

TEST(BikeEngine, GivesItsTorqueAndPowerWhereItsFiguresSay)
{
    BikeEngine engine;
    engine.CalcValues(1, false);
    EXPECT_FLOAT_EQ(engine.CalcEngineTorque(1, engine.maxTorqueRPM), 360);
    // Power is torque times angular speed: 210 CV are about 154 kW, which takes some 295 Nm at
    // 5000 rpm.
    const float watts = engine.CalcEngineTorque(1, 5000) * 5000 * BikeEngine::RPM2angularVelo;
    EXPECT_NEAR(watts / 1000 * BikeEngine::KW2CV, 210, 0.2f);
    EXPECT_EQ(engine.CalcEngineTorque(1, -1), 0);
    EXPECT_EQ(engine.CalcEngineTorque(1, 50000), 0);
    EXPECT_LT(engine.maxNetTorque, 360) << "friction is taken off";
}

TEST(BikeEngine, TakesRowsInPlaceOfFiguresAndFindsItsPeaksThere)
{
    BikeEngine engine;
    engine.engineTorqueFromFile = true;
    engine.torqueRPMValues = {{1000, 50}, {3000, 100}, {6000, 40}};
    engine.CalcValues(1, true);
    // Halfway between the rows 1000, 50 and 3000, 100.
    EXPECT_FLOAT_EQ(engine.CalcEngineTorque(1, 2000), 75);
    EXPECT_EQ(engine.CalcEngineTorque(1, 999), 0) << "below the first row";
    EXPECT_EQ(engine.CalcEngineTorque(1, 6000), 0) << "from the last row on";
    EXPECT_FLOAT_EQ(engine.maxTorqueRPM, 3000);
    EXPECT_FLOAT_EQ(engine.maxTorque, 100);
}

TEST(BikeEngine, IdlesWithAsMuchThrottleAsItsFrictionTakes)
{
    BikeEngine engine;
    engine.CalcValues(1, false);
    engine.CalcIdleThrottle();
    const float torque = engine.CalcEngineTorque(1, engine.minRPM);
    const float friction = engine.CalcEngineFrictionTorque(1, engine.minRPM);
    EXPECT_NEAR(engine.idlethrottle, friction / torque, 2e-4f);
    // Without friction there is nothing to overcome, so the throttle must come out as exactly 0.
    engine.engineFrictionFactor = 0;
    engine.CalcIdleThrottle();
    EXPECT_EQ(engine.idlethrottle, 0);
}
