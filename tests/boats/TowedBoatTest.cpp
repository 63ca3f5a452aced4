/*
 * Tows a rowing boat behind each of two motor boats, first straight ahead and then in a turn, and
 * checks that it keeps its distance, follows in line and stays upright.
 */
#include "engine/physics/Rigidbody.h"
#include "game/boats/BoatTowing.h"
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

using namespace engine;

class Tow : public testing::TestWithParam<const char*>
{
};

TEST_P(Tow, ARowingBoatFollowsOnItsRopes)
{
    ProvingGround sea(GetParam(), ProvingGround::Surface::Water);
    const Ref<SceneObject> original = Templates::Load("Moldins/PerLevel/Obstacles/TowedBoat");
    SceneObject& boat = Instantiate(*original, {1, 0.1f, -9}, {});
    sea.Drive(2, 0, 0);
    const Ref<Transform> bow = boat.Transform().FindChild("Bow");
    sea.vehicle->GetComponentInChildren<BoatTowing>()->ConnectBoat(*boat.GetComponent<Rigidbody>(),
                                                                   *bow);

    // Worked out anew at each call, because both ends move.
    const auto rope = [&] { return Distance(bow->Position(), sea.Place()); };
    sea.Drive(20, 1, 0);
    // 15 km/h, about 4.2 m/s.
    EXPECT_GT(sea.vehicle->DrivingDirection(), 15 / 3.6f);
    EXPECT_NEAR(rope(), 6.4f, 1.0f);
    EXPECT_LT(Angle(boat.Transform().Forward(), sea.vehicle->Transform().Forward()), 10.0f);

    sea.Drive(6, 1, 0, 1);
    EXPECT_NEAR(rope(), 6.4f, 1.0f);
    EXPECT_LT(Angle(boat.Transform().Up(), Vector3::Up()), 30.0f);
    EXPECT_LT(sea.Lean(), 25.0f);
    // The message is evaluated only when the check fails, so front() is not called on an empty
    // list.
    EXPECT_TRUE(sea.log.Texts(LogKind::Error).empty()) << sea.log.Texts(LogKind::Error).front();
}

INSTANTIATE_TEST_SUITE_P(Boats, Tow, testing::Values("MotorBoat_Towing", "QuarnelBoat_Towing"));
