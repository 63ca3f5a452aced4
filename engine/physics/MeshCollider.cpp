/*
 * Makes collision shapes from meshes. CreateShape chooses between a convex hull, built for each
 * collider with the scale already in its points, and the triangles themselves, which are built
 * once without scale and wrapped in a small scaled shape for each collider. TrianglesOf shares the
 * unscaled triangles through weak pointers, so they live only as long as something uses them.
 * Changing the mesh or the convex switch calls Reshape.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Transform.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>

#include <unordered_map>

namespace engine
{

namespace
{

/// How far a hull reaches beyond its corners, m. The library needs a little of it.
constexpr float hullMargin = 0.005f;

/// A mesh's triangles, sorted for quick search. All colliders of the mesh share them.
class TriangleShape
{
public:
    // There must be at least one vertex, as the address of the first is taken; CreateShape sees to
    // that. Three indices make a triangle, so 12 of them are handed over as 4.
    TriangleShape(std::vector<Vector3> newVertices, std::vector<int> newTriangles)
        : vertices(std::move(newVertices)),
          triangles(std::move(newTriangles)),
          view(static_cast<int>(triangles.size() / 3), triangles.data(), 3 * sizeof(int),
               static_cast<int>(vertices.size()), &vertices.front().x, sizeof(Vector3)),
          shape(&view, true)
    {
        shape.setMargin(0.0f);
        // Records how neighbouring triangles meet, from which contact normals at inner edges can
        // be corrected.
        btGenerateInternalEdgeInfo(&shape, &edges);
    }

    bool IsOf(const std::vector<Vector3>& otherVertices,
              const std::vector<int>& otherTriangles) const
    {
        return vertices == otherVertices && triangles == otherTriangles;
    }

    btBvhTriangleMeshShape& Shape() { return shape; }

private:
    // The order of these members matters: the view points into both vectors without copying them,
    // and the shape points to the view, so each must be built after what it refers to.
    std::vector<Vector3> vertices;
    std::vector<int> triangles;
    btTriangleIndexVertexArray view;
    btTriangleInfoMap edges;
    btBvhTriangleMeshShape shape;
};

/// The triangles at a collider's scale.
class ScaledTriangles final : public btScaledBvhTriangleMeshShape
{
public:
    // The base is built before the member, so the pointer is still filled when the base reads it,
    // and is moved only afterwards.
    ScaledTriangles(std::shared_ptr<TriangleShape> newTriangles, const Vector3& scale)
        : btScaledBvhTriangleMeshShape(&newTriangles->Shape(), ToBullet(scale)),
          triangles(std::move(newTriangles))
    {
    }

private:
    // The base keeps a bare pointer to the shared shape; this keeps that shape alive.
    std::shared_ptr<TriangleShape> triangles;
};

std::shared_ptr<TriangleShape> TrianglesOf(const Mesh& mesh)
{
    std::vector<int> triangles;
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        const std::vector<int>& more = mesh.Triangles(part);
        triangles.insert(triangles.end(), more.begin(), more.end());
    }
    if (triangles.empty())
    {
        return nullptr;
    }
    static std::unordered_map<const Mesh*, std::weak_ptr<TriangleShape>> known;
    std::weak_ptr<TriangleShape>& entry = known[&mesh];
    std::shared_ptr<TriangleShape> shape = entry.lock();
    // The address alone does not prove that the triangles fit: the mesh may have changed, or
    // another may now lie there. Colliders that hold the former shape keep it.
    if (shape == nullptr || !shape->IsOf(mesh.Vertices(), triangles))
    {
        shape = std::make_shared<TriangleShape>(mesh.Vertices(), std::move(triangles));
        entry = shape;
    }
    return shape;
}

std::unique_ptr<btCollisionShape> HullOf(const Mesh& mesh, const Vector3& scale)
{
    auto hull = std::make_unique<btConvexHullShape>();
    for (const Vector3& vertex : mesh.Vertices())
    {
        // The false puts off the bounding box, which is worked out once after all points are in.
        hull->addPoint(ToBullet(vertex.Scaled(scale)), false);
    }
    hull->setMargin(hullMargin);
    // Drops the points that are not corners of the hull, so that later queries have fewer to look
    // at.
    hull->optimizeConvexHull();
    hull->recalcLocalAabb();
    return hull;
}

} // namespace

void MeshCollider::Describe(TypeBuilder<MeshCollider>& type)
{
    type.Base<Collider>()
        .Property("mesh", &MeshCollider::Mesh, &MeshCollider::SetMesh)
        .Property("isConvex", &MeshCollider::IsConvex, &MeshCollider::SetConvex);
}

void MeshCollider::SetMesh(engine::Ref<engine::Mesh> newMesh)
{
    mesh = newMesh;
    Reshape();
}

void MeshCollider::SetConvex(bool convex)
{
    isConvex = convex;
    Reshape();
}

Bounds MeshCollider::Bounds() const
{
    return mesh != nullptr ? mesh->Bounds().Moved(Transform().LocalToWorld())
                           : engine::Bounds{Transform().Position(), {}};
}

std::unique_ptr<btCollisionShape> MeshCollider::CreateShape(const Vector3& scale) const
{
    // A scale of zero on one axis leaves no volume, and the collider then gets no shape.
    const bool isFlat = scale.x == 0.0f || scale.y == 0.0f || scale.z == 0.0f;
    if (mesh == nullptr || mesh->Vertices().empty() || isFlat)
    {
        return nullptr;
    }
    if (isConvex || IsTrigger())
    {
        return HullOf(*mesh, scale);
    }
    const std::shared_ptr<TriangleShape> triangles = TrianglesOf(*mesh);
    // A mesh can have vertices but no triangles. It gives nothing here, though a hull could still
    // be made of it.
    return triangles != nullptr ? std::make_unique<ScaledTriangles>(triangles, scale) : nullptr;
}

} // namespace engine
