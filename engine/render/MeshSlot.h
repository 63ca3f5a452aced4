#pragma once

#include "engine/render/Mesh.h"

namespace engine
{

/// The mesh of a component: one that others use as well, or a copy that belongs to it alone.
class MeshSlot
{
public:
    Ref<Mesh> Shared() const { return mesh; }
    void SetShared(Ref<Mesh> newMesh) { mesh = newMesh; }

    /// The component's own copy, made when it is first asked for; an empty one where there was no
    /// mesh.
    Mesh& Own();

    /// For copies of an object: a mesh that belongs to the original alone is copied as well.
    void Take(Ref<Mesh> newMesh);

private:
    Ref<Mesh> mesh;
    std::unique_ptr<Mesh> ownMesh;
};

} // namespace engine
