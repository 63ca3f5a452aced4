/*
 * Runs three independent effects: sparks at collisions, exhaust smoke that follows the engine, and
 * dust and skid marks that follow the ground under a wheel. Sparks start from the vehicle's
 * collision event, are filtered by place and time, and play a frame later. Smoke is compared with
 * the engine's state each frame and changed when the difference is noticeable. The wheel part
 * casts a ray down at intervals, matches the ground's materials to a kind of ground and swaps
 * particles and marks; it also holds its particles still while the game is rewound.
 */
#include "game/vehicles/VehicleEffects.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/carphysics/SkidMarks.h"
#include "engine/carphysics/Wheel.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"
#include "game/motorbike/BikeWheel.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector3;

// --- Sparks

void VehicleEffectsManager::Describe(engine::TypeBuilder<VehicleEffectsManager>& type)
{
    type.Field("collisionEffect", &VehicleEffectsManager::collisionEffect)
        .Field("vehicle", &VehicleEffectsManager::vehicle)
        .Field("minDistance", &VehicleEffectsManager::minDistance)
        .Field("minTime", &VehicleEffectsManager::minTime);
}

void VehicleEffectsManager::OnCreate()
{
    if (vehicle != nullptr)
    {
        vehicle->VehicleCollision.Add(this, &VehicleEffectsManager::HandleCollision);
    }
}

void VehicleEffectsManager::HandleCollision(const engine::Collision& collision)
{
    // Only the first contact gives sparks; a collision without contacts has no place for them.
    if (!collision.contacts.empty() && IsCollisionValid(collision.contacts.front().point))
    {
        StartRoutine(WaitAndPlay(collision.contacts.front().point));
    }
}

bool VehicleEffectsManager::IsCollisionValid(const Vector3& place)
{
    const double now = engine::Time::Now();
    // Old entries go first, so that only recent ones can refuse a place. With the defaults, a hit
    // 0.3 m from sparks played 0.1 s ago is refused; once 0.2 s have passed the place is free
    // again.
    std::erase_if(collisions,
                  [&](const CollisionLog& entry) { return now - entry.time >= minTime; });
    return std::none_of(collisions.begin(), collisions.end(), [&](const CollisionLog& entry) {
        return Distance(entry.position, place) < minDistance;
    });
}

// Takes the place by value, since the routine goes on in the next frame, when a reference into the
// collision may no longer be valid.
engine::Routine VehicleEffectsManager::WaitAndPlay(Vector3 place)
{
    co_await engine::NextFrame();
    PlayCollision(place);
}

void VehicleEffectsManager::PlayCollision(const Vector3& place)
{
    constexpr float above = 1.0f; // m
    // An empty list has nothing to play, and the remainder below would divide by zero.
    if (collisionEffect.empty())
    {
        return;
    }
    engine::ParticleSystem& effect = *collisionEffect[currentFree];
    // Goes round the list: with three effects the order is 0, 1, 2, 0. An effect is moved and used
    // again only after the others have had their turn.
    currentFree = (currentFree + 1) % collisionEffect.size();
    effect.Transform().SetPosition(place + Vector3::Up() * above);
    effect.Play();
    // Logged with the time of playing, which is what IsCollisionValid measures from.
    collisions.push_back({engine::Time::Now(), place});
}

void VehicleEffectsManager::StopAllEffects()
{
    for (const engine::Ref<engine::ParticleSystem>& effect : collisionEffect)
    {
        effect->Stop();
    }
}

// --- Exhaust

void ExhaustParticleController::Describe(engine::TypeBuilder<ExhaustParticleController>& type)
{
    type.Field("particle", &ExhaustParticleController::particle)
        .Field("drivetrain", &ExhaustParticleController::drivetrain);
}

void ExhaustParticleController::SetIntensity(float newIntensity)
{
    constexpr float thinnest = 0.1f;
    constexpr float greatestRate = 14.0f; // particles per second
    // The lower limit keeps a thin smoke at idle: 0 becomes 0.1, which gives 1.4 particles per
    // second at an alpha of 0.1, while 1 gives 14 at full alpha.
    intensity = std::clamp(newIntensity, thinnest, 1.0f);
    if (particle != nullptr)
    {
        particle->rate = intensity * greatestRate;
        particle->startColour.a = intensity;
    }
}

void ExhaustParticleController::OnFirstFrame()
{
    // The limit in SetIntensity turns this into 0.1, and the particle system gets matching values
    // before the first update.
    SetIntensity(0.0f);
}

void ExhaustParticleController::OnFrame()
{
    constexpr float byEngineSpeed = 1.2f;
    constexpr float byThrottle = 2.5f;
    constexpr float noticeable = 0.05f;
    if (drivetrain == nullptr)
    {
        return;
    }
    // At half of maxPowerRPM this is 0.5 * 1.2 = 0.6. With the throttle in use it becomes 1.5,
    // which SetIntensity cuts to 1.
    float wanted = drivetrain->rpm / drivetrain->maxPowerRPM * byEngineSpeed;
    // Any throttle other than zero counts in full, however light or in whichever direction.
    if (PlayerInput::Instance().Throttle() != 0.0f)
    {
        wanted *= byThrottle;
    }
    if (std::abs(wanted - intensity) > noticeable)
    {
        SetIntensity(wanted);
    }
}

