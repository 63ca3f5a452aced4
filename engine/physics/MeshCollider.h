#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

class Mesh;

/// The shape of a mesh: as it is, for scenery and kinematic bodies, or the convex hull around it,
/// which bodies that are pushed about need. A trigger is always convex.
class MeshCollider final : public Collider
{
public:
    static void Describe(TypeBuilder<MeshCollider>& type);

    /// Set it again after the mesh has changed.
    engine::Ref<engine::Mesh> Mesh() const { return mesh; }
    void SetMesh(engine::Ref<engine::Mesh> newMesh);

    bool IsConvex() const { return isConvex; }
    void SetConvex(bool convex);

    engine::Bounds Bounds() const override;

private:
    std::unique_ptr<btCollisionShape> CreateShape(const Vector3& scale) const override;

    engine::Ref<engine::Mesh> mesh;
    bool isConvex = false;
};

} // namespace engine
