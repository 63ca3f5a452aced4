#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"
#include "engine/scene/Layers.h"

#include <limits>
#include <optional>
#include <span>
#include <vector>

namespace engine
{

class Collider;
class Rigidbody;
class World;

/// What a ray or a moving sphere has met.
struct RayHit
{
    Ref<Collider> collider;
    Ref<Rigidbody> body;   ///< the collider's, or null
    Vector3 point;         ///< on the collider
    Vector3 normal;        ///< of the surface there
    float distance = 0.0f; ///< from the start; for a sphere the way of its centre
};

/// What a query looks for.
struct QueryFilter
{
    float length = std::numeric_limits<float>::infinity();
    LayerMask layers = LayerMask::All();
    bool triggers = true;
    const Rigidbody* except = nullptr; ///< a body that is passed over, such as one's own
};

/// Questions about the colliders of the running world, and its settings. Queries see every
/// transform as it is now, also while time stands still. Rays pass over the colliders that they
/// start in; spheres report what they overlap at their start as hits at distance 0, each with the
/// nearest point of the collider. In a world without physics nothing is ever hit.
class Physics
{
public:
    /// Gives a world its physics; before that, bodies and colliders in it do nothing.
    static void AddTo(World& world);

    /// The nearest hit.
    static std::optional<RayHit> RayCast(const Ray& ray, const QueryFilter& filter = {});
    static std::optional<RayHit> SphereCast(const Ray& ray, float radius,
                                            const QueryFilter& filter = {});

    /// One hit for each collider on the way, in no particular order.
    static std::vector<RayHit> RayCastAll(const Ray& ray, const QueryFilter& filter = {});
    static std::vector<RayHit> SphereCastAll(const Ray& ray, float radius,
                                             const QueryFilter& filter = {});

    /// The same into room of the caller's, without allocating; gives the number of hits that fit.
    static int RayCast(const Ray& ray, std::span<RayHit> hits, const QueryFilter& filter = {});
    static int SphereCast(const Ray& ray, float radius, std::span<RayHit> hits,
                          const QueryFilter& filter = {});

    /// In m/s².
    static const Vector3& Gravity();
    static void SetGravity(const Vector3& gravity);

    /// Whether colliders of two layers touch each other; all do at first.
    static bool LayersTouch(int a, int b);
    static void SetLayersTouch(int a, int b, bool touch);
};

} // namespace engine
