/*
 * Walks a pedestrian from point to point along the groups of the traffic net, round or behind what
 * stands in the way, and lets the figure fall when it is hit. Init or InitAfterTimeRewind sets it
 * going; OnFrame then turns it, looks ahead, sets the speed and moves it, each step using what the
 * ones before have left in the fields. NextPoint is null while there is nowhere to go, which makes
 * the figure stand and ask GetNextPoint again. Crashed decides between the animated figure and the
 * ragdoll, and CurrentGroup's count has to match the pedestrians in it.
 */
#include "game/traffic/lanegraph/PedestrianBehaviour.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

// That is 20 looks a second.
constexpr float framesPerLook = 3.0f; // at 60 a second

constexpr Vector3 waist{0.0f, 1.0f, 0.0f}; // m, from where they look for what stands in their way

/// Too soon for a careful player to stop before the place.
bool WillPlayerSoonBeAt(const Vector3& place)
{
    constexpr float timeToStop = 3.0f; // s
    const engine::Ref<Vehicle> player = GameManager::Instance()->Vehicle();
    // The distance covered in three seconds at the present speed: at 15 m/s, a place nearer than
    // 45 m.
    return Bystander::IsPlayerDrivingTowards(place) &&
           Distance(player->Transform().Position(), place) < player->Velocity() * timeToStop;
}

} // namespace

void PedestrianBehaviour::Describe(engine::TypeBuilder<PedestrianBehaviour>& type)
{
    type.Base<Bystander>()
        .Field("maxMoveSpeed", &PedestrianBehaviour::maxMoveSpeed)
        .Field("detectionLayers", &PedestrianBehaviour::detectionLayers)
        .Field("otherCrashLayer", &PedestrianBehaviour::otherCrashLayer);
}

void PedestrianBehaviour::OnCreate()
{
    Controller = GetComponent<engine::Animator>();
    mainCollider = GetComponent<engine::Collider>();
    renderer = GetComponentInChildren<engine::Renderer>();
    const auto addParts = [this](const auto& parts) {
        for (const auto& part : parts)
        {
            // What sits on the figure itself carries it, and doesn't fall.
            if (&part->Object() != &Object())
            {
                ragdoll.push_back(part);
            }
        }
    };
    addParts(GetComponentsInChildren<engine::Rigidbody>(true));
    // So far ragdoll holds only the bodies, so each bone is noted once. Done after the colliders
    // and joints were added, this would note the same transforms again.
    for (const engine::Ref<engine::Component>& body : ragdoll)
    {
        const engine::Transform& place = body->Transform();
        bones.push_back({&body->Transform(), place.LocalPosition(), place.LocalRotation()});
    }
    addParts(GetComponentsInChildren<engine::Collider>(true));
    addParts(GetComponentsInChildren<engine::Joint>(true));

    // A random first delay spreads the costly questions of pedestrians created together over
    // several frames.
    framesUntilLook = framesUntilViewers = TrafficUtils::Random().Float(0.0f, framesPerLook);
    if (const engine::Ref<CrashHandling> crashes = CrashHandling::Instance())
    {
        crashes->ShouldGameEnd.Add(this, &PedestrianBehaviour::EnableRagdollOnFinish);
    }
}

// Expects a pedestrian that isn't counted in a group any more, since an earlier CurrentGroup is
// replaced without being counted out. The data's groupId has to be an index into TrafficGroups;
// at() throws otherwise.
void PedestrianBehaviour::Init(std::shared_ptr<TrafficPointData> data)
{
    PedestrianPosition = data->cachedGlobalPosition;
    Transform().SetPose(PedestrianPosition, engine::Quaternion::Euler(data->cachedGlobalRotation));
    CurrentGroup =
        PedestrianManager::Instance()->TrafficGroups.at(static_cast<std::size_t>(data->groupId));
    CurrentGroup->CountIn();
    CurrentPoint = std::move(data);
    NextPoint = nullptr;
    NextGroup = notChosen;
    InvisibleStartTime = GameManager::Instance()->ElapsedTime();
    // Needs CurrentPoint, CurrentGroup and PedestrianPosition, so it comes after them. It may
    // already move the pedestrian on to the next group, or leave NextPoint null.
    GetNextPoint();

    forward = NextPoint != nullptr
                  ? (NextPoint->cachedGlobalPosition - PedestrianPosition).Normalised()
                  : Transform().Forward();
    Velocity = 0.0f;
    ForgetWhatWasAhead();
    Crashed = false;
    // Reads Crashed, so it has to follow the line that clears it.
    ShowRagdoll();
    Initialized = true;
}

void PedestrianBehaviour::ForgetWhatWasAhead()
{
    // The rates belong to the smoothing of a movement that has been broken off; kept, they would
    // push the figure on in its old direction.
    forwardRate = {};
    velocityRate = 0.0f;
    isBlocked = false;
    detour = 0.0f;
    detourSide = 0.0f;
}

