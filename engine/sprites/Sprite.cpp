/*
 * Turns a frame of an atlas or a whole texture into one rectangle for the base class. The setters
 * store a value and then call Touch(). NaturalSize and MakePicture choose the source by the same
 * test, a texture before the frame, so that size and picture agree. The frame is kept by name and
 * looked up whenever it is needed.
 */
#include "engine/sprites/Sprite.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"

namespace engine
{

void Sprite::Describe(TypeBuilder<Sprite>& type)
{
    // OwnWidth and OwnHeight give 0 while no size is set. Width() and Height() would give the
    // picture's size here, and writing that back would fix it.
    type.Base<SpritePlane>()
        .Property("atlas", &Sprite::Atlas, &Sprite::SetAtlas)
        .Property("frame", &Sprite::Frame,
                  static_cast<void (Sprite::*)(std::string)>(&Sprite::SetFrame))
        .Property("texture", &Sprite::Texture, &Sprite::SetTexture)
        .Property("colour", &Sprite::Colour, &Sprite::SetColour)
        .Property("width", &Sprite::OwnWidth, &Sprite::SetWidth)
        .Property("height", &Sprite::OwnHeight, &Sprite::SetHeight)
        .Property("isFlippedX", &Sprite::IsFlippedX, &Sprite::SetFlippedX)
        .Property("isFlippedY", &Sprite::IsFlippedY, &Sprite::SetFlippedY);
}

void Sprite::SetAtlas(Ref<SpriteAtlas> newAtlas)
{
    atlas = newAtlas;
    Touch();
}

void Sprite::SetFrame(std::string name)
{
    frame = std::move(name);
    Touch();
}

// Keeps the name found at this number, not the number. The search uses the atlas set at this
// moment, so SetAtlas has to come first; in a later atlas the same name is looked for.
void Sprite::SetFrame(int index)
{
    SetFrame(SpriteAtlas::FrameOf(atlas, index).name);
}

// The engine:: is needed: inside the class the plain name means the getter Texture().
void Sprite::SetTexture(Ref<engine::Texture> newTexture)
{
    texture = newTexture;
    Touch();
}

void Sprite::SetColour(const engine::Colour& newColour)
{
    colour = newColour;
    Touch();
}

void Sprite::SetWidth(float newWidth)
{
    width = newWidth;
    Touch();
}

void Sprite::SetHeight(float newHeight)
{
    height = newHeight;
    Touch();
}

void Sprite::SetFlippedX(bool flipped)
{
    isFlippedX = flipped;
    Touch();
}

void Sprite::SetFlippedY(bool flipped)
{
    isFlippedY = flipped;
    Touch();
}

Vector2 Sprite::NaturalSize() const
{
    return texture != nullptr ? Vector2{static_cast<float>(texture->Width()),
                                        static_cast<float>(texture->Height())}
                              : SpriteAtlas::FrameOf(atlas, frame).size;
}

Vector2 Sprite::PictureSize() const
{
    return {Width(), Height()};
}

SpriteShape Sprite::MakePicture() const
{
    TextureArea picture =
        texture != nullptr ? TextureArea{texture} : SpriteAtlas::FrameOf(atlas, frame).Picture();
    // Flipping changes a local copy, so the place kept for other sprites stays as it is. With x
    // 0.25 and width 0.5, the flipped area starts at 0.75 and its width of -0.5 leads back to
    // 0.25.
    Rect& area = picture.area;
    if (isFlippedX)
    {
        area = {area.x + area.width, area.y, -area.width, area.height};
    }
    if (isFlippedY)
    {
        area = {area.x, area.y + area.height, area.width, -area.height};
    }
    SpriteShape shape;
    shape.Add({0.0f, 0.0f, Width(), Height()}, picture, colour);
    return shape;
}

} // namespace engine
