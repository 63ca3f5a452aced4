/*
 * Builds the shapes of two canvas pictures, a frame of an atlas and a whole texture, each
 * stretched over its rectangle in the colour with the fade. Setters store the new value and call
 * Touch. Without a frame or a texture, both draw a plain rectangle and have no natural size.
 */
#include "engine/gui/CanvasImage.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/sprites/SpriteAtlas.h"

namespace engine
{

void Describe(TypeBuilder<FillOrigin>& type)
{
    type.Value("Left", FillOrigin::Left)
        .Value("Right", FillOrigin::Right)
        .Value("Bottom", FillOrigin::Bottom)
        .Value("Top", FillOrigin::Top);
}

void CanvasImage::Describe(TypeBuilder<CanvasImage>& type)
{
    type.Base<CanvasGraphic>()
        .Property("atlas", &CanvasImage::Atlas, &CanvasImage::SetAtlas)
        .Property("frame", &CanvasImage::Frame, &CanvasImage::SetFrame)
        .Property("fillAmount", &CanvasImage::FillAmount, &CanvasImage::SetFillAmount)
        .Property("fillOrigin", &CanvasImage::GetFillOrigin, &CanvasImage::SetFillOrigin);
}

Ref<SpriteAtlas> CanvasImage::Atlas() const
{
    return atlas;
}

void CanvasImage::SetAtlas(Ref<SpriteAtlas> newAtlas)
{
    atlas = newAtlas;
    Touch();
}

void CanvasImage::SetFrame(std::string newFrame)
{
    frame = std::move(newFrame);
    Touch();
}

void CanvasImage::SetFillAmount(float amount)
{
    // MakeShape counts on 0 to 1, as it uses the amount directly as a share of the width or
    // height.
    fillAmount = Clamp01(amount);
    Touch();
}

void CanvasImage::SetFillOrigin(FillOrigin origin)
{
    fillOrigin = origin;
    Touch();
}

Vector2 CanvasImage::NaturalSize() const
{
    return frame.empty() ? Vector2() : SpriteAtlas::FrameOf(atlas, frame).size;
}

SpriteShape CanvasImage::MakeShape() const
{
    const Rect area = Area();
    SpriteShape shape;
    if (frame.empty())
    {
        shape.Add(area, SpriteSheet::White(), ShownColour());
    }
    else
    {
        shape.AddSliced(area, SpriteAtlas::FrameOf(atlas, frame), ShownColour());
    }
    // The full shape is built first and then cut, so a partly filled image is cropped, not
    // squeezed.
    if (fillAmount < 1.0f)
    {
        Rect seen = area;
        const bool isAcross = fillOrigin == FillOrigin::Left || fillOrigin == FillOrigin::Right;
        (isAcross ? seen.width : seen.height) *= fillAmount;
        // Width or height has shrunk from the left or bottom edge, so filling from the other side
        // needs a shift. For an area at x 10, 200 wide and a quarter filled from the right, the
        // seen part is 50 wide and starts at 10 + 150 = 160.
        seen.x += fillOrigin == FillOrigin::Right ? area.width - seen.width : 0.0f;
        seen.y += fillOrigin == FillOrigin::Top ? area.height - seen.height : 0.0f;
        shape = shape.Clipped(seen, Matrix());
    }
    return shape;
}

void CanvasPicture::Describe(TypeBuilder<CanvasPicture>& type)
{
    type.Base<CanvasGraphic>().Property("texture", &CanvasPicture::Texture,
                                        &CanvasPicture::SetTexture);
}

Ref<engine::Texture> CanvasPicture::Texture() const
{
    return texture;
}

void CanvasPicture::SetTexture(Ref<engine::Texture> newTexture)
{
    texture = newTexture;
    Touch();
}

Vector2 CanvasPicture::NaturalSize() const
{
    // One pixel of the texture counts as one canvas unit.
    return texture != nullptr ? Vector2{static_cast<float>(texture->Width()),
                                        static_cast<float>(texture->Height())}
                              : Vector2();
}

SpriteShape CanvasPicture::MakeShape() const
{
    SpriteShape shape;
    shape.Add(Area(), texture != nullptr ? TextureArea{texture} : SpriteSheet::White(),
              ShownColour());
    return shape;
}

} // namespace engine
