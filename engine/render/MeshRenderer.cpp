#include "engine/render/MeshRenderer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

void MeshFilter::Describe(TypeBuilder<MeshFilter>& type)
{
    type.Property("mesh", &MeshFilter::SharedMesh, &MeshFilter::TakeMesh);
}

void MeshFilter::SetSharedMesh(Ref<Mesh> newMesh)
{
    mesh = newMesh;
}

void MeshFilter::TakeMesh(Ref<Mesh> newMesh)
{
    mesh = newMesh;
    if (mesh != nullptr && mesh->isOwnCopy)
    {
        OwnMesh();
    }
}

Mesh& MeshFilter::OwnMesh()
{
    if (ownMesh == nullptr || mesh != ownMesh.get())
    {
        ownMesh = mesh != nullptr ? std::make_unique<Mesh>(*mesh) : std::make_unique<Mesh>();
        ownMesh->isOwnCopy = true;
        mesh = ownMesh.get();
    }
    return *ownMesh;
}

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type)
{
    type.Base<Renderer>().Needs<MeshFilter>();
}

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
