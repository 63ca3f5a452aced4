#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/sprites/SpriteShape.h"

namespace engine
{

class SpriteClipping;

/// Base of all pictures and texts of the interface: they lie flat in the xy plane, are seen from -z
/// and share their textures, so that many are drawn at once. A change shows by itself when the
/// thing is next drawn or measured.
class FlatRenderer : public Renderer
{
public:
    FlatRenderer();

    /// What cuts off the parts outside of a rectangle; null when nothing does.
    Ref<SpriteClipping> Clipping() const;

    engine::Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<FlatRenderer>& type);

protected:
    /// How large it counts in the object's space, whatever its shape covers.
    virtual Rect MakeBox() const = 0;

    /// What it looks like in the object's space. Only asked for when it is drawn.
    virtual SpriteShape MakeShape() const = 0;

    /// To be called with every change of the look.
    void Touch()
    {
        isBoxOutdated = true;
        isShapeOutdated = true;
    }

private:
    friend class SpriteClipping;

    void ChooseMaterials(const std::vector<Ref<Texture>>& usedTextures);

    Ref<SpriteClipping> clipping;
    std::vector<Ref<Material>> sheetMaterials; ///< as it chose them last

    mutable bool isBoxOutdated = true;
    mutable Rect box;
    bool isShapeOutdated = true;
    SpriteShape shape;
    std::vector<Ref<Texture>> textures; ///< of the mesh's parts
    Mesh mesh;
    Mesh clippedMesh;
};

} // namespace engine
