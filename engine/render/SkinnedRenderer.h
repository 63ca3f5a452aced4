#pragma once

#include "engine/render/MeshSlot.h"
#include "engine/render/Renderer.h"

namespace engine
{

class Transform;

/// Shows a mesh that bends with its bones.
class SkinnedRenderer final : public Renderer
{
public:
    Ref<Mesh> SharedMesh() const { return mesh.Shared(); }
    void SetSharedMesh(Ref<Mesh> newMesh) { mesh.SetShared(newMesh); }

    /// This renderer's own copy of the mesh, made when it is first asked for.
    Mesh& OwnMesh() { return mesh.Own(); }

    /// The bones, in the order that the mesh's weights count them.
    std::vector<Ref<engine::Transform>> bones;

    engine::Bounds LocalBounds() const override;
    bool IsInWorldSpace() const override { return true; }
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<SkinnedRenderer>& type);

private:
    void TakeMesh(Ref<Mesh> newMesh) { mesh.Take(newMesh); }

    /// Where each bone takes the mesh, in the world.
    void RefreshPoses() const;

    MeshSlot mesh;
    mutable std::vector<Matrix> poses;
};

} // namespace engine
