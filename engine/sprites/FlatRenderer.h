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
    /// Carries out all changes now; nobody needs to.
    void Commit() { Refresh(); }

    /// What cuts off the parts outside of a rectangle; null when nothing does.
    Ref<SpriteClipping> Clipping() const;

    engine::Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<FlatRenderer>& type);

protected:
    struct Look
    {
        SpriteShape shape;
        Rect box; ///< how large it counts, whatever the shape covers
    };

    /// What it looks like now, in the object's space.
    virtual Look MakeLook() const = 0;

    /// To be called with every change of the look.
    void Touch() { isOutdated = true; }

private:
    friend class SpriteClipping;

    void Refresh() const;
    void ChooseMaterials(const std::vector<Ref<Texture>>& usedTextures);

    Ref<SpriteClipping> clipping;
    std::vector<Ref<Material>> sheetMaterials; ///< as it chose them last

    mutable bool isOutdated = true;
    mutable Look look;
    mutable std::vector<Ref<Texture>> textures; ///< of the mesh's parts
    mutable Mesh mesh;
    Mesh clippedMesh;
};

} // namespace engine
