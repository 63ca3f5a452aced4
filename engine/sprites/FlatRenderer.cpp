/*
 * Keeps a flat shape's box and mesh until Touch marks them outdated, and rebuilds each only when
 * it is measured or drawn. Draw then adds either the whole mesh or a copy cut to the clipping
 * rectangle, with materials that fit the textures used.
 */
#include "engine/sprites/FlatRenderer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteClipping.h"
#include "engine/sprites/SpriteSheet.h"

namespace engine
{

FlatRenderer::FlatRenderer()
{
    castsShadow = false;
    receivesShadow = false;
}

void FlatRenderer::Describe(TypeBuilder<FlatRenderer>& type)
{
    type.Base<Renderer>();
}

Ref<SpriteClipping> FlatRenderer::Clipping() const
{
    return clipping;
}

engine::Bounds FlatRenderer::LocalBounds() const
{
    if (isBoxOutdated)
    {
        isBoxOutdated = false;
        box = MakeBox();
    }
    // Rects may have negative sizes: x 10 and width -4 give the centre 8 and the size 4.
    return {{box.x + box.width * 0.5f, box.y + box.height * 0.5f, 0.0f},
            {std::abs(box.width), std::abs(box.height), 0.0f}};
}

void FlatRenderer::Draw(DrawList& list)
{
    if (isShapeOutdated)
    {
        isShapeOutdated = false;
        shape = MakeShape();
        textures = shape.CopyTo(mesh);
    }
    const Matrix& pose = Transform().LocalToWorld();
    if (clipping != nullptr && clipping->IsActiveAndEnabled())
    {
        // From the object's space through the world into that of the clipping. Worked out at every
        // draw, as either can move without a Touch.
        const Matrix toClipping = clipping->Transform().WorldToLocal() * pose;
        if (!clipping->Contains(LocalBounds().Moved(toClipping)))
        {
            // Cut into a mesh of its own, so the whole one is still there once the box fits again.
            ChooseMaterials(shape.Clipped(clipping->Area(), toClipping).CopyTo(clippedMesh));
            list.Add(*this, clippedMesh, pose);
            return;
        }
    }
    ChooseMaterials(textures);
    list.Add(*this, mesh, pose);
}

void FlatRenderer::ChooseMaterials(const std::vector<Ref<Texture>>& usedTextures)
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
    // Sets them only when the choice differs from the last one.
    if (SharedMaterials() != sheetMaterials)
    {
        SetSharedMaterials(sheetMaterials);
    }
}

} // namespace engine
