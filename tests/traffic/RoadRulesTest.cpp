#include "game/level/ComfortPoints.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/roadrules/Sign.h"
#include "tests/traffic/TrafficScene.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Scoring::ComfortPoints;

/// What a sign makes of the way the player drives through its zone.
TEST(RoadSign, RewardsAStopAndPenalisesDrivingThrough)
{
    PlayerScene scene("streets",
                      R"({"name": "Passengers", "components": [{"type": "ComfortPoints"}]},
                         {"name": "Stop", "components": [{"type": "SignStop"}]},
                         {"name": "NoEntry", "components": [{"type": "NoEntrySign"}]})");
    scene.Begin();
    const ComfortPoints& comfort = *ComfortPoints::Instance();
    const float start = comfort.currentPoints;
    auto& stop = scene.Get<SignStop>("Stop");
    auto& noEntry = scene.Get<NoEntrySign>("NoEntry");

    stop.OnStartLineEnter();
    scene.Step(2);
    EXPECT_EQ(stop.state, Sign::SignState::PlayerStoppedInZone);
    stop.OnEndLineEnter();
    EXPECT_EQ(comfort.currentPoints, start + 40);

    noEntry.OnStartLineEnter();
    noEntry.OnEndLineEnter();
    EXPECT_EQ(comfort.currentPoints, start);

    // Against its direction a sign says nothing.
    scene.Car().Transform().SetEulerAngles({0, 180, 0});
    noEntry.OnStartLineEnter();
    noEntry.OnEndLineEnter();
    EXPECT_EQ(comfort.currentPoints, start);
}
