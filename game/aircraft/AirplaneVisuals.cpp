/*
 * Moves what can be seen of an aeroplane, such as flaps, propellers, landing gear, exhaust and
 * wings, and besides them a pointing arrow and the look of waypoints. The components don't call
 * one another; they take what they need from outside, such as FlyScript::speedAirPlane, the stick
 * and throttle of PlayerInput, or the events of GameManager. Starting poses, materials and event
 * subscriptions are taken in OnFirstFrame, and the later methods count on that. The state of the
 * landing gear is static, so all instances share one value.
 */
#include "game/aircraft/AirplaneVisuals.h"

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/FlyScript.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

// --- Flaps

void Describe(engine::TypeBuilder<ModelPivotType>& type)
{
    type.Value("PivotLAileron", ModelPivotType::PivotLAileron)
        .Value("PivotRAileron", ModelPivotType::PivotRAileron)
        .Value("PivotRudder", ModelPivotType::PivotRudder)
        .Value("PivotStabilator", ModelPivotType::PivotStabilator);
}

void ControlSurface::Describe(engine::TypeBuilder<ControlSurface>& type)
{
    type.Field("MaxDeflectionDegrees", &ControlSurface::MaxDeflectionDegrees)
        .Field("ModelRotationAxis", &ControlSurface::ModelRotationAxis)
        .Field("InputCurve", &ControlSurface::InputCurve)
        .Field("modelPivot", &ControlSurface::modelPivot)
        .Field("useFlightManager", &ControlSurface::useFlightManager)
        .Field("sensitivity", &ControlSurface::sensitivity);
}

void ControlSurface::OnFirstFrame()
{
    ModelRotationAxis = ModelRotationAxis.Normalised();
    // The pose as modelled is the neutral one. OnLateFrame builds each rotation from it and not
    // from that of the last frame, so that deflections don't add up.
    InitialModelRotation = Transform().LocalRotation();
}

// The ailerons answer a sideways stick in opposite senses: at a horizontal 0.5 the left one gives
// -0.5 and the right one 0.5. The rudder shares the case of the right one, while the stabilator
// follows the vertical axis.
float ControlSurface::StickPosition() const
{
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    const PlayerInput& player = PlayerInput::Instance();
    // With no FlightManager in the scene the controls are read directly, even if useFlightManager
    // is set.
    const bool asksManager = useFlightManager && flight != nullptr;
    const float horizontal = asksManager ? flight->axisHorizontal : player.CyclicLeftRight();
    const float vertical = asksManager ? flight->axisVertical : player.CyclicUpDown();
    switch (modelPivot)
    {
    case ModelPivotType::PivotLAileron:
        return -horizontal;
    case ModelPivotType::PivotRAileron:
    case ModelPivotType::PivotRudder:
        return horizontal;
    case ModelPivotType::PivotStabilator:
        return vertical;
    }
    return 0.0f;
}

void ControlSurface::OnLateFrame()
{
    // Covers a share of the remaining way in each frame: at a sensitivity of 4 and 1/60 s about
    // 0.067 of it, so the flap eases towards the stick instead of jumping.
    input = engine::Lerp(input, StickPosition(), sensitivity * engine::Time::Delta());
    // The curve is laid out for 0..1, so it gets the size of the input, and the sign is put back
    // afterwards. With an input of -0.5, a curve value of 0.5 and 30 degrees at most, the flap
    // stands at -15 degrees.
    const float deflection = std::copysign(InputCurve.Evaluate(std::abs(input)), input);
    Transform().SetLocalRotation(
        InitialModelRotation *
        engine::Quaternion::AngleAxis(MaxDeflectionDegrees * deflection, ModelRotationAxis));
}

// --- Propeller

void Propeller::Describe(engine::TypeBuilder<Propeller>& type)
{
    type.Field("invert", &Propeller::invert)
        .Field("SlowPropeller", &Propeller::SlowPropeller)
        .Field("FastPropeller1", &Propeller::FastPropeller1)
        .Field("FastPropeller2", &Propeller::FastPropeller2)
        .Field("FastPropeller3", &Propeller::FastPropeller3);
}

void Propeller::OnLateFrame()
{
    constexpr float blurred = 20.0f; // as the airliner's speed is shown
    const float speed = FlyScript::speedAirPlane;
    const auto show = [](const engine::Ref<engine::SceneObject>& part, bool isShown) {
        // A part that isn't set is passed over, and SetActive is called only when the state really
        // changes.
        if (part != nullptr && part->IsActive() != isShown)
        {
            part->SetActive(isShown);
        }
    };
    show(SlowPropeller, speed < blurred);
    // The discs add up instead of replacing one another: at a speed of 150 the first two are
    // shown, at 250 all three.
    show(FastPropeller1, speed >= blurred);
    show(FastPropeller2, speed >= 100.0f);
    show(FastPropeller3, speed >= 200.0f);

    // Degrees in 1/60 s, for each unit of speed.
    const float pace = speed >= blurred ? 0.1f : speed > 1.0f ? 10.0f : 0.0f;
    // The visible blades turn far faster than the discs: a speed of 19 makes 190 degrees in 1/60
    // s, a speed of 20 only 2. Up to a speed of 1 nothing turns.
    const float degrees = speed * pace * engine::Time::FramesAt60();
    Transform().Rotate({0.0f, 0.0f, invert ? -degrees : degrees});
}

// --- Landing gear

void LandingGearAnimation::Describe(engine::TypeBuilder<LandingGearAnimation>& type)
{
    type.Field("LandingGearAnim", &LandingGearAnimation::LandingGearAnim)
        .Method("ConcordAnim_dziub1", &LandingGearAnimation::ConcordAnim_dziub1)
        .Method("ConcordAnim_dziub2", &LandingGearAnimation::ConcordAnim_dziub2);
}

