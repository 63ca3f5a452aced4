#pragma once

#include "engine/sprites/SpriteAtlas.h"
#include "engine/sprites/SpritePlane.h"

#include <optional>

namespace engine
{

/// Shows one picture: a frame of an atlas, or a whole texture.
class Sprite final : public SpritePlane
{
public:
    /// Null: the atlas of the interface.
    Ref<SpriteAtlas> Atlas() const { return atlas; }
    void SetAtlas(Ref<SpriteAtlas> newAtlas);

    /// The name of the frame in the atlas.
    const std::string& Frame() const { return frame; }
    void SetFrame(std::string name);

    /// The same by its number in the atlas.
    void SetFrame(int index);

    /// A picture of its own, which goes before the atlas.
    Ref<engine::Texture> Texture() const { return texture; }
    void SetTexture(Ref<engine::Texture> newTexture);

    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& newColour);

    /// Pixels; those of the picture unless they are set. 0 goes back to the picture's.
    float Width() const { return width != 0.0f ? width : NaturalSize().x; }
    float Height() const { return height != 0.0f ? height : NaturalSize().y; }
    void SetWidth(float newWidth);
    void SetHeight(float newHeight);

    /// Mirrored, so that left is right, or top is bottom.
    bool IsFlippedX() const { return isFlippedX; }
    bool IsFlippedY() const { return isFlippedY; }
    void SetFlippedX(bool flipped);
    void SetFlippedY(bool flipped);

    static void Describe(TypeBuilder<Sprite>& type);

protected:
    Vector2 PictureSize() const override;
    SpriteShape MakePicture() const override;

private:
    Vector2 NaturalSize() const;
    float OwnWidth() const { return width; }
    float OwnHeight() const { return height; }

    Ref<SpriteAtlas> atlas;
    std::string frame;
    Ref<engine::Texture> texture;
    engine::Colour colour;
    float width = 0.0f;
    float height = 0.0f;
    bool isFlippedX = false;
    bool isFlippedY = false;
};

} // namespace engine