// --- Wheels

void Describe(engine::TypeBuilder<VehicleParticleChanger::GroundType>& type)
{
    using Ground = VehicleParticleChanger::GroundType;
    type.Value("None", Ground::None)
        .Value("Asphalt", Ground::Asphalt)
        .Value("Sand", Ground::Sand)
        .Value("Gravel", Ground::Gravel)
        .Value("Grass", Ground::Grass)
        .Value("Water", Ground::Water);
}

void VehicleParticleChanger::GroundTypeMaterial::Describe(
    engine::TypeBuilder<GroundTypeMaterial>& type)
{
    type.Field("groundTye", &GroundTypeMaterial::groundTye)
        .Field("materials", &GroundTypeMaterial::materials);
}

void VehicleParticleChanger::GroundTypeParticle::Describe(
    engine::TypeBuilder<GroundTypeParticle>& type)
{
    type.Field("groundType", &GroundTypeParticle::groundType)
        .Field("skidmark", &GroundTypeParticle::skidmark)
        .Field("particle", &GroundTypeParticle::particle);
}

void VehicleParticleChanger::Describe(engine::TypeBuilder<VehicleParticleChanger>& type)
{
    type.Field("groundTypeMaterials", &VehicleParticleChanger::groundTypeMaterials)
        .Field("useParticles", &VehicleParticleChanger::useParticles)
        .Field("checkMask", &VehicleParticleChanger::checkMask)
        .Field("framesPerRaycast", &VehicleParticleChanger::framesPerRaycast);
}

void VehicleParticleChanger::OnFirstFrame()
{
    // Either may be missing; SetParticle gives the marks to the one that is there, and to the car
    // wheel if both are.
    wheel = GetComponent<carphysics::Wheel>();
    bikeWheel = GetComponent<BikeWheel>();
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &VehicleParticleChanger::OnRewindEnded);
    }
}

void VehicleParticleChanger::OnLateFrame()
{
    // Counted in frames of 1/60 s and not in drawn ones, so 30 is half a second at any frame rate.
    timeUntilRaycast -= engine::Time::FramesAt60();
    if (timeUntilRaycast <= 0.0f)
    {
        LookAtGround();
    }
    // Comes after LookAtGround, which may just have started a new effect, and is repeated in every
    // late frame of the rewind.
    if (lastUsedParticle != nullptr && GameStateRecorder::IsGoingBack())
    {
        lastUsedParticle->Stop();
    }
}

void VehicleParticleChanger::LookAtGround()
{
    // Looks along the wheel object's own down axis, not the world's. Triggers are left out, so
    // that a zone lying over the ground is not taken for it.
    const auto below =
        engine::Physics::RayCast({Transform().Position(), -Transform().Up()},
                                 {.length = 1.0f, .layers = checkMask, .triggers = false});
    if (!below)
    {
        return;
    }
    // Reset only after a hit: with nothing below, the next frame looks again, so landing is
    // noticed without the usual wait.
    timeUntilRaycast = static_cast<float>(framesPerRaycast);
    engine::SceneObject& ground = below->collider->Object();
    const engine::Ref<engine::Renderer> surface = ground.GetComponent<engine::Renderer>();
    // The materials are compared only when the object changes, so a new material on the same
    // object goes unnoticed.
    if (lastChacekdObject == &ground)
    {
        return;
    }
    // Remembered before the renderer is tested, so that an object without one is not examined
    // again at the next look. It leaves the current effect as it is.
    lastChacekdObject = &ground;
    if (surface == nullptr)
    {
        return;
    }
    // The search goes on after a match. If several materials or kinds match, each is applied in
    // turn and the last one stays.
    for (const engine::Ref<engine::Material>& material : surface->SharedMaterials())
    {
        for (const GroundTypeMaterial& kind : groundTypeMaterials)
        {
            if (std::find(kind.materials.begin(), kind.materials.end(), material) !=
                kind.materials.end())
            {
                SetParticle(kind.groundTye);
            }
        }
    }
}

void VehicleParticleChanger::SetParticle(GroundType ground)
{
    // Stopped before the new effect is looked up, so ground without an entry ends the old dust
    // too. When both kinds share a particle system, it is stopped and then played again.
    if (lastUsedParticle != nullptr)
    {
        lastUsedParticle->Stop();
    }
    const auto use =
        std::find_if(useParticles.begin(), useParticles.end(),
                     [&](const GroundTypeParticle& kind) { return kind.groundType == ground; });
    if (use == useParticles.end())
    {
        return;
    }
    if (wheel != nullptr)
    {
        wheel->SetSkidmarks(use->skidmark);
    }
    else if (bikeWheel != nullptr)
    {
        bikeWheel->SetSkidmarks(use->skidmark);
    }
    lastUsedParticle = use->particle;
    if (lastUsedParticle != nullptr)
    {
        lastUsedParticle->Play();
    }
}

void VehicleParticleChanger::OnRewindEnded(RecorderState)
{
    // Runs on every change of the recorder's state, whichever it is. If the game is still going
    // back, the next OnLateFrame stops the effect again.
    if (lastUsedParticle != nullptr)
    {
        lastUsedParticle->Play();
    }
}
