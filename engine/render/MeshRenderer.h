#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{

/// Holds the mesh of its object.
class MeshFilter final : public Component
{
public:
    /// The mesh, which others may use as well.
    Ref<Mesh> SharedMesh() const { return mesh; }
    void SetSharedMesh(Ref<Mesh> newMesh);

    /// This object's own copy of the mesh, made when it is first asked for; an empty one where
    /// there was none.
    Mesh& OwnMesh();

    static void Describe(TypeBuilder<MeshFilter>& type);

private:
    /// For copies of an object: a mesh that belongs to the original alone is copied as well.
    void TakeMesh(Ref<Mesh> newMesh);

    Ref<Mesh> mesh;
    std::unique_ptr<Mesh> ownMesh;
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
