#pragma once

#include "engine/render/MeshSlot.h"
#include "engine/render/Renderer.h"

namespace engine
{

/// Holds the mesh of its object.
class MeshFilter final : public Component
{
public:
    /// The mesh, which others may use as well.
    Ref<Mesh> SharedMesh() const { return mesh.Shared(); }
    void SetSharedMesh(Ref<Mesh> newMesh) { mesh.SetShared(newMesh); }

    /// This object's own copy of the mesh, made when it is first asked for; an empty one where
    /// there was none.
    Mesh& OwnMesh() { return mesh.Own(); }

    static void Describe(TypeBuilder<MeshFilter>& type);

private:
    void TakeMesh(Ref<Mesh> newMesh) { mesh.Take(newMesh); }

    MeshSlot mesh;
};

/// Shows the mesh of the filter on the same object.
class MeshRenderer final : public Renderer
{
public:
    engine::Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<MeshRenderer>& type);

private:
    const Mesh* FindMesh() const;

    mutable Ref<MeshFilter> filter;
};

} // namespace engine
