#pragma once

#include "engine/render/Renderer.h"

namespace engine
{

class Mesh;

/// Shows a mesh flat in a canvas, in canvas units, with the renderer's materials: for lines on a
/// map and other shapes that no picture has.
class CanvasMesh final : public Renderer
{
public:
    Ref<Mesh> GetMesh() const;

    /// The mesh stays its owner's. Null: nothing is shown.
    void SetMesh(Ref<Mesh> newMesh);
    void Clear() { SetMesh(nullptr); }

    engine::Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<CanvasMesh>& type);

private:
    Ref<Mesh> mesh;
};

} // namespace engine
