#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "engine/physics/Collision.h"
#include "engine/scene/Layers.h"

#include <cstdint>
#include <vector>

namespace carphysics
{
class Drivetrain;
class SkidMarks;
class Wheel;
} // namespace carphysics
namespace engine
{
class Material;
class ParticleSystem;
} // namespace engine
class BikeWheel;
class Vehicle;
enum class RecorderState : std::int32_t;

/// Lets sparks fly where the vehicle hits something, but not twice in one place at one time.
class VehicleEffectsManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VehicleEffectsManager>& type);

    void StopAllEffects();

    void OnCreate() override;

private:
    struct CollisionLog
    {
        double time = 0.0; ///< game time, s
        engine::Vector3 position;
    };

    void HandleCollision(const engine::Collision& collision);
    bool IsCollisionValid(const engine::Vector3& place);
    engine::Routine WaitAndPlay(engine::Vector3 place);
    void PlayCollision(const engine::Vector3& place);

    std::vector<engine::Ref<engine::ParticleSystem>> collisionEffect; ///< used in turn
    engine::Ref<::Vehicle> vehicle;
    float minDistance = 0.4f; ///< m
    float minTime = 0.2f;     ///< s

    std::size_t currentFree = 0; ///< the effect that is next
    std::vector<CollisionLog> collisions;
};

/// Makes the smoke from a car's exhaust thicker as the engine works.
class ExhaustParticleController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ExhaustParticleController>& type);

    float Intensity() const { return intensity; }
    void SetIntensity(float newIntensity); ///< 0.1..1

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    engine::Ref<engine::ParticleSystem> particle;
    engine::Ref<carphysics::Drivetrain> drivetrain;
    float intensity = 0.2f;
};

/// Finds out what a wheel rolls on by the materials of the ground, and gives it the dust or spray
/// and the marks that belong there. Sits on the wheel.
class VehicleParticleChanger final : public engine::Component
{
public:
    enum class GroundType : std::int32_t
    {
        None = 0,
        Asphalt = 1,
        Sand = 2,
        Gravel = 3,
        Grass = 4,
        Water = 5
    };

    /// What a kind of ground looks like.
    struct GroundTypeMaterial
    {
        GroundType groundTye = GroundType::None;
        std::vector<engine::Ref<engine::Material>> materials;

        static void Describe(engine::TypeBuilder<GroundTypeMaterial>& type);
    };

    /// What wheels do there. Without marks of its own they leave none.
    struct GroundTypeParticle
    {
        GroundType groundType = GroundType::None;
        engine::Ref<carphysics::SkidMarks> skidmark;
        engine::Ref<engine::ParticleSystem> particle;

        static void Describe(engine::TypeBuilder<GroundTypeParticle>& type);
    };

    static void Describe(engine::TypeBuilder<VehicleParticleChanger>& type);

    void SetParticle(GroundType ground);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void LookAtGround();
    void OnRewindEnded(RecorderState state);

    std::vector<GroundTypeMaterial> groundTypeMaterials;
    std::vector<GroundTypeParticle> useParticles;
    engine::LayerMask checkMask = engine::LayerMask::All(); ///< where the ground is
    int framesPerRaycast = 30;                              ///< at 60 a second

    float timeUntilRaycast = 0.0f; ///< in the same frames
    engine::Ref<carphysics::Wheel> wheel;
    engine::Ref<BikeWheel> bikeWheel;
    engine::Ref<engine::SceneObject> lastChacekdObject;
    engine::Ref<engine::ParticleSystem> lastUsedParticle;
};
void Describe(engine::TypeBuilder<VehicleParticleChanger::GroundType>& type);
