/*
 * Answers ray and sphere queries, and keeps gravity and the table of touching layers. The public
 * queries go through Nearest, All or Fill to Cast, which refreshes the simulation, lets Bullet's
 * broadphase find candidates and tests the shape of each one. Each hit goes to a receiver, whose
 * answer is the length that later tests still have to cover. This is how one search serves both
 * the nearest hit and all hits.
 */
#include "engine/physics/Physics.h"

#include "engine/core/OnePerWorld.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/ShapeCast.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <array>

namespace engine
{

namespace
{

struct Settings
{
    Vector3 gravity{0.0f, -9.81f, 0.0f};

    /// For each layer the layers that it touches.
    std::array<std::uint32_t, Layers::count> touching = [] {
        std::array<std::uint32_t, Layers::count> all;
        all.fill(LayerMask::All().bits);
        return all;
    }();
};

Settings& Current()
{
    return OnePerWorld([] { return new Settings; });
}

/// Finds what may lie in the way of a ray or sphere.
template <class Visitor>
class Search final : public btBroadphaseRayCallback
{
public:
    Search(const Ray& ray, float length, Visitor& newVisitor) : visitor(newVisitor)
    {
        const btVector3 direction = ToBullet(ray.direction);
        for (int axis = 0; axis < 3; ++axis)
        {
            // The box test multiplies by these values, and a true infinity times zero would be no
            // number. The direction (0, -1, 0) gives a large number, -1 and a large number, and
            // only the second sign is set.
            m_rayDirectionInverse[axis] =
                direction[axis] == 0.0f ? BT_LARGE_FLOAT : 1.0f / direction[axis];
            m_signs[axis] = m_rayDirectionInverse[axis] < 0.0f;
        }
        // Makes an endless query finite. The bound stays as it is during the search; a length
        // shortened by a hit only helps the shape tests.
        m_lambda_max = std::min(length, std::numeric_limits<float>::max());
    }

