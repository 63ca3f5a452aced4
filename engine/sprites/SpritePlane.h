#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/sprites/SpriteShape.h"

namespace engine
{

class SpriteClipping;

/// Which point of a plane lies on its object's position.
enum class SpriteAnchor
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};
void Describe(TypeBuilder<SpriteAnchor>& type);

/// Base of the flat things that the interface is made of: sprites, borders and texts. They lie in
/// the xy plane and are seen from -z. Their sizes are given in pixels, ten of which make one unit
/// of the world. A change shows by itself when the plane is next drawn or measured.
class SpritePlane : public Renderer
{
public:
    static constexpr float pixelsPerUnit = 10.0f;

    SpriteAnchor Anchor() const { return anchor; }
    void SetAnchor(SpriteAnchor newAnchor);

    /// Stretches the plane without touching its object's children.
    const Vector2& Scale() const { return scale; }
    void SetScale(const Vector2& newScale);

    /// Carries out all changes now; nobody needs to.
    void Commit() { Refresh(); }

    /// What cuts off the parts outside of a rectangle; null when nothing does.
    Ref<SpriteClipping> Clipping() const;

    engine::Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<SpritePlane>& type);

protected:
    struct Look
    {
        SpriteShape shape; ///< pixels, (0, 0) is the lower left corner
        Vector2 size;      ///< pixels
    };

    /// What the plane looks like now, before anchor and scale.
    virtual Look MakeLook() const = 0;

    /// To be called with every change of the look.
    void Touch() { isOutdated = true; }

private:
    friend class SpriteClipping;

    void Refresh() const;
    void ChooseMaterials(const std::vector<Ref<Texture>>& usedTextures);

    SpriteAnchor anchor = SpriteAnchor::Centre;
    Vector2 scale{1.0f, 1.0f};
    Ref<SpriteClipping> clipping;
    std::vector<Ref<Material>> sheetMaterials; ///< as it chose them last

    mutable bool isOutdated = true;
    mutable SpriteShape shape; ///< in the object's space
    mutable engine::Bounds bounds;
    mutable std::vector<Ref<Texture>> textures; ///< of the mesh's parts
    mutable Mesh mesh;
    Mesh clippedMesh;
};

} // namespace engine
