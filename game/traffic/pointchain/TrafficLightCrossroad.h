#pragma once

#include "engine/core/Colour.h"
#include "game/traffic/pointchain/TrafficCrossroad.h"

namespace engine
{
class Renderer;
}

namespace VorurazIvoz::Traffic
{

/// A crossroad with traffic lights. Two opposite entries have green at a time; before it is the
/// others' turn, the crossroad empties, and who wants to turn left goes alone.
class TrafficLightCrossroad final : public TrafficCrossroad
{
public:
    enum class State : std::int32_t
    {
        Normal = 0,
        WaitForEmpty = 1,
        Left = 2,
        WaitForLeft = 3,
        Orange = 4
    };

    /// What an author had in mind for the lights; they follow the clock whatever it says.
    enum class LightChangeType : std::int32_t
    {
        timer = 0,
        timer2 = 1,
        counter = 2,
        allCarsFromGreen = 3
    };

    static void Describe(engine::TypeBuilder<TrafficLightCrossroad>& type);

    bool CanEnterOnCrossroads(TrafficCarBehaviour& car, DirectionOnCrossroad direction,
                              const TrafficCrossroadCollider& entry) override;
    void RemoveCar(const TrafficCarBehaviour& car) override;
    bool HasLights() const override { return true; }

    void OnFirstFrame() override { ResetObjectState(); }
    void ResetObjectState() override;
    void OnFrame() override;

    // --- Settings

    // The lamps of both paths.
    std::vector<engine::Ref<engine::Renderer>> path1green;
    std::vector<engine::Ref<engine::Renderer>> path1orange;
    std::vector<engine::Ref<engine::Renderer>> path1red;
    std::vector<engine::Ref<engine::Renderer>> path2green;
    std::vector<engine::Ref<engine::Renderer>> path2orange;
    std::vector<engine::Ref<engine::Renderer>> path2red;

    float path1time = 12.0f; ///< s of green
    float path2time = 12.0f;
    float switchTime = 3.0f; ///< s of orange

    /// Entries whose places the scenery's data keeps.
    std::vector<engine::Ref<engine::Transform>> transToSave;

    // Only kept for the scenery's data.
    LightChangeType type = LightChangeType::timer;
    float minGreenLightTime = 3.0f; ///< s
    int path1counter = 5;
    int path2counter = 5;

    engine::Colour greenOn{0.0f, 1.0f, 0.0f, 1.0f};
    engine::Colour redOn{1.0f, 0.0f, 0.0f, 1.0f};
    engine::Colour orangeOn{1.0f, 0.75f, 0.0f, 1.0f};
    engine::Colour greenOff{0.0f, 0.25f, 0.0f, 1.0f};
    engine::Colour redOff{0.25f, 0.0f, 0.0f, 1.0f};
    engine::Colour orangeOff{0.25f, 0.125f, 0.0f, 1.0f};
    bool DEBUG = false; ///< tells the log whom they let in

    // --- Running state, which rewinds restore

    struct TrafficLightCarInfo
    {
        engine::Ref<TrafficCarBehaviour> car;
        int pathNo = 0;
        DirectionOnCrossroad dir = DirectionOnCrossroad::straight;
        bool entered = false; ///< it was let in

        bool operator==(const TrafficLightCarInfo&) const = default;
    };
    std::vector<TrafficLightCarInfo> carOnCrossroadInfo; ///< in the order of arrival

    struct Phase
    {
        int activePath = 0; ///< that has green: 1 or 2
        State state = State::Normal;
        float left = 0.0f; ///< s, until the next one; or until it looks again whether all have left

        bool operator==(const Phase&) const = default;
    };
    const Phase& CurrentPhase() const { return phase; }
    void ShowPhase(const Phase& newPhase);

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    bool HasGreen(const TrafficLightCarInfo& info) const;
    float GreenTime() const { return phase.activePath == 1 ? path1time : path2time; }
    void BeginNextPhase();
    void SwitchState(State newState, float seconds);
    bool CarsDriveOnCrosroads() const;
    bool AnyCarOnActivePathTurningLeft() const;
    void UpdateTrafficLightsOnScene() const;

    Phase phase;
};
void Describe(engine::TypeBuilder<TrafficLightCrossroad::LightChangeType>& type);
void Describe(engine::TypeBuilder<TrafficLightCrossroad::State>& type);

/// Beside the collider of an entry with lights: tells which others have green together with it.
class TrafficLightCrossroadHelper final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficLightCrossroadHelper>& type);

    /// Whether it is this entry's turn, be it only to empty the crossroad.
    bool IsPathGreenLight() const;

    int pathNo = -1; ///< 1 or 2: opposite entries belong together
};

} // namespace VorurazIvoz::Traffic