    bool process(const btBroadphaseProxy* proxy) override
    {
        const auto& object = *static_cast<const btCollisionObject*>(proxy->m_clientObject);
        // A shape with a user pointer belongs to a single collider. Without one the object is a
        // body, whose colliders are visited one by one.
        if (const void* collider = object.getCollisionShape()->getUserPointer())
        {
            visitor(*static_cast<const Collider*>(collider), object.getWorldTransform());
            return true;
        }
        const BodyState& body =
            BodyState::Of(*static_cast<const Rigidbody*>(object.getUserPointer()));
        // The places of the colliders are relative to the object, so they need its pose and not
        // Bullet's transform, which is that of the centre of mass.
        const btTransform pose = body.Pose();
        for (const Collider* collider : body.colliders)
        {
            visitor(*collider, pose * ColliderState::Of(*collider)->place);
        }
        return true;
    }

private:
    Visitor& visitor;
};

/// Casts a ray, or a sphere where a radius is given. The receiver gets each hit, and says how far
/// away others are still of interest.
template <class Receiver>
void Cast(Ray ray, float radius, const QueryFilter& filter, Receiver receiver)
{
    Simulation* simulation = Simulation::Current();
    // With a direction of length one, distances along the ray are real lengths. A ray without
    // direction hits nothing.
    ray.direction = ray.direction.Normalised();
    if (simulation == nullptr || ray.direction == Vector3())
    {
        return;
    }
    // Must come before the broadphase is read, or objects moved since the last step would be found
    // at their old places.
    simulation->Refresh();

    float length = filter.length;
    const auto test = [&](const Collider& collider, const btTransform& place) {
        const ColliderState& state = *ColliderState::Of(collider);
        // These cheap checks spare the shape test. The null check on the exception is needed, as
        // colliders without a body would otherwise match an exception that was not given.
        if (!filter.layers.Contains(state.layer) || (collider.IsTrigger() && !filter.triggers) ||
            (filter.except != nullptr && state.body == filter.except))
        {
            return;
        }
        const btMatrix3x3& axes = place.getBasis();
        // Takes the ray into the collider's space. The transpose of a rotation is its inverse, and
        // as nothing is scaled, distances stay comparable between colliders.
        const Ray own{FromBullet(place.invXform(ToBullet(ray.origin))),
                      FromBullet(axes.transpose() * ToBullet(ray.direction))};
        const std::optional<ShapeHit> hit = radius > 0.0f
                                                ? CastSphere(*state.shape, own, radius, length)
                                                : CastRay(*state.shape, own, length);
        if (hit)
        {
            // The answer shortens the way for the candidates that follow.
            length = receiver(RayHit{const_cast<Collider*>(&collider), state.body,
                                     FromBullet(place * ToBullet(hit->point)),
                                     FromBullet(axes * ToBullet(hit->normal)), hit->distance});
        }
    };
    Search search(ray, length, test);
    btBroadphaseInterface& objects = *simulation->Bullet().getBroadphase();
    const btVector3 start = ToBullet(ray.origin);
    constexpr float shortWay = 20.0f; // m; up to there the box around the way is found sooner
    if (length <= shortWay)
    {
        constexpr float tolerance = 0.001f;
        // The tolerance gives the box of a ray along an axis some thickness. A sphere of radius
        // 0.5 going from the origin to (0, -5, 0) gets a box from (-0.501, -5.501, -0.501) to
        // (0.501, 0.501, 0.501).
        const float margin = radius + tolerance;
        const btVector3 reach(margin, margin, margin);
        btVector3 low = ToBullet(ray.At(length));
        btVector3 high = low;
        low.setMin(start);
        high.setMax(start);
        objects.aabbTest(low - reach, high + reach, search);
    }
    else
    {
        const btVector3 reach(radius, radius, radius);
        // The start is given for both ends, because direction and length come from the fields that
        // Search has set.
        objects.rayTest(start, start, search, -reach, reach);
    }
}

std::optional<RayHit> Nearest(const Ray& ray, float radius, const QueryFilter& filter)
{
    std::optional<RayHit> nearest;
    Cast(ray, radius, filter, [&](const RayHit& hit) {
        // Overwriting is enough: after a hit at 4 m the other shapes are tested only up to 4 m, so
        // a later hit is no farther away.
        nearest = hit;
        return hit.distance;
    });
    return nearest;
}

std::vector<RayHit> All(const Ray& ray, float radius, const QueryFilter& filter)
{
    std::vector<RayHit> hits;
    Cast(ray, radius, filter, [&](const RayHit& hit) {
        hits.push_back(hit);
        // Keeps the full length, so that a near hit does not hide those behind it.
        return filter.length;
    });
    return hits;
}

int Fill(std::span<RayHit> hits, const Ray& ray, float radius, const QueryFilter& filter)
{
    std::size_t count = 0;
    Cast(ray, radius, filter, [&](const RayHit& hit) {
        // Once the room is full, further hits are dropped in the order of the search, so those
        // kept need not be the nearest.
        if (count < hits.size())
        {
            hits[count++] = hit;
        }
        return filter.length;
    });
    return static_cast<int>(count);
}

} // namespace

void Physics::AddTo(World& world)
{
    world.AddSystem(std::make_unique<Simulation>());
}

std::optional<RayHit> Physics::RayCast(const Ray& ray, const QueryFilter& filter)
{
    // A radius of zero makes Cast test with a ray instead of a sphere.
    return Nearest(ray, 0.0f, filter);
}

std::optional<RayHit> Physics::SphereCast(const Ray& ray, float radius, const QueryFilter& filter)
{
    return Nearest(ray, radius, filter);
}

std::vector<RayHit> Physics::RayCastAll(const Ray& ray, const QueryFilter& filter)
{
    return All(ray, 0.0f, filter);
}

std::vector<RayHit> Physics::SphereCastAll(const Ray& ray, float radius, const QueryFilter& filter)
{
    return All(ray, radius, filter);
}

int Physics::RayCast(const Ray& ray, std::span<RayHit> hits, const QueryFilter& filter)
{
    return Fill(hits, ray, 0.0f, filter);
}

int Physics::SphereCast(const Ray& ray, float radius, std::span<RayHit> hits,
                        const QueryFilter& filter)
{
    return Fill(hits, ray, radius, filter);
}

const Vector3& Physics::Gravity()
{
    return Current().gravity;
}

void Physics::SetGravity(const Vector3& gravity)
{
    Current().gravity = gravity;
}

bool Physics::LayersTouch(int a, int b)
{
    return LayerMask{Current().touching.at(static_cast<std::size_t>(a))}.Contains(b);
}

void Physics::SetLayersTouch(int a, int b, bool touch)
{
    // Both entries change, so that LayersTouch answers the same in either order. Parting layers 3
    // and 5 clears bit 5 in entry 3 and bit 3 in entry 5.
    const auto set = [touch](int from, int to) {
        std::uint32_t& layers = Current().touching.at(static_cast<std::size_t>(from));
        const std::uint32_t bit = 1u << to;
        layers = touch ? layers | bit : layers & ~bit;
    };
    set(a, b);
    set(b, a);
}

} // namespace engine
