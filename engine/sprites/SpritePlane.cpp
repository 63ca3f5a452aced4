#include "engine/sprites/SpritePlane.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteClipping.h"
#include "engine/sprites/SpriteSheet.h"

namespace engine
{

namespace
{

/// Where the anchor lies in a plane: (0, 0) lower left, (1, 1) upper right.
Vector2 PlaceOf(SpriteAnchor anchor)
{
    const int number = static_cast<int>(anchor);
    return {static_cast<float>(number % 3) * 0.5f, 1.0f - static_cast<float>(number / 3) * 0.5f};
}

} // namespace

void Describe(TypeBuilder<SpriteAnchor>& type)
{
    type.Value("TopLeft", SpriteAnchor::TopLeft)
        .Value("Top", SpriteAnchor::Top)
        .Value("TopRight", SpriteAnchor::TopRight)
        .Value("Left", SpriteAnchor::Left)
        .Value("Centre", SpriteAnchor::Centre)
        .Value("Right", SpriteAnchor::Right)
        .Value("BottomLeft", SpriteAnchor::BottomLeft)
        .Value("Bottom", SpriteAnchor::Bottom)
        .Value("BottomRight", SpriteAnchor::BottomRight);
}

void SpritePlane::Describe(TypeBuilder<SpritePlane>& type)
{
    type.Base<Renderer>()
        .Property("anchor", &SpritePlane::Anchor, &SpritePlane::SetAnchor)
        .Property("scale", &SpritePlane::Scale, &SpritePlane::SetScale);
}

void SpritePlane::SetAnchor(SpriteAnchor newAnchor)
{
    anchor = newAnchor;
    Touch();
}

void SpritePlane::SetScale(const Vector2& newScale)
{
    scale = newScale;
    Touch();
}

Ref<SpriteClipping> SpritePlane::Clipping() const
{
    return clipping;
}

void SpritePlane::Refresh() const
{
    if (!isOutdated)
    {
        return;
    }
    isOutdated = false;
    Look look = MakeLook();
    const Vector2 anchorPlace = PlaceOf(anchor);
    const Vector2 factor = scale / pixelsPerUnit;
    const Vector2 corner{-look.size.x * anchorPlace.x, -look.size.y * anchorPlace.y};

    look.shape.MoveAndScale(corner, factor);
    textures = look.shape.CopyTo(mesh);
    shape = std::move(look.shape);
    bounds = {{(corner.x + look.size.x * 0.5f) * factor.x,
               (corner.y + look.size.y * 0.5f) * factor.y, 0.0f},
              {std::abs(look.size.x * factor.x), std::abs(look.size.y * factor.y), 0.0f}};
}

engine::Bounds SpritePlane::LocalBounds() const
{
    Refresh();
    return bounds;
}

void SpritePlane::Draw(DrawList& list)
{
    Refresh();
    const Matrix& pose = Transform().LocalToWorld();
    if (clipping != nullptr && clipping->IsActiveAndEnabled())
    {
        const Matrix toClipping = clipping->Transform().WorldToLocal() * pose;
        if (!clipping->Contains(bounds.Moved(toClipping)))
        {
            ChooseMaterials(shape.Clipped(clipping->Area(), toClipping).CopyTo(clippedMesh));
            list.Add(*this, clippedMesh, pose);
            return;
        }
    }
    ChooseMaterials(textures);
    list.Add(*this, mesh, pose);
}

void SpritePlane::ChooseMaterials(const std::vector<Ref<Texture>>& usedTextures)
{
    // Materials that someone else gave it stay.
    if (SharedMaterials() != sheetMaterials)
    {
        return;
    }
    sheetMaterials.clear();
    for (const Ref<Texture>& texture : usedTextures)
    {
        sheetMaterials.push_back(SpriteSheet::MaterialFor(texture));
    }
    if (SharedMaterials() != sheetMaterials)
    {
        SetSharedMaterials(sheetMaterials);
    }
}

} // namespace engine