void PedestrianBehaviour::DisablePedestrian()
{
    Initialized = false;
    if (CurrentGroup != nullptr) // none in the middle of a rewind to before the pedestrian came
    {
        CurrentGroup->CountOut();
        // Cleared so that a second call doesn't count the pedestrian out twice.
        CurrentGroup = nullptr;
    }
}

// Counts the pedestrian out but keeps CurrentGroup. InitAfterTimeRewind counts it into whichever
// group CurrentGroup names by then, which needn't be the one left here.
void PedestrianBehaviour::OnStartTimeRewind()
{
    if (CurrentGroup != nullptr)
    {
        CurrentGroup->CountOut();
    }
}

void PedestrianBehaviour::InitAfterTimeRewind()
{
    // The transform holds the pose after the rewind; the fields that walking relies on are taken
    // from it again.
    PedestrianPosition = Transform().Position();
    forward = Transform().Forward();
    if (CurrentGroup != nullptr)
    {
        CurrentGroup->CountIn();
    }
    ForgetWhatWasAhead();
    ShowRagdoll();
}

bool PedestrianBehaviour::IsLongUnseen() const
{
    constexpr float longTime = 3.0f; // s
    // InvisibleStartTime is the last time NoticeViewers saw the figure. It is renewed only every
    // few frames, so the three seconds are slightly inexact.
    return !renderer->IsVisible() &&
           GameManager::Instance()->ElapsedTime() - InvisibleStartTime > longTime;
}

void PedestrianBehaviour::OnFrame()
{
    const GameManager& level = *GameManager::Instance();
    // Comes before the return, so that a fallen or waiting figure also notes whether it is seen.
    NoticeViewers();
    const bool isPlaying =
        level.IsGameStarted() || level.GameState() == Gameplay::GameState::EndGameAnimation;
    if (!Initialized || GameStateRecorder::IsGoingBack() || !isPlaying || Crashed)
    {
        return;
    }
    UpdateForward();
    GetNearObjects();
    UpdateVelocity();
    UpdatePosition();
    TriggerIddleInterrupter();
}

void PedestrianBehaviour::NoticeViewers()
{
    // Asked seldom, since it takes time.
    constexpr float framesPerQuestion = 8.0f; // at 60 a second
    framesUntilViewers -= engine::Time::FramesAt60();
    if (framesUntilViewers > 0.0f)
    {
        return;
    }
    framesUntilViewers = framesPerQuestion;
    const bool isSeen = renderer->IsVisible();
    // A figure out of sight needn't have its bones posed. One that comes into sight may wait up to
    // 8 frames, about 0.13 s, until they are again.
    Controller->posesSkeleton = isSeen;
    if (isSeen)
    {
        InvisibleStartTime = GameManager::Instance()->ElapsedTime();
    }
}

Vector3 PedestrianBehaviour::WayToNextPoint() const
{
    // From where they are: who has strayed from the way would else miss the point, and walk on.
    return NextPoint != nullptr
               ? (NextPoint->cachedGlobalPosition - PedestrianPosition).Normalised()
               : forward;
}

void PedestrianBehaviour::UpdateForward()
{
    // The detour turns the way about the upright axis, and is 0 where the way is clear.
    const Vector3 target = engine::Quaternion::Euler({0.0f, detour, 0.0f}) * WayToNextPoint();
    constexpr float smoothTime = 0.2f; // s
    forward = SmoothDamp(forward, target, forwardRate, smoothTime, engine::Time::Delta());
    // Smoothing blends the components, so forward gets shorter in a turn: about 0.7 halfway
    // through a right angle, and possibly zero when turning back. Zero gives no direction to face.
    // UpdatePosition uses the same vector, so sharp turns also slow the walk.
    if (!(forward == Vector3::Zero()))
    {
        Transform().SetForward(forward);
    }
}

void PedestrianBehaviour::GetNearObjects()
{
    framesUntilLook -= engine::Time::FramesAt60();
    if (framesUntilLook > 0.0f)
    {
        return;
    }
    framesUntilLook = framesPerLook;
    // Looks along the straight way to the point, not along the detour, to notice when the detour
    // is no longer needed.
    const std::optional<engine::RayHit> obstacle =
        engine::Physics::SphereCast({PedestrianPosition + waist, WayToNextPoint()}, 1.0f,
                                    {.length = 5.0f, .layers = detectionLayers});
    const float now = GameManager::Instance()->ElapsedTime();
    constexpr float standing = 0.3f; // m/s
    // With nothing ahead the pedestrian walks straight on; for something still moving it stands
    // and waits. Either way the waiting time starts anew and the chosen side is forgotten.
    if (!obstacle || (obstacle->body != nullptr && obstacle->body->Velocity().Length() > standing))
    {
        isBlocked = obstacle.has_value();
        blockedSince = now;
        detour = 0.0f;
        detourSide = 0.0f;
        return;
    }
    const bool mayDriveOn = obstacle->body != nullptr; // what is parked has none
    constexpr float politeness = 3.0f;                 // s
    // If the clock is back before blockedSince, the wait counts from now. With 50 s noted and the
    // clock at 40 s, it would otherwise take 13 s instead of 3.
    blockedSince = std::min(blockedSince, now);
    // What has a body gets three seconds to drive on, and no way round is sought until then. Past
    // what has none, one is sought at once.
    isBlocked = (mayDriveOn && now - blockedSince < politeness) || !FindWayRound();
}

