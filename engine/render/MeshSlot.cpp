/*
 * Lets a component use a shared mesh until it needs a copy of its own.
 */
#include "engine/render/MeshSlot.h"

namespace engine
{

Mesh& MeshSlot::Own()
{
    // They differ once another mesh was set after copying; that one is then copied afresh.
    if (ownMesh == nullptr || mesh != ownMesh.get())
    {
        ownMesh = mesh != nullptr ? std::make_unique<Mesh>(*mesh) : std::make_unique<Mesh>();
        ownMesh->isOwnCopy = true;
        mesh = ownMesh.get();
    }
    return *ownMesh;
}

void MeshSlot::Take(Ref<Mesh> newMesh)
{
    mesh = newMesh;
    if (mesh != nullptr && mesh->isOwnCopy)
    {
        Own();
    }
}

} // namespace engine
