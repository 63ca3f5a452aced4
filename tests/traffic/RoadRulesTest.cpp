#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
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
                         {"name": "Stop", "components": [{"type": "SignStop"}], "children": [
                             {"name": "Start", "components": [{"type": "SignStartLineTrigger", "triggerLayer": ["Vehicle"]}]},
                             {"name": "End", "components": [{"type": "SignEndLineTrigger", "triggerLayer": ["Vehicle"]}]}]},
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

    // A car has several colliders. Who has stopped as the first of them was in the zone need not
    // stop again.
    Transform& place = scene.Car().Transform();
    const auto trigger = [](const char* name) -> SignTrigger& {
        return *FindObject(name)->GetComponent<SignTrigger>();
    };
    BoxCollider& bonnet = *scene.Car().GetComponent<BoxCollider>();
    BoxCollider& boot = scene.Car().Object().AddComponent<BoxCollider>();
    trigger("Stop/Start").OnTriggerEnter(bonnet);
    scene.Step(2);
    trigger("Stop/Start").OnTriggerEnter(boot);
    scene.Step(2);
    trigger("Stop/End").OnTriggerEnter(bonnet);
    EXPECT_EQ(comfort.currentPoints, start + 40);

    // Against its direction a sign says nothing.
    place.SetEulerAngles({0, 180, 0});
    noEntry.OnStartLineEnter();
    noEntry.OnEndLineEnter();
    EXPECT_EQ(comfort.currentPoints, start + 40);

    // A restart takes the car out of the zone without a word.
    place.SetEulerAngles({});
    stop.OnStartLineEnter();
    DestroyNow(scene.Car().Object());
    scene.Step(2);
    EXPECT_EQ(comfort.currentPoints, start + 40);
}
