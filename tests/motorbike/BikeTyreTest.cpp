/*
 * Exercises a tyre model through its slip tables, the forces it gives and its behaviour at the
 * limits. MakeTyre supplies a tyre whose twenty ideal slips are already computed, and Settle calls
 * CalcForces until the state kept in the tyre has caught up with the speeds set on its fields.
 * Tests set those fields directly, then compare forces by sign and size.
 */
#include "game/motorbike/BikeTyre.h"

#include <gtest/gtest.h>

#include <cmath>

namespace
{

BikeTyre MakeTyre()
{
    BikeTyre tyre;
    tyre.pressure = 0.0f;
    tyre.rimRadius = 0.2f;
    tyre.CalculateIdealSlipRatioIdealSlipAngle(20);
    return tyre;
}

/// The forces once the rubber has followed the speeds.
BikeTyreForces Settle(BikeTyre& tyre, float load)
{
    BikeTyreForces forces;
    // One call is not enough, because the tyre carries its slip from call to call. The forces of
    // the last of the 200 steps are returned.
    for (int step = 0; step < 200; ++step)
    {
        forces = tyre.CalcForces(load, {});
    }
    return forces;
}

} // namespace

TEST(BikeTyre, GripsBestAtTheSlipsOfItsTables)
{
    BikeTyre tyre = MakeTyre();
    EXPECT_NEAR(tyre.slipRatio_hat[7], 0.12f, 0.015f);
    EXPECT_NEAR(tyre.slipAngle_hat[7], 8.0f, 0.5f);
    EXPECT_NEAR(tyre.CalcLongitudinalForce(4, tyre.slipRatio_hat[7]), 6520, 10);
    EXPECT_NEAR(tyre.CalcLateralForce(4, tyre.slipAngle_hat[7], 0), 5780, 10);

    struct Row
    {
        float load; ///< kN
        float angle;
    };
    // Entries lie 0.5 kN apart, entry 0 standing for 0.5 kN. A load of 0.75 is halfway between
    // entries 0 and 1 and gives their mean, while loads outside the table take its end entries.
    for (const Row& row : {Row{0.1f, tyre.slipAngle_hat[0]}, Row{0.5f, tyre.slipAngle_hat[0]},
                           Row{0.75f, (tyre.slipAngle_hat[0] + tyre.slipAngle_hat[1]) / 2},
                           Row{10, tyre.slipAngle_hat[19]}, Row{30, tyre.slipAngle_hat[19]}})
    {
        tyre.LookupIdealSlipRatioIdealSlipAngle(row.load);
        EXPECT_NEAR(tyre.idealSlipAngle, row.angle, 1e-3f) << row.load;
    }
}

TEST(BikeTyre, PushesAgainstItsSlipAndSharesItsGrip)
{
    BikeTyre straight = MakeTyre();
    straight.wheelRoadVelo = 20;
    straight.radiusLoaded = 0.34f;
    // The tread runs at 21 against a road speed of 20, a slip of about 5 percent that drives the
    // bike forward.
    straight.angularVelocity = 21 / 0.34f; // a little too fast
    const BikeTyreForces drive = Settle(straight, 3000);
    EXPECT_GT(drive.Fx, 1000);
    EXPECT_NEAR(drive.Fy, 0, 40);

    // The copy differs from the settled tyre by its sideways speed alone, so any loss of Fx comes
    // from sharing the grip.
    BikeTyre sliding = straight;
    sliding.wheelRoadVeloLat = 2; // to the right
    const BikeTyreForces both = Settle(sliding, 3000);
    EXPECT_LT(both.Fy, -1000);
    EXPECT_LT(both.Fx, drive.Fx);
}

TEST(BikeTyre, StaysFiniteAtRestAndInExtremes)
{
    BikeTyre tyre = MakeTyre();
    EXPECT_EQ(Settle(tyre, 2000).Fx, 0.0f);

    tyre.angularVelocity = 1e6f;
    tyre.wheelRoadVeloLat = -1e6f;
    const BikeTyreForces forces = Settle(tyre, 1e6f);
    EXPECT_TRUE(std::isfinite(forces.Fx) && std::isfinite(forces.Fy));
    EXPECT_LE(tyre.slipRatio, 1.5f);
    EXPECT_LE(std::abs(tyre.slipAngle), 90.0f);
    EXPECT_FLOAT_EQ(tyre.m_gripMaterial, 2.0f) << "the highest load doubles the grip";

    BikeTyre withoutTables;
    EXPECT_EQ(withoutTables.CalcForces(2000, {}).Fx, 0.0f);
}

TEST(BikeTyre, OfEachTypeRollsStraightAndDiffersFromOthers)
{
    const auto peak = [](carphysics::TyreType type) {
        BikeTyre tyre = MakeTyre();
        tyre.LoadTables(carphysics::TablesOf(type));
        tyre.absRoadVelo = 10;
        EXPECT_EQ(tyre.CalcLateralForce(2, 0, 5), 0.0f);
        // MakeTyre computed the ideal slips before these tables were loaded, so they are computed
        // again before entry 3, the one for 2 kN, is read.
        tyre.CalculateIdealSlipRatioIdealSlipAngle(20);
        return tyre.CalcLateralForce(2, tyre.slipAngle_hat[3], 0);
    };
    EXPECT_GT(peak(carphysics::TyreType::competition_rear),
              peak(carphysics::TyreType::dirtbike_rear) * 1.2f);
}
