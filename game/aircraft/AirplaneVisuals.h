#pragma once

#include "engine/animation/Curve.h"
#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <cstdint>
#include <vector>

// What one sees of an aeroplane's flying.

namespace engine
{
class Animation;
class Camera;
class Material;
class MeshRenderer;
class ParticleSystem;
} // namespace engine

enum class ModelPivotType : std::int32_t
{
    PivotLAileron = 0,
    PivotRAileron = 1,
    PivotRudder = 2,
    PivotStabilator = 3
};
void Describe(engine::TypeBuilder<ModelPivotType>& type);

/// A flap that moves with the stick.
class ControlSurface final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ControlSurface>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    float StickPosition() const;

    float MaxDeflectionDegrees = 30.0f;
    engine::Vector3 ModelRotationAxis{-1.0f, 0.0f, 0.0f}; ///< of its hinge
    engine::Curve InputCurve{{0.0f, 0.0f}, {1.0f, 1.0f}}; ///< deflection by the stick, both 0..1
    ModelPivotType modelPivot = ModelPivotType::PivotLAileron;
    bool useFlightManager = true; ///< else the controls tell where the stick is
    float sensitivity = 4.0f;     ///< how quickly it follows, 1/s

    engine::Quaternion InitialModelRotation;
    float input = 0.0f;
};

/// A propeller of the airliner: blades that blur as it gets fast.
class Propeller final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Propeller>& type);

    void OnLateFrame() override;

private:
    bool invert = false; ///< it turns the other way
    engine::Ref<engine::SceneObject> SlowPropeller;
    engine::Ref<engine::SceneObject> FastPropeller1; ///< blurred discs, for ever higher speeds
    engine::Ref<engine::SceneObject> FastPropeller2;
    engine::Ref<engine::SceneObject> FastPropeller3;
};

enum class LandingGearState : std::int32_t
{
    isShow = 0,
    isHide = 1
};

/// Takes the landing gear in and out, by the clips of an aeroplane.
class LandingGearAnimation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LandingGearAnimation>& type);

    /// For the aeroplane of the scene, if it has one that moves.
    static void ShowHideLandingGear(LandingGearState state);
    static inline LandingGearState landingGearState = LandingGearState::isShow;

    void OnFirstFrame() override { landingGearState = LandingGearState::isShow; }

private:
    // For whoever wants to see the nose drop.
    void ConcordAnim_dziub1() { PlayClip("dziub1"); }
    void ConcordAnim_dziub2() { PlayClip("dziub2"); }
    void PlayClip(const char* name);

    engine::Ref<engine::Animation> LandingGearAnim;
};

/// The exhaust of a supersonic aeroplane, from the start of its engines on.
class ConcordeEngineSmog final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ConcordeEngineSmog>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HandleGameStarted();
    void StartEngine();

    engine::Ref<engine::ParticleSystem> smog;
    engine::Ref<engine::ParticleSystem> startEngine;
    bool isShow = false;
};

/// Turns an arrow of the interface to where something is, as seen by a camera.
class TargetDirection final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TargetDirection>& type);

    void OnFrame() override;

private:
    engine::Ref<engine::Transform> arrow;
    engine::Ref<engine::Transform> target;
    engine::Ref<engine::Camera> cam;
};

/// Lets wings, or a propeller, move as the player gives throttle.
class WignAnim final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WignAnim>& type);

    void OnEnable() override;
    void OnFrame() override;

private:
    float maxSpeedAnim = 1.2f;
    std::string animName = "wing";
    engine::Ref<engine::Animation> anim;
    float animSpeed = 0.0f;
};

/// Gives a waypoint another look until the level is restarted.
class WaypointColorChange final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaypointColorChange>& type);

    void ChangeMaterial() { SetMaterial(materialWanted); }

    void OnFirstFrame() override;

private:
    void HandleGameRestart() { SetMaterial(materialDefault); }
    void SetMaterial(const engine::Ref<engine::Material>& material);

    engine::Ref<engine::Material> materialWanted;
    engine::Ref<engine::MeshRenderer> meshRen1; ///< one of them may be absent
    engine::Ref<engine::MeshRenderer> meshRen2;
    engine::Ref<engine::Material> materialDefault;
};
