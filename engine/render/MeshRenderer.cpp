/*
 * Passes the mesh in an object's MeshFilter on to the draw list. Bounds and drawing both go
 * through FindMesh, so without a filter or mesh the bounds are the default ones and nothing is
 * drawn.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

void MeshFilter::Describe(TypeBuilder<MeshFilter>& type)
{
    // Setting goes through TakeMesh, so a mesh marked as an own copy is copied again.
    type.Property("mesh", &MeshFilter::SharedMesh, &MeshFilter::TakeMesh);
}

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type)
{
    type.Base<Renderer>().Needs<MeshFilter>();
}

// The filter is looked up until one is found, then remembered.
const Mesh* MeshRenderer::FindMesh() const
{
    if (filter == nullptr)
    {
        filter = GetComponent<MeshFilter>();
    }
    return filter != nullptr ? filter->SharedMesh().Get() : nullptr;
}

engine::Bounds MeshRenderer::LocalBounds() const
{
    const Mesh* mesh = FindMesh();
    return mesh != nullptr ? mesh->Bounds() : engine::Bounds();
}

void MeshRenderer::Draw(DrawList& list)
{
    if (const Mesh* mesh = FindMesh())
    {
        list.Add(*this, *mesh, Transform().LocalToWorld());
    }
}

} // namespace engine
