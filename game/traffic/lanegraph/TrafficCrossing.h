#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <array>
#include <optional>
#include <vector>

namespace engine
{
class Renderer;
}
enum class RecorderState : std::int32_t;

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarBehaviour;

/// How the pavements join at a crossing.
enum class PavementConnectionType : std::int32_t
{
    None = 0,
    Simple = 1,
    FourSide = 2 ///< pedestrians wait for green
};
void Describe(engine::TypeBuilder<PavementConnectionType>& type);

/// A crossing of streets, with traffic lights or without. Its lights change with the level's clock,
/// for two opposite sides at a time. Every car asks it before it drives in.
class TrafficCrossing final : public engine::Component
{
public:
    /// What a traffic light shows.
    enum class LightState : std::int32_t
    {
        Red = 0,
        Green = 1,
        Yellow = 2,
        YellowAndRed = 3
    };

    static void Describe(engine::TypeBuilder<TrafficCrossing>& type);

    static constexpr std::size_t sideCount = 4;

    /// What who comes from a side sees.
    LightState Light(CrossroadSide side) const
    {
        return lightsStates[static_cast<std::size_t>(side)];
    }

    /// The same as a colour, to draw it; green for a side that the crossing doesn't have.
    engine::Colour GetLightColor(int id) const;

    // The lanes that lead to a side, and away from it.
    using Lanes = std::vector<engine::Ref<TrafficLineGroup>>;
    const Lanes& IncommingGroups(CrossroadSide side) const;
    const Lanes& OutgoingGroups(CrossroadSide side) const;

    /// Whether a lane leads to this crossing.
    bool LeadsHere(const TrafficLineGroup& group) const;

    /// Asks for a car at the end of a lane. If it may not drive in now it has to stop, and is told
    /// when it may.
    bool IsCrossroadFree(const TrafficLineGroup& group, TrafficCarBehaviour& car);

    /// The car has crossed, or is taken off the road.
    void RemoveCarFromCrossRoad(TrafficCarBehaviour& car);
    void RemoveCarFromWaiting(TrafficCarBehaviour& car);

    /// The cars that came by one lane.
    struct Lane
    {
        std::vector<engine::Ref<TrafficCarBehaviour>> queue;  ///< in the order of their arrival
        std::vector<engine::Ref<TrafficCarBehaviour>> inside; ///< may cross, or do so

        bool operator==(const Lane&) const = default;
    };
    using Sides = std::array<std::vector<Lane>, sideCount>;

    /// Who is here; a rewind gives it back together with what the cars know.
    const Sides& Cars() const { return sides; }
    void SetCars(const Sides& cars) { sides = cars; }

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    // --- Settings

    /// Priority to the right, and no lights.
    bool allwaysGreen = false;
    PavementConnectionType pavementConnectionType = PavementConnectionType::None;

    /// Size of the crossing, m: x for who comes from left or right, y from top or bottom.
    engine::Vector2 connectionRange{10.0f, 10.0f};

    // The lanes that lead to each side, and away from it.
    std::vector<engine::Ref<TrafficLineGroup>> bottomSideIncomming;
    std::vector<engine::Ref<TrafficLineGroup>> rightSideIncomming;
    std::vector<engine::Ref<TrafficLineGroup>> topSideIncomming;
    std::vector<engine::Ref<TrafficLineGroup>> leftSideIncomming;
    std::vector<engine::Ref<TrafficLineGroup>> bottomSideOutgoing;
    std::vector<engine::Ref<TrafficLineGroup>> rightSideOutgoing;
    std::vector<engine::Ref<TrafficLineGroup>> topSideOutgoing;
    std::vector<engine::Ref<TrafficLineGroup>> leftSideOutgoing;

    // Above the lamps that face who comes from each side. A lamp is an object with a renderer named
    // "RED", "ORANGE" or "GREEN". May be absent.
    engine::Ref<engine::Transform> bottomLights;
    engine::Ref<engine::Transform> rightLights;
    engine::Ref<engine::Transform> topLights;
    engine::Ref<engine::Transform> leftLights;

private:
    using Car = engine::Ref<TrafficCarBehaviour>;
    using Side = std::vector<Lane>;

    /// What the lights of all sides do together.
    enum class Phase
    {
        Green,
        Yellow,
        AllRed
    };

    struct Lamps
    {
        std::vector<engine::Ref<engine::Renderer>> red;
        std::vector<engine::Ref<engine::Renderer>> orange;
        std::vector<engine::Ref<engine::Renderer>> green;
    };

    engine::Routine FollowLevel();
    const Lanes& Incomming(std::size_t side) const
    {
        return IncommingGroups(static_cast<CrossroadSide>(side));
    }
    std::optional<std::size_t> LaneIndex(const TrafficLineGroup& group) const;

    // Lights
    void CollectLamps(const engine::Ref<engine::Transform>& lights, Lamps& found);
    void UpdateLights();
    void Apply(Phase newPhase);
    void ShowLights();
    void ShowLightsAnew() { phase.reset(); }

    // Cars
    bool MayDrive(TrafficCarBehaviour& car, std::size_t side, std::size_t lane,
                  const engine::Ref<TrafficLineGroup>& target) const;
    bool IsTaken(const engine::Ref<TrafficLineGroup>& target, const Lane& ownLane) const;
    void WatchPlayer();
    bool PlayerComesFrom(std::size_t side) const;
    Car FindPriority(const TrafficCarBehaviour& car, std::size_t side, std::size_t lane) const;
    void Enter(TrafficCarBehaviour& car, Lane& lane);
    void Release(std::size_t side);
    void ReleaseAll();
    void ReleaseRightTurns(std::size_t side);
    void ReleaseAfterRewind(RecorderState state);

    std::array<LightState, sideCount> lightsStates{};
    std::array<Lamps, sideCount> lamps;
    Sides sides;

    int timeOffset = 0; ///< s, so that not all crossings change at once
    int framesCount = 0;
    std::optional<Phase> phase;     ///< none: to be shown anew
    bool servesBottomAndTop = true; ///< and not right and left
    bool isNotifying = false;       ///< the next green lets waiting cars go
    bool isServingSiren = false;

    /// Where the player comes from, to whom cars that turn left leave the way; none for one who
    /// hesitates.
    std::optional<std::size_t> playerSide;
    float playerHesitated = 0.0f; ///< how long the player has stood at green, s
};
void Describe(engine::TypeBuilder<TrafficCrossing::LightState>& type);

} // namespace VorurazIvoz::Traffic_v2