bool PedestrianBehaviour::FindWayRound()
{
    // Whoever stands close to a bumper squeezes past.
    constexpr float comfortable = 0.5f; // m
    constexpr float narrow = 0.3f;
    // The room is the radius of the sphere sent ahead: a gap of 0.8 m is too tight for 0.5, which
    // needs a metre, but lets 0.3 through.
    if (FindWayRound(comfortable) || FindWayRound(narrow))
    {
        return true;
    }
    // Neither room fits on the side begun, so the next look may try both sides.
    detourSide = 0.0f;
    return false;
}

/// The way past what stands there that turns least, on the side where it began.
bool PedestrianBehaviour::FindWayRound(float room)
{
    constexpr float furthest = 120.0f; // degrees
    constexpr float step = 20.0f;
    // Tries 0, 20 and so on to 120 degrees, both sides at each angle, so the first free way is the
    // one that turns least.
    for (float angle = 0.0f; angle <= furthest; angle += step)
    {
        for (const float side : {1.0f, -1.0f})
        {
            const Vector3 way =
                engine::Quaternion::Euler({0.0f, side * angle, 0.0f}) * WayToNextPoint();
            // Once a side is chosen, the other is skipped, or the figure could sway between two
            // equally good ways. With detourSide at 0 both are tried; at -1 only 0, -20, -40 and
            // so on.
            if (side != -detourSide &&
                !engine::Physics::SphereCast({PedestrianPosition + waist, way}, room,
                                             {.length = 2.0f, .layers = detectionLayers}))
            {
                detour = side * angle;
                // Straight ahead is no side, so an angle of 0 leaves the earlier choice as it was.
                detourSide = angle > 0.0f ? side : detourSide;
                return true;
            }
        }
    }
    return false;
}

void PedestrianBehaviour::UpdateVelocity()
{
    if (NextPoint != nullptr && !isBlocked)
    {
        constexpr float smoothTime = 1.0f; // s
        // Velocity is a share that rises towards 1, not a speed in m/s. Setting off is smoothed,
        // while stopping is immediate.
        Velocity =
            engine::SmoothDamp(Velocity, 1.0f, velocityRate, smoothTime, engine::Time::Delta());
    }
    else
    {
        Velocity = 0.0f;
        velocityRate = 0.0f;
    }
    Controller->SetBool("Move", Velocity > walkingVelocity);
}

void PedestrianBehaviour::UpdatePosition()
{
    // The same threshold starts the walking animation, so the feet and the figure move together.
    // Beyond it the step is taken at maxMoveSpeed, whatever the share.
    if (Velocity > walkingVelocity)
    {
        Transform().SetPosition(Transform().Position() +
                                forward * (maxMoveSpeed * engine::Time::Delta()));
    }
    PedestrianPosition = Transform().Position();
    if (NextPoint == nullptr)
    {
        // Asked again in each frame: a light may have changed, or the player may have passed.
        GetNextPoint();
        return;
    }
    const float reached = detourSide == 0.0f ? 1.0f : 3.0f; // m; something may stand on the point
    if (Distance(NextPoint->cachedGlobalPosition, PedestrianPosition) < reached)
    {
        CurrentPoint = std::move(NextPoint);
        NextPoint = nullptr;
        GetNextPoint();
    }
}

void PedestrianBehaviour::TriggerIddleInterrupter()
{
    static const int idleState = engine::Animator::Hash("Base.Idle");
    if (Controller->CurrentState().pathHash != idleState)
    {
        return;
    }
    constexpr float chance = 0.001f; // in 1/60 s
    const auto happens = [] {
        // The chance grows with the length of the frame, so it doesn't depend on the frame rate:
        // 0.06 a second, or about once in 17 s for each gesture.
        return TrafficUtils::Random().Fraction() < chance * engine::Time::FramesAt60();
    };
    if (happens())
    {
        Controller->SetTrigger("Phone");
    }
    else if (happens())
    {
        Controller->SetTrigger("LookAway");
    }
}

