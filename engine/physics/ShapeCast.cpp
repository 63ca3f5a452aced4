/*
 * Casts rays and spheres at a single collision shape, in the shape's own space. A cast is first
 * cut down to the stretch that passes through the shape's bounding box, widened by the sphere's
 * radius; Bullet then tests that short stretch, and the fraction it finds is turned back into a
 * distance from the ray's start. Two cases take another way: rays at boxes are worked out
 * directly, and rays with a short stretch at a concave shape go straight through its triangles. A
 * sphere whose stretch begins at the ray's origin is first tested for overlap where it stands. No
 * state is kept between calls.
 */
#include "engine/physics/ShapeCast.h"

#include "engine/physics/Bullet.h"

#include <BulletCollision/CollisionShapes/btConcaveShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>
#include <limits>

namespace engine
{

namespace
{

/// The part of a ray inside a box.
struct Passage
{
    float enter = 0.0f;
    float leave = std::numeric_limits<float>::infinity();
    int side = -1; ///< the axis whose side the ray comes in through; -1 when it starts inside
};

// Cuts the ray with the three pairs of parallel sides and keeps the latest entry and the earliest
// exit. For a box from -1 to 1 on each axis, a ray from (-3, 0, 0) along (1, 0, 0) enters at 2 and
// leaves at 4, with side 0. Distances count in lengths of ray.direction, so it must have length 1
// for them to be metres.
std::optional<Passage> PassThrough(const Ray& ray, const btVector3& low, const btVector3& high)
{
    const btVector3 origin = ToBullet(ray.origin);
    const btVector3 direction = ToBullet(ray.direction);
    Passage passage;
    for (int axis = 0; axis < 3; ++axis)
    {
        // A ray parallel to these sides never crosses them, and the division below would be by
        // zero: it lies between them all along or misses the box.
        if (direction[axis] == 0.0f)
        {
            if (origin[axis] < low[axis] || origin[axis] > high[axis])
            {
                return {};
            }
            continue;
        }
        const bool isRising = direction[axis] > 0.0f;
        const float enter = ((isRising ? low : high)[axis] - origin[axis]) / direction[axis];
        const float leave = ((isRising ? high : low)[axis] - origin[axis]) / direction[axis];
        // With >= a ray that starts exactly on a side, at 0, still gets that side. From inside,
        // the entries are negative, so side stays -1.
        if (enter >= passage.enter)
        {
            passage.enter = enter;
            passage.side = axis;
        }
        passage.leave = std::min(passage.leave, leave);
    }
    // A box behind the ray has a negative exit, which is less than the entry of at least 0, so it
    // counts as missed.
    return passage.enter <= passage.leave ? std::optional(passage) : std::nullopt;
}

/// Exact, however thin the box and however far away it is.
std::optional<ShapeHit> CastRayAtBox(const btBoxShape& box, const Ray& ray, float length)
{
    const btVector3 half = box.getHalfExtentsWithMargin();
    const std::optional<Passage> passage = PassThrough(ray, -half, half);
    if (!passage || passage->side < 0 || passage->enter > length)
    {
        return {};
    }
    btVector3 normal(0, 0, 0);
    // The normal points against the ray: one that moves towards +x comes in through the low side,
    // whose normal is -x.
    normal[passage->side] = ToBullet(ray.direction)[passage->side] > 0.0f ? -1.0f : 1.0f;
    return ShapeHit{passage->enter, ray.At(passage->enter), FromBullet(normal)};
}

/// The part of a cast near the shape. The library works with fractions of a way, so a long way
/// would cost precision.
struct Approach
{
    float from;
    float to;
};

// Widens the passage by the run-up at both ends and keeps it between 0 and length. A box entered
// at 100 and left at 102 gives 99.9 to 102.1. None when the box is missed or lies beyond length.
std::optional<Approach> ApproachTo(const btCollisionShape& shape, const Ray& ray, float radius,
                                   float length)
{
    constexpr float runUp = 0.1f; // m, so that the cast begins clear of the surface
    btVector3 low;
    btVector3 high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    const btVector3 reach(radius, radius, radius);
    const std::optional<Passage> passage = PassThrough(ray, low - reach, high + reach);
    if (!passage || passage->enter > length)
    {
        return {};
    }
    return Approach{std::max(passage->enter - runUp, 0.0f),
                    std::min(passage->leave + runUp, length)};
}

btTransform At(const Ray& ray, float distance)
{
    return ToBullet(ray.At(distance), Quaternion());
}

/// Finds where a short way first meets one of a mesh's triangles. Those in the box around the way
/// are found sooner than those that the library's own ray comes by.
class FirstTriangle final : public btTriangleRaycastCallback
{
public:
    using btTriangleRaycastCallback::btTriangleRaycastCallback;

    // The returned fraction becomes the new limit of the base class, so later triangles are
    // reported only if they are nearer. The last normal kept is therefore that of the first hit.
    btScalar reportHit(const btVector3& newNormal, btScalar fraction, int /*part*/,
                       int /*index*/) override
    {
        normal = newNormal;
        return fraction;
    }

    void Find(const btConcaveShape& mesh)
    {
        btVector3 low = m_from;
        btVector3 high = m_from;
        low.setMin(m_to);
        high.setMax(m_to);
        mesh.processAllTriangles(this, low, high);
    }

    btVector3 normal{0, 0, 0};
};

/// Looks for the deepest overlap of a standing sphere with convex shapes.
class Overlap final : public btTriangleCallback
{
public:
    Overlap(const Vector3& centre, float radius)
        : sphere(radius),
          place(ToBullet(centre, Quaternion()))
    {
    }

