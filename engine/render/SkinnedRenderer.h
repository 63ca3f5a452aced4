#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{

class Transform;

/// Shows a mesh that bends with its bones.
class SkinnedRenderer final : public Renderer
{
public:
    Ref<Mesh> SharedMesh() const { return mesh; }
    void SetSharedMesh(Ref<Mesh> newMesh);

    /// This renderer's own copy of the mesh, made when it is first asked for.
    Mesh& OwnMesh();

    /// The bones, in the order that the mesh's weights count them.
    std::vector<Ref<engine::Transform>> bones;

    engine::Bounds LocalBounds() const override;
    bool IsInWorldSpace() const override { return true; }
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<SkinnedRenderer>& type);

private:
    /// For copies of an object: a mesh that belongs to the original alone is copied as well.
    void TakeMesh(Ref<Mesh> newMesh);

    /// Where each bone takes the mesh, in the world.
    void RefreshPoses() const;

    Ref<Mesh> mesh;
    std::unique_ptr<Mesh> ownMesh;
    mutable std::vector<Matrix> poses;
};

} // namespace engine