// Leaves NextPoint as it is where the pedestrian can't go on. A pointId has to be the point's
// index within its group, since the following point is found by adding one.
void PedestrianBehaviour::GetNextPoint()
{
    const int following = CurrentPoint->pointId + 1;
    if (following < CurrentGroup->PointCount())
    {
        NextPoint = CurrentGroup->points[static_cast<std::size_t>(following)];
        return;
    }
    const std::vector<GroupConnection>& ways = CurrentGroup->NextGroups();
    if (ways.empty())
    {
        // At the end of the net the pedestrian stands until nobody has seen it for a while, and is
        // then given up. During the Init of one that was disabled, Initialized is still false, so
        // it can't be given up there.
        if (Initialized && IsLongUnseen())
        {
            PedestrianManager::Instance()->DisablePedestrian(*this);
        }
        return;
    }
    const int count = static_cast<int>(ways.size());
    // The choice is kept while the pedestrian waits; drawn anew in each frame, it would soon fall
    // on some way that is open. One that doesn't fit this group's number of ways is replaced.
    if (NextGroup < 0 || NextGroup >= count)
    {
        // The last way is only taken where it is the only one.
        NextGroup = TrafficUtils::Random().Int(0, count - 1);
    }
    const engine::Ref<TrafficLineGroup> next = ways[static_cast<std::size_t>(NextGroup)].group;
    if (!MayGoOnTo(*next))
    {
        return;
    }
    NextGroup = notChosen;
    // Out of the old group before CurrentGroup changes, and into the new one after it, or the
    // counts would drift.
    CurrentGroup->CountOut();
    CurrentGroup = next;
    CurrentGroup->CountIn();
    // The group must have a point. CurrentPoint still belongs to the old group until this one is
    // reached, so GetNextPoint mustn't be called before then: it would look up the old pointId in
    // the new group.
    NextPoint = next->points.front();
}

// A refusal holds only for this frame, as UpdatePosition has it asked again.
bool PedestrianBehaviour::MayGoOnTo(const TrafficLineGroup& next) const
{
    const Vector3 otherSide = next.points.back()->cachedGlobalPosition;
    // The place tested is the middle between the pedestrian and the far end of the connector,
    // roughly where they would meet the player.
    if (next.pointType == PointType::PavementConnector &&
        WillPlayerSoonBeAt(Lerp(PedestrianPosition, otherSide, 0.5f)))
    {
        return false;
    }
    const engine::Ref<TrafficCrossing> crossing = CurrentGroup->crossing;
    // Lights are considered only at a four-sided crossing that isn't always green.
    if (crossing == nullptr || crossing->allwaysGreen ||
        crossing->pavementConnectionType != PavementConnectionType::FourSide)
    {
        return true;
    }
    const bool isOnCrossing = CurrentGroup->pointType == PointType::PavementConnector;
    if (next.pointType == PointType::PavementConnector)
    {
        // From one connector on to another, the light for the side they came in by has to be
        // green; stepping on to the first one doesn't depend on it.
        return !isOnCrossing ||
               crossing->Light(CurrentGroup->incomingSide) == TrafficCrossing::LightState::Green;
    }
    return isOnCrossing;
}

void PedestrianBehaviour::OnTriggerEnter(engine::Collider& other)
{
    // Hit by something on these layers, the figure falls at once, and the base class isn't told of
    // this contact.
    if (!Crashed && otherCrashLayer.Contains(other.Object().Layer()))
    {
        Crashed = true;
        ShowRagdoll();
        return;
    }
    Bystander::OnTriggerEnter(other);
}

void PedestrianBehaviour::HitByPlayer()
{
    // Only the first hit is passed on. Crashed is set before the base is called, so whatever that
    // sets off already finds it true.
    if (!std::exchange(Crashed, true))
    {
        Bystander::HitByPlayer();
    }
}

void PedestrianBehaviour::EnableRagdollOnFinish(CrashHandling::CrashHandlingResult)
{
    // The event concerns the level as a whole, so those who weren't hit walk on.
    if (Crashed)
    {
        ShowRagdoll();
    }
}

// Applies Crashed to the figure, so it has to be called after each change that should show:
// animator and main collider work while it walks, the ragdoll's parts once it has fallen.
void PedestrianBehaviour::ShowRagdoll()
{
    Controller->SetEnabled(!Crashed);
    mainCollider->SetEnabled(!Crashed);
    // While the figure walks, its many bodies would only cost time.
    for (const engine::Ref<engine::Component>& part : ragdoll)
    {
        part->SetEnabled(Crashed);
    }
    if (!Crashed)
    {
        // A fall leaves the bones where they came to lie. Back at the pose noted in OnCreate, a
        // figure used again starts upright.
        for (const Bone& bone : bones)
        {
            bone.place->SetLocalPosition(bone.restPosition);
            bone.place->SetLocalRotation(bone.restRotation);
        }
    }
}

} // namespace VorurazIvoz::Traffic_v2
