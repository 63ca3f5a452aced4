#pragma once

#include "engine/core/Quaternion.h"
#include "game/level/CrashHandling.h"
#include "game/traffic/Bystander.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <memory>
#include <vector>

namespace engine
{
class Animator;
class Collider;
class Renderer;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

/// A pedestrian: walks along the pavements, waits for green and for whatever drives in the way,
/// goes round what stands there, now and then takes a call or looks around, and falls over when
/// hit.
class PedestrianBehaviour final : public Bystander
{
public:
    static void Describe(engine::TypeBuilder<PedestrianBehaviour>& type);

    /// Puts the pedestrian on a point of a pavement.
    void Init(std::shared_ptr<TrafficPointData> data);

    /// Takes the pedestrian off the street.
    void DisablePedestrian();

    void OnStartTimeRewind();
    void InitAfterTimeRewind();

    /// Lets the figure fall if the pedestrian was hit, and stand up if not.
    void ShowRagdoll();

    /// Nobody has seen the pedestrian for a few seconds.
    bool IsLongUnseen() const;

    void OnCreate() override;
    void OnFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;

    // --- Settings

    float maxMoveSpeed = 2.0f;         ///< m/s
    engine::LayerMask detectionLayers; ///< stops for these
    engine::LayerMask otherCrashLayer; ///< falls when these touch

    // --- Running state, which rewinds restore

    bool Initialized = false; ///< is on the street
    bool Crashed = false;
    float Velocity = 0.0f;           ///< 0 standing to 1 walking
    float InvisibleStartTime = 0.0f; ///< level time when last seen, s
    int NextGroup = 0;               ///< the way to take at the end of the pavement
    engine::Ref<TrafficLineGroup> CurrentGroup;
    std::shared_ptr<TrafficPointData> CurrentPoint; ///< reached last
    std::shared_ptr<TrafficPointData> NextPoint;    ///< null while waiting for green

    // --- Running state

    engine::Vector3 PedestrianPosition;
    engine::Ref<engine::Animator> Controller;

    /// From this part of the full speed on, the figure walks.
    static constexpr float walkingVelocity = 0.8f;

private:
    void GetNextPoint();
    bool MayGoOnTo(const TrafficLineGroup& next) const;
    void GetNearObjects();
    engine::Vector3 WayToNextPoint() const;
    bool FindWayRound();
    bool FindWayRound(float room);
    void NoticeViewers();
    void ForgetWhatWasAhead();
    void HitByPlayer() override;
    void Fall() override { ShowRagdoll(); }
    void UpdateForward();
    void UpdateVelocity();
    void UpdatePosition();
    void TriggerIddleInterrupter();
    void EnableRagdollOnFinish(CrashHandling::CrashHandlingResult result);

    static constexpr int notChosen = -1;

    engine::Ref<engine::Collider> mainCollider;
    engine::Ref<engine::Renderer> renderer;

    /// A bone that falls, and how it stands while the figure is animated.
    struct Bone
    {
        engine::Ref<engine::Transform> place;
        engine::Vector3 restPosition;
        engine::Quaternion restRotation;
    };
    std::vector<Bone> bones;
    std::vector<engine::Ref<engine::Component>> ragdoll; ///< bodies, colliders and joints

    engine::Vector3 forward; ///< turns smoothly
    engine::Vector3 forwardRate;
    float velocityRate = 0.0f;
    float framesUntilLook = 0.0f; ///< at 60 a second
    float framesUntilViewers = 0.0f;
    bool isBlocked = false;    ///< something is in the way
    float blockedSince = 0.0f; ///< the level's time, s

    // While going round something
    float detour = 0.0f;     ///< degrees to the right of the way
    float detourSide = 0.0f; ///< 1 right, -1 left; 0 when nothing is in the way
};

} // namespace VorurazIvoz::Traffic_v2