    void Examine(const btConvexShape& shape)
    {
        btVoronoiSimplexSolver simplex;
        btGjkEpaPenetrationDepthSolver depth;
        // The sphere is A and the shape is B, so the normal found on B points towards the sphere.
        // The detector needs the depth solver to measure shapes that already lie in each other.
        btGjkPairDetector detector(&sphere, &shape, &simplex, &depth);
        btGjkPairDetector::ClosestPointInput input;
        input.m_transformA = place;
        input.m_transformB.setIdentity();
        btPointCollector nearest;
        detector.getClosestPoints(input, nearest, nullptr);
        if (nearest.m_hasResult && nearest.m_distance < least)
        {
            least = nearest.m_distance;
            hit = {0.0f, FromBullet(nearest.m_pointInWorld),
                   FromBullet(nearest.m_normalOnBInWorld)};
        }
    }

    void processTriangle(btVector3* corners, int /*part*/, int /*index*/) override
    {
        btTriangleShape triangle(corners[0], corners[1], corners[2]);
        // The library's default margin would thicken the triangle and report overlaps that are not
        // there.
        triangle.setMargin(0.0f);
        Examine(triangle);
    }

    std::optional<ShapeHit> Find(const btCollisionShape& shape)
    {
        // The shape must be convex or concave. A compound is neither, and the cast in the other
        // branch would be wrong for it.
        if (shape.isConvex())
        {
            Examine(static_cast<const btConvexShape&>(shape));
        }
        else
        {
            btVector3 low;
            btVector3 high;
            sphere.getAabb(place, low, high);
            static_cast<const btConcaveShape&>(shape).processAllTriangles(this, low, high);
        }
        return hit;
    }

private:
    btSphereShape sphere;
    btTransform place;
    // Starting at 0 means that a shape merely near the sphere, or just touching it, never becomes
    // the hit.
    float least = 0.0f; ///< distance so far; below 0 inside
    std::optional<ShapeHit> hit;
};

} // namespace

std::optional<ShapeHit> CastRay(const btCollisionShape& shape, const Ray& ray, float length)
{
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE)
    {
        return CastRayAtBox(static_cast<const btBoxShape&>(shape), ray, length);
    }

    struct Result : btCollisionWorld::RayResultCallback
    {
        btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool) override
        {
            normal = result.m_hitNormalLocal;
            m_closestHitFraction = result.m_hitFraction;
            return result.m_hitFraction;
        }
        btVector3 normal{0, 0, 0};
    };

    constexpr float shortWay = 5.0f; // m; precise enough as a whole
    const std::optional<Approach> way =
        length <= shortWay ? Approach{0.0f, length} : ApproachTo(shape, ray, 0.0f, length);
    if (!way)
    {
        return {};
    }
    const auto hitAt = [&](float fraction, const btVector3& normal) -> std::optional<ShapeHit> {
        // A fraction of 1 is the starting value and means that nothing was hit; 0 means that the
        // ray starts on the surface, not outside. With a stretch from 99.9 to 102.1, a fraction of
        // 0.5 gives the distance 101.
        if (fraction >= 1.0f || fraction <= 0.0f)
        {
            return {};
        }
        const float distance = way->from + (way->to - way->from) * fraction;
        return ShapeHit{distance, ray.At(distance), FromBullet(normal).Normalised()};
    };
    if (shape.isConcave() && way->to - way->from <= shortWay)
    {
        FirstTriangle first(ToBullet(ray.At(way->from)), ToBullet(ray.At(way->to)));
        first.Find(static_cast<const btConcaveShape&>(shape));
        return hitAt(first.m_hitFraction, first.normal);
    }
    Result result;
    btCollisionObject object;
    btCollisionWorld::rayTestSingle(At(ray, way->from), At(ray, way->to), &object, &shape,
                                    btTransform::getIdentity(), result);
    return hitAt(result.m_closestHitFraction, result.normal);
}

std::optional<ShapeHit> CastSphere(const btCollisionShape& shape, const Ray& ray, float radius,
                                   float length)
{
    struct Result : btCollisionWorld::ConvexResultCallback
    {
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override
        {
            normal = result.m_hitNormalLocal;
            point = result.m_hitPointLocal;
            m_closestHitFraction = result.m_hitFraction;
            return result.m_hitFraction;
        }
        btVector3 normal{0, 0, 0};
        btVector3 point{0, 0, 0};
    };

    const std::optional<Approach> way = ApproachTo(shape, ray, radius, length);
    if (!way)
    {
        return {};
    }
    // Exactly 0 comes from the clamp in ApproachTo, when the widened box begins within the run-up.
    // With any later start the sphere stands clear of the box at the origin and cannot overlap the
    // shape.
    if (way->from == 0.0f)
    {
        if (const std::optional<ShapeHit> overlap = Overlap(ray.origin, radius).Find(shape))
        {
            return overlap;
        }
    }
    const btSphereShape sphere(radius);
    Result result;
    btCollisionObject object;
    btCollisionWorld::objectQuerySingle(&sphere, At(ray, way->from), At(ray, way->to), &object,
                                        &shape, btTransform::getIdentity(), result, 0.0f);
    if (result.m_closestHitFraction >= 1.0f)
    {
        return {};
    }
    return ShapeHit{way->from + (way->to - way->from) * result.m_closestHitFraction,
                    FromBullet(result.point), FromBullet(result.normal).Normalised()};
}

} // namespace engine