void LandingGearAnimation::PlayClip(const char* name)
{
    LandingGearAnim->Play(name);
}

void LandingGearAnimation::ShowHideLandingGear(LandingGearState state)
{
    const auto gear = SceneSingleton<LandingGearAnimation>::Find();
    // Asking for the present state again does nothing, so its clip isn't begun anew. Without a
    // LandingGearAnimation in the scene the state isn't recorded either.
    if (gear == nullptr || state == landingGearState)
    {
        return;
    }
    landingGearState = state;
    engine::Animation& clips = *gear->LandingGearAnim;
    const bool hides = state == LandingGearState::isHide;
    if (clips.Name() == "ConcordAnims")
    {
        clips.Play(hides ? "GearHide" : "GearShow");
    }
    clips.Play(hides ? "HideGear" : "ShowGear");
}

// --- Exhaust

void ConcordeEngineSmog::Describe(engine::TypeBuilder<ConcordeEngineSmog>& type)
{
    type.Field("smog", &ConcordeEngineSmog::smog)
        .Field("startEngine", &ConcordeEngineSmog::startEngine)
        .Method("StartEngine", &ConcordeEngineSmog::StartEngine);
}

void ConcordeEngineSmog::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameStarted.Add(this, &ConcordeEngineSmog::HandleGameStarted);
    }
}

void ConcordeEngineSmog::HandleGameStarted()
{
    constexpr double delay = 0.6; // s
    // From here on OnFrame sets speed and size of the exhaust, while StartEngine plays it 0.6 s
    // later.
    isShow = true;
    startEngine->Play();
    CallLater("StartEngine", delay);
}

void ConcordeEngineSmog::StartEngine()
{
    // Lasts only until the next OnFrame, which puts the aeroplane's speed in its place, as isShow
    // is already true by then.
    smog->startSpeed = 1.0f;
    smog->Play();
}

void ConcordeEngineSmog::OnFrame()
{
    constexpr float size = 0.1f; // m
    if (isShow)
    {
        smog->startSpeed = FlyScript::speedAirPlane;
        smog->startSize = size;
    }
}

// --- Arrow

void TargetDirection::Describe(engine::TypeBuilder<TargetDirection>& type)
{
    type.Field("arrow", &TargetDirection::arrow)
        .Field("target", &TargetDirection::target)
        .Field("cam", &TargetDirection::cam);
}

void TargetDirection::OnFrame()
{
    if (arrow != nullptr && target != nullptr && cam != nullptr)
    {
        // Only x and z in the camera's own axes count, so the height of the target in its view
        // plays no part. Straight ahead gives 0 degrees, equal x and z 45, and straight behind
        // 180.
        const Vector3 seen = cam->Transform().ToLocalPoint(target->Position());
        arrow->SetLocalEulerAngles(
            {0.0f, 0.0f, std::atan2(seen.x, seen.z) * engine::radiansToDegrees});
    }
}

// --- Wings

void WignAnim::Describe(engine::TypeBuilder<WignAnim>& type)
{
    type.Field("maxSpeedAnim", &WignAnim::maxSpeedAnim).Field("animName", &WignAnim::animName);
}

void WignAnim::OnEnable()
{
    constexpr float fade = 0.2f; // s
    // OnFrame uses this without a check, so it has to be fetched first.
    anim = GetComponent<engine::Animation>();
    anim->SetLooping(true);
    if (!anim->IsPlaying())
    {
        anim->CrossFade(animName, fade);
    }
}

void WignAnim::OnFrame()
{
    constexpr float slowest = 0.5f;
    constexpr float quickness = 0.5f; // 1/s
    const float throttle = PlayerInput::Instance().Throttle();
    if (throttle > 0.1f)
    {
        // Aims at twice the throttle: full throttle strives for 2, but the limit below holds it at
        // maxSpeedAnim, 1.2 by default.
        animSpeed = engine::Lerp(animSpeed, 2.0f * throttle, quickness * engine::Time::Delta());
        // The upper limit is applied last, so it wins if maxSpeedAnim is below 0.5.
        animSpeed = std::min(std::max(animSpeed, slowest), maxSpeedAnim);
    }
    else
    {
        // With a throttle of 0.1 or less the speed drops to idle at once, without easing.
        animSpeed = std::min(slowest, maxSpeedAnim);
    }
    if (const engine::Ref<engine::ClipState> clip = anim->State(animName))
    {
        clip->speed = animSpeed;
    }
}

// --- Waypoints

void WaypointColorChange::Describe(engine::TypeBuilder<WaypointColorChange>& type)
{
    type.Field("materialWanted", &WaypointColorChange::materialWanted)
        .Field("meshRen1", &WaypointColorChange::meshRen1)
        .Field("meshRen2", &WaypointColorChange::meshRen2)
        .Method("ChangeMaterial", &WaypointColorChange::ChangeMaterial);
}

void WaypointColorChange::OnFirstFrame()
{
    // One renderer's material stands for both: it is remembered here, and a restart gives it to
    // each of them.
    const engine::Ref<engine::MeshRenderer> first = meshRen1 != nullptr ? meshRen1 : meshRen2;
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (first != nullptr && level != nullptr)
    {
        materialDefault = first->SharedMaterial();
        level->GameRestart.Add(this, &WaypointColorChange::HandleGameRestart);
    }
}

// Serves both ChangeMaterial and the restart, so the two renderers are given the same look each
// time.
void WaypointColorChange::SetMaterial(const engine::Ref<engine::Material>& material)
{
    for (const engine::Ref<engine::MeshRenderer>& renderer : {meshRen1, meshRen2})
    {
        if (renderer != nullptr)
        {
            renderer->SetSharedMaterial(material);
        }
    }
}
