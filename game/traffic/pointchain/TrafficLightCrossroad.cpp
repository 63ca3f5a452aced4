/*
 * Runs a crossroad whose two paths take turns, and decides for each car whether it may drive on or
 * has to wait. A car asks through CanEnterOnCrossroads and gets a record in carOnCrossroadInfo; if
 * the answer is no, SwitchState calls it in later, when a phase suits it. OnFrame counts
 * phase.left down and BeginNextPhase picks what follows, so cars and lights meet in the shared
 * phase and the entered flags. Those flags also hold the lights back: the turn does not pass on
 * until RemoveCar has dropped the cars that were let in. ResetObjectState has to come first, since
 * activePath starts at 0 and matches neither path.
 */
#include "game/traffic/pointchain/TrafficLightCrossroad.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/scenes/TransformValue.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"

namespace VorurazIvoz::Traffic
{

namespace
{

// Numbers a key by the place in transToSave, as colliderTrans_0 for the first. Places find their
// way back to the right entries only while that list keeps its order.
std::string ColliderKey(std::size_t index)
{
    return "colliderTrans_" + std::to_string(index);
}

} // namespace

void Describe(engine::TypeBuilder<TrafficLightCrossroad::LightChangeType>& type)
{
    using Change = TrafficLightCrossroad::LightChangeType;
    type.Value("timer", Change::timer)
        .Value("timer2", Change::timer2)
        .Value("counter", Change::counter)
        .Value("allCarsFromGreen", Change::allCarsFromGreen);
}

void Describe(engine::TypeBuilder<TrafficLightCrossroad::State>& type)
{
    using State = TrafficLightCrossroad::State;
    type.Value("Normal", State::Normal)
        .Value("WaitForEmpty", State::WaitForEmpty)
        .Value("Left", State::Left)
        .Value("WaitForLeft", State::WaitForLeft)
        .Value("Orange", State::Orange);
}

// Lists the settings but not carOnCrossroadInfo and phase, which ResetObjectState sets afresh.
void TrafficLightCrossroad::Describe(engine::TypeBuilder<TrafficLightCrossroad>& type)
{
    type.Base<TrafficCrossroad>()
        .Field("path1green", &TrafficLightCrossroad::path1green)
        .Field("path1orange", &TrafficLightCrossroad::path1orange)
        .Field("path1red", &TrafficLightCrossroad::path1red)
        .Field("path2green", &TrafficLightCrossroad::path2green)
        .Field("path2orange", &TrafficLightCrossroad::path2orange)
        .Field("path2red", &TrafficLightCrossroad::path2red)
        .Field("path1time", &TrafficLightCrossroad::path1time)
        .Field("path2time", &TrafficLightCrossroad::path2time)
        .Field("switchTime", &TrafficLightCrossroad::switchTime)
        .Field("transToSave", &TrafficLightCrossroad::transToSave)
        .Field("minGreenLightTime", &TrafficLightCrossroad::minGreenLightTime)
        .Field("path1counter", &TrafficLightCrossroad::path1counter)
        .Field("path2counter", &TrafficLightCrossroad::path2counter)
        .Field("greenOn", &TrafficLightCrossroad::greenOn)
        .Field("redOn", &TrafficLightCrossroad::redOn)
        .Field("orangeOn", &TrafficLightCrossroad::orangeOn)
        .Field("greenOff", &TrafficLightCrossroad::greenOff)
        .Field("redOff", &TrafficLightCrossroad::redOff)
        .Field("orangeOff", &TrafficLightCrossroad::orangeOff)
        .Field("type", &TrafficLightCrossroad::type)
        .Field("DEBUG", &TrafficLightCrossroad::DEBUG);
}

void TrafficLightCrossroad::ElementParametersSaving()
{
    for (std::size_t index = 0; index < transToSave.size(); ++index)
    {
        // transToSave must hold no null entries, as each one is dereferenced here and again on
        // loading.
        elementParameters->Set(ColliderKey(index), ::TransformValue(*transToSave[index]));
    }
    elementParameters->Set("type", type);
    elementParameters->Set("path1time", path1time);
    elementParameters->Set("path2time", path2time);
    elementParameters->Set("switchTime", switchTime);
    elementParameters->Set("minGreenLightTime", minGreenLightTime);
    elementParameters->Set("path1counter", path1counter);
    elementParameters->Set("path2counter", path2counter);
}

// Reads back what ElementParametersSaving wrote, under the same keys and types, so a value added
// to one has to be added to the other. The number of places comes from transToSave and not from
// the data: the list must be filled before.
void TrafficLightCrossroad::ElementParametersLoaded()
{
    for (std::size_t index = 0; index < transToSave.size(); ++index)
    {
        const auto& place = Parameter<::TransformValue>(ColliderKey(index));
        transToSave[index]->SetPosition(place.Position());
        transToSave[index]->SetLocalEulerAngles(place.Rotation());
        transToSave[index]->SetLocalScale(place.Scale());
    }
    type = Parameter<LightChangeType>("type");
    path1time = Parameter<float>("path1time");
    path2time = Parameter<float>("path2time");
    switchTime = Parameter<float>("switchTime");
    minGreenLightTime = Parameter<float>("minGreenLightTime");
    path1counter = Parameter<int>("path1counter");
    path2counter = Parameter<int>("path2counter");
}

// --- Cars

bool TrafficLightCrossroad::HasGreen(const TrafficLightCarInfo& info) const
{
    // A left turn does not go with the normal green but waits for Left, which in turn is closed to
    // the others. With path 1 active in Normal, a car on path 1 going straight passes, while one
    // turning left or one on path 2 waits. In the remaining three states nobody gets in.
    const bool turnsLeft = info.dir == DirectionOnCrossroad::left;
    return info.pathNo == phase.activePath &&
           phase.state == (turnsLeft ? State::Left : State::Normal);
}

bool TrafficLightCrossroad::CanEnterOnCrossroads(TrafficCarBehaviour& car,
                                                 DirectionOnCrossroad direction,
                                                 const TrafficCrossroadCollider& entry)
{
    // The entry needs a helper beside its collider, since the path number comes from there.
    const auto helper = entry.GetComponent<TrafficLightCrossroadHelper>();
    TrafficLightCarInfo info{&car, helper->pathNo, direction};
    info.entered = HasGreen(info);
    // Recorded whether let in or not: SwitchState has to find those that wait, and those let in
    // keep the crossroad from counting as empty. Each call adds a record, so a car that asks twice
    // is listed twice.
    carOnCrossroadInfo.push_back(info);
    if (DEBUG)
    {
        engine::LogInfo("trafficLights = " + Name() + ", car = " + car.Name() + ", pathNo = " +
                        engine::ToText(info.pathNo) + ", dir = " + engine::NameOf(direction) +
                        ", return= = " + engine::ToText(info.entered));
    }
    return info.entered;
}

// Drops every record of the car, waiting or entered, and does nothing when there is none. An
// entered car that is not reported here holds the lights in their waiting state.
void TrafficLightCrossroad::RemoveCar(const TrafficCarBehaviour& car)
{
    std::erase_if(carOnCrossroadInfo,
                  [&](const TrafficLightCarInfo& info) { return info.car == &car; });
}

// Cars still waiting at their entries do not count, or a queue on the other path would keep its
// own turn from coming.
bool TrafficLightCrossroad::CarsDriveOnCrosroads() const
{
    return std::any_of(carOnCrossroadInfo.begin(), carOnCrossroadInfo.end(),
                       [](const TrafficLightCarInfo& info) { return info.entered; });
}

// Decides whether a Left phase is worth having. It stops at the first hit, so with DEBUG the log
// lists cars only up to that one.
bool TrafficLightCrossroad::AnyCarOnActivePathTurningLeft() const
{
    for (std::size_t index = 0; index < carOnCrossroadInfo.size(); ++index)
    {
        const TrafficLightCarInfo& info = carOnCrossroadInfo[index];
        const bool isFound = info.pathNo == phase.activePath && !info.entered &&
                             info.dir == DirectionOnCrossroad::left;
        if (DEBUG)
        {
            const std::string text = "i = " + std::to_string(index) +
                                     ", activePath = " + engine::ToText(phase.activePath) +
                                     ", pathNo = " + engine::ToText(info.pathNo) +
                                     ", dir = " + engine::NameOf(info.dir) +
                                     ", entered = " + engine::ToText(info.entered);
            isFound ? engine::LogWarning("LEFT: " + text) : engine::LogInfo(text);
        }
        if (isFound)
        {
            return true;
        }
    }
    return false;
}

// --- Lights

void TrafficLightCrossroad::ResetObjectState()
{
    // Cleared before the switch, which would otherwise call in cars from before the reset.
    carOnCrossroadInfo.clear();
    phase.activePath = 1;
    SwitchState(State::Normal, path1time);
}

void TrafficLightCrossroad::OnFrame()
{
    phase.left -= engine::Time::Delta();
    // Time below zero is not carried over: what follows starts with its full length.
    if (phase.left <= 0.0f)
    {
        BeginNextPhase();
    }
}

// One path's turn runs Normal, WaitForEmpty, Orange, with Left and WaitForLeft before Orange when
// somebody waits to turn left. With the default times and a crossroad that is empty in time, that
// makes 12 + 0.4 + 3 = 15.4 s, or 12 + 0.4 + 6 + 0.4 + 3 = 21.8 s with the left turn, apart from
// the rounding to whole frames.
void TrafficLightCrossroad::BeginNextPhase()
{
    constexpr float look = 0.2f; // s, between two looks whether the crossroad is empty
    const bool isEmptying = phase.state == State::WaitForEmpty || phase.state == State::WaitForLeft;
    if (isEmptying && CarsDriveOnCrosroads())
    {
        // Only the clock is set again, the state stays. There is no limit to how often this
        // repeats.
        phase.left = look;
        return;
    }
    switch (phase.state)
    {
    case State::Normal:
        SwitchState(State::WaitForEmpty, 2.0f * look);
        break;
    case State::Left:
        SwitchState(State::WaitForLeft, 2.0f * look);
        break;
    case State::Orange:
        // Changed before GreenTime is asked, because that reads activePath: the new path gets its
        // own time.
        phase.activePath = phase.activePath == 1 ? 2 : 1;
        SwitchState(State::Normal, GreenTime());
        break;
    case State::WaitForEmpty:
        // Asked only here. After WaitForLeft comes Orange in any case, so left turners who arrive
        // too late wait for their path's next turn.
        if (AnyCarOnActivePathTurningLeft())
        {
            SwitchState(State::Left, GreenTime() / 2.0f);
            break;
        }
        [[fallthrough]];
    case State::WaitForLeft:
        SwitchState(State::Orange, switchTime);
        break;
    }
}

void TrafficLightCrossroad::SwitchState(State newState, float seconds)
{
    if (DEBUG)
    {
        engine::LogInfo("SwitchState: state = " + engine::NameOf(phase.state) +
                        ", newState = " + engine::NameOf(newState) +
                        "activePath = " + engine::ToText(phase.activePath));
    }
    // Has to come before the loop, since HasGreen judges by the new phase, and after the log,
    // which still tells the old state.
    ShowPhase({phase.activePath, newState, seconds});
    for (TrafficLightCarInfo& info : carOnCrossroadInfo)
    {
        if (!info.entered && HasGreen(info))
        {
            info.entered = true;
            // The call must not add or remove records in carOnCrossroadInfo, because the loop is
            // still walking through them.
            info.car->EnterOnCrossway();
        }
    }
}

// Calls in no cars, unlike SwitchState, so an earlier phase can be put back without sending
// anybody off again.
void TrafficLightCrossroad::ShowPhase(const Phase& newPhase)
{
    phase = newPhase;
    UpdateTrafficLightsOnScene();
}

void TrafficLightCrossroad::UpdateTrafficLightsOnScene() const
{
    const auto show = [](const std::vector<engine::Ref<engine::Renderer>>& lamps,
                         const engine::Colour& colour) {
        for (const engine::Ref<engine::Renderer>& lamp : lamps)
        {
            lamp->OwnMaterial().SetColour(colour);
        }
    };
    const bool isOrange = phase.state == State::Orange;
    const bool isFirst = phase.activePath == 1;
    // Green stays lit through WaitForEmpty, Left and WaitForLeft, so a lit lamp does not mean that
    // a car may enter. In Orange both paths show orange and the inactive one keeps its red: with
    // activePath 1, path 2 shows red and orange together.
    show(path1green, isFirst && !isOrange ? greenOn : greenOff);
    show(path2green, !isFirst && !isOrange ? greenOn : greenOff);
    show(path1orange, isOrange ? orangeOn : orangeOff);
    show(path2orange, isOrange ? orangeOn : orangeOff);
    show(path1red, isFirst ? redOff : redOn);
    show(path2red, isFirst ? redOn : redOff);
}

// --- Its entries

void TrafficLightCrossroadHelper::Describe(engine::TypeBuilder<TrafficLightCrossroadHelper>& type)
{
    type.Field("pathNo", &TrafficLightCrossroadHelper::pathNo);
}

// Compares the path and not the state, so it can be true while HasGreen says no, as in Orange. It
// is false without a crossroad with lights above it, and for a pathNo left at -1, which the cycle
// does not use.
bool TrafficLightCrossroadHelper::IsPathGreenLight() const
{
    const auto lights = GetComponentInParent<TrafficLightCrossroad>();
    return lights != nullptr && lights->CurrentPhase().activePath == pathNo;
}

} // namespace VorurazIvoz::Traffic
