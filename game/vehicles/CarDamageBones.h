#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <map>
#include <memory>
#include <vector>

namespace engine
{
class ClipState;
class MeshFilter;
class Rigidbody;
struct ContactPoint;
} // namespace engine

/// A piece of a car's body that dents, loosens and falls off.
struct DeformablePart
{
    // --- Settings

    engine::Ref<engine::MeshFilter> meshFilter;
    float hitPoints = 0.0f;  ///< what it takes until the part is broken
    bool detachable = false; ///< falls off when it is broken
    bool critical = false;   ///< dents, but never breaks
    bool deformable = true;
    std::vector<engine::Ref<engine::Transform>> bones; ///< of a skinned part; none for a plain mesh

    // --- State

    float maxHitPoints = 0.0f;
    std::vector<engine::Vector3>
        originalMeshData;     ///< of a plain mesh that was hit: its vertices without a dent
    std::vector<int> boneIds; ///< places of the bones in the car's list
    engine::Ref<engine::SceneObject> scenode; ///< that shows the part
    engine::Ref<engine::SceneObject> fallen;  ///< what lies on the road; null while it is in place

    static void Describe(engine::TypeBuilder<DeformablePart>& type);
};

/// All that impacts have done to a vehicle: its dents, and what its parts can still take.
struct CarDamage
{
    float carHitPoints = 0.0f;
    std::vector<float> hitPoints; ///< of each part
    std::vector<std::vector<engine::Vector3>>
        vertices;                       ///< of each part that is a plain mesh and was hit
    std::vector<engine::Vector3> bones; ///< their local places
};

/// Dents a vehicle where it is hit, lets its parts come loose and fall off, and counts what it can
/// still take.
class CarDamageBones final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarDamageBones>& type);

    float carHitPointsPercent() const { return carHitPoints / carMaxHitPoints; } ///< 0..1

    /// The same object until the next impact; null before the first. A rewind sets it back.
    const std::shared_ptr<const CarDamage>& Damage() const { return damage; }
    void SetDamage(const std::shared_ptr<const CarDamage>& past);

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnCollisionEnter(const engine::Collision& collision) override;

    // --- Settings

    std::vector<DeformablePart> deformableParts;

    float minForce = 5.0f;   ///< the slowest impact that does damage, m/s
    float multiplier = 0.1f; ///< how deep it dents
    float YforceDamp = 1.0f; ///< 0..1: how much impacts from above and below are weakened

    float deformRadius = 0.5f;  ///< of a dent, m
    float maxDeform = 0.5f;     ///< the deepest dent, m; 0: any
    float maxBoneDeform = 0.1f; ///< likewise for bones
    float deformNoise = 0.005f; ///< how crumpled a dent is, m

    float forntAngleWide =
        45.0f; ///< half the width of the sector that counts as the front, degrees
    float backAngleWide = 45.0f;
    float forntDamageMultiplayer = 1.1f; ///< what a hit there costs
    float sideDamageMultiplayer = 0.7f;
    float backDamageMultiplayer = 0.4f;
    float attackForntDamageMultiplayer = 1.0f; ///< what it costs the vehicle that is hit with it
    float attackSideDamageMultiplayer = 1.0f;
    float attackBackDamageMultiplayer = 1.0f;
    float carMaxHitPoints = 100.0f;

    float minimalAnimVel = 1.0f;       ///< loose parts flap above this speed, m/s
    bool repair = false;               ///< lets all dents come out again
    float bounceBackSpeed = 2.0f;      ///< how quickly they do, 1/s
    float bounceBackSleepCap = 0.002f; ///< and how much may be left of them, m

    // --- State

    float carHitPoints = 100.0f;
    std::vector<engine::Ref<engine::ClipState>> partsAnimations; ///< of loose parts

private:
    struct BoneTransform
    {
        engine::Vector3 position;
        engine::Quaternion rotation;
    };

    using Contacts = std::vector<engine::ContactPoint>;

    void InitPart(DeformablePart& part);

    /// Divides the large faces of a plain mesh, which have to bend, too. Until the first impact it
    /// is drawn with far fewer triangles.
    void MakeBendable(DeformablePart& part) const;

    /// Dents and wears the parts that were hit, and lets broken ones fall off.
    void DamageParts(const Contacts& contacts, float magnitude);
    void LoosenPart(DeformablePart& part);
    void DetachPart(DeformablePart& part);
    void DamageCar(float magnitude);

    bool WasPartHit(const DeformablePart& part, const Contacts& contacts) const;
    bool WereVerticesHit(const DeformablePart& part, const Contacts& contacts) const;
    bool WereBonesHit(const DeformablePart& part, const Contacts& contacts) const;
    bool DeformPart(DeformablePart& part, const Contacts& contacts, float magnitude);
    bool DeformVertices(DeformablePart& part, const Contacts& contacts, float magnitude);
    bool DeformBones(DeformablePart& part, const Contacts& contacts, float magnitude);

    std::shared_ptr<const CarDamage> NoteDamage() const;
    void Repair();
    bool BounceBack(DeformablePart& part) const;

    std::vector<engine::Ref<engine::Transform>> allBones; ///< of all parts, each once
    std::vector<BoneTransform> initialBoneTransforms;     ///< where they are without a dent
    std::vector<char> dirtyBones;                         ///< moved by the present collision
    engine::Ref<CarDamageBones> other;                    ///< the vehicle that it is with
    engine::Vector3 colRelVel;                            ///< speed of the present collision, m/s
    engine::Ref<engine::Rigidbody> body;
    bool sleep = true; ///< there is nothing to repair
    std::shared_ptr<const CarDamage> damage;
};

/// A part that has fallen off: lies still once it has come to rest.
class DetachedPart final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DetachedPart>& type);

    void Pause(bool isPaused);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Rigidbody> body;
};
