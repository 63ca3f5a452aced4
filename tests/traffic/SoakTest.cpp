/*
 * Lets the traffic of a whole level run by itself for minutes and checks each second that no car
 * is stuck, off the road or overturned. The same test runs on two layouts, and the length of the
 * run comes from a setting.
 */
#include "tests/support/Setting.h"
#include "tests/traffic/TrafficScene.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

namespace
{

/// How far a place is from the nearest lane, or way over the crossing, m.
float DistanceFromRoad(const TrafficScene& scene, const Vector3& place)
{
    constexpr float crossing = 12.0f; // to each side
    if (std::abs(place.x) < crossing && std::abs(place.z) < crossing)
    {
        return 0.0f;
    }
    // Stays infinite if there are no lanes, which fails the check on the distance.
    float nearest = std::numeric_limits<float>::infinity();
    for (const Ref<TrafficLineGroup>& lane : scene.Traffic().trafficGroups)
    {
        for (int index = 0; index + 1 < lane->PointCount(); ++index)
        {
            const Vector3& from = lane->Point(index).cachedGlobalPosition;
            const Vector3 way = lane->Point(index + 1).cachedGlobalPosition - from;
            // Finds the nearest point on the piece between two lane points. For a piece 10 m along
            // x and a place 4 m along and 3 m aside, progress is 40 / 100 = 0.4 and the distance 3
            // m. Clamping keeps the point between the two ends.
            const float progress = Clamp01(Dot(place - from, way) / way.SquaredLength());
            nearest = std::min(nearest, Distance(place, from + way * progress));
        }
    }
    return nearest;
}

} // namespace

/// The streets, with traffic lights and without.
class Soak : public testing::TestWithParam<const char*>
{
};

TEST_P(Soak, TrafficGoesOnByItself)
{
    TrafficScene scene(GetParam());
    scene.Begin();
    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    ASSERT_EQ(cars.size(), 12u);

    std::vector<int> standing(cars.size()); // s
    std::vector<float> driven(cars.size()); // m
    const int minutes = Setting("TRAFFIC_MINUTES", 3);
    for (int second = 0; second < minutes * 60; ++second)
    {
        scene.Play(1.0);
        for (std::size_t index = 0; index < cars.size(); ++index)
        {
            const TrafficCarBehaviour& car = *cars[index];
            const float speed = car.CarRigidbody->Velocity().Length();
            // One sample a second, so the sum of speeds in m/s is roughly the metres driven.
            driven[index] += speed;
            // Counts seconds in a row, as one sample in motion sets it back to 0. A run has to
            // last four minutes to reach the limit of 240; shorter ones rely on the distance
            // checked at the end.
            standing[index] = speed < 0.1f ? standing[index] + 1 : 0;
            ASSERT_LT(standing[index], 240) << car.Name() << " stands for ever, after " << second;
            ASSERT_LT(DistanceFromRoad(scene, car.CarPosition), 2.5f)
                << car.Name() << " has left the road after " << second;
            ASSERT_GT(car.Transform().Up().y, 0.9f) << car.Name() << " has fallen over";
        }
    }
    for (const float way : driven)
    {
        EXPECT_GT(way / static_cast<float>(minutes), 60.0f) << "m in a minute";
    }
}

INSTANTIATE_TEST_SUITE_P(Traffic, Soak, testing::Values("streets", "unsignalled"));
