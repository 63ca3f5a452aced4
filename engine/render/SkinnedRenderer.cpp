/*
 * Works out where each bone takes the mesh and uses that both for the bounds and for drawing. Each
 * of the two refreshes the shared list of matrices first, so neither depends on the other having
 * run. Both check for a mesh before that, because the refresh uses it unchecked.
 */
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

void SkinnedRenderer::RefreshPoses() const
{
    const std::vector<Matrix>& rest = SharedMesh()->RestPoses();
    poses.resize(rest.size());
    for (std::size_t index = 0; index < rest.size(); ++index)
    {
        // The mesh decides how many matrices there are, not the list of bones. Where a bone is
        // absent or null, the renderer's own transform stands in, so its vertices follow the
        // object.
        const engine::Transform* bone = index < bones.size() ? bones[index].Get() : nullptr;
        const Matrix& now = (bone != nullptr ? *bone : Transform()).LocalToWorld();
        poses[index] = now * rest[index];
    }
}

engine::Bounds SkinnedRenderer::LocalBounds() const
{
    if (SharedMesh() == nullptr)
    {
        return {};
    }
    RefreshPoses();
    const engine::Bounds& atRest = SharedMesh()->Bounds();
    if (poses.empty())
    {
        // Without rest poses the mesh moves stiffly with the object.
        return atRest.Moved(Transform().LocalToWorld());
    }
    // No vertex can leave the boxes that its bones take the whole mesh to.
    engine::Bounds bounds = atRest.Moved(poses.front());
    for (const Matrix& pose : poses)
    {
        bounds.Encapsulate(atRest.Moved(pose));
    }
    return bounds;
}

void SkinnedRenderer::Draw(DrawList& list)
{
    if (SharedMesh() != nullptr)
    {
        RefreshPoses();
        list.Add(*this, *SharedMesh(), Transform().LocalToWorld(), poses);
    }
}

} // namespace engine
