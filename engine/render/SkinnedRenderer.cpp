#include "engine/render/SkinnedRenderer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

void SkinnedRenderer::Describe(TypeBuilder<SkinnedRenderer>& type)
{
    type.Base<Renderer>()
        .Property("mesh", &SkinnedRenderer::SharedMesh, &SkinnedRenderer::TakeMesh)
        .Field("bones", &SkinnedRenderer::bones);
}

void SkinnedRenderer::SetSharedMesh(Ref<Mesh> newMesh)
{
    mesh = newMesh;
}

void SkinnedRenderer::TakeMesh(Ref<Mesh> newMesh)
{
    mesh = newMesh;
    if (mesh != nullptr && mesh->isOwnCopy)
    {
        OwnMesh();
    }
}

Mesh& SkinnedRenderer::OwnMesh()
{
    if (ownMesh == nullptr || mesh != ownMesh.get())
    {
        ownMesh = mesh != nullptr ? std::make_unique<Mesh>(*mesh) : std::make_unique<Mesh>();
        ownMesh->isOwnCopy = true;
        mesh = ownMesh.get();
    }
    return *ownMesh;
}

void SkinnedRenderer::RefreshPoses() const
{
    const std::vector<Matrix>& rest = mesh->RestPoses();
    poses.resize(rest.size());
    for (std::size_t index = 0; index < rest.size(); ++index)
    {
        const engine::Transform* bone = index < bones.size() ? bones[index].Get() : nullptr;
        const Matrix& now = (bone != nullptr ? *bone : Transform()).LocalToWorld();
        poses[index] = now * rest[index];
    }
}

engine::Bounds SkinnedRenderer::LocalBounds() const
{
    if (mesh == nullptr)
    {
        return {};
    }
    RefreshPoses();
    if (poses.empty())
    {
        return mesh->Bounds().Moved(Transform().LocalToWorld());
    }
    // No vertex can leave the boxes that its bones take the whole mesh to.
    engine::Bounds bounds = mesh->Bounds().Moved(poses.front());
    for (const Matrix& pose : poses)
    {
        bounds.Encapsulate(mesh->Bounds().Moved(pose));
    }
    return bounds;
}

void SkinnedRenderer::Draw(DrawList& list)
{
    if (mesh != nullptr)
    {
        RefreshPoses();
        list.Add(*this, *mesh, Transform().LocalToWorld(), poses);
    }
}

} // namespace engine
