#pragma once

#include "engine/sprites/SpriteAtlas.h"
#include "engine/sprites/SpritePlane.h"

namespace engine
{

class Camera;

/// A frame of any size: the corners of its picture keep their size, the rest is stretched.
class SpriteBorder final : public SpritePlane
{
public:
    /// Null: the atlas of the interface.
    Ref<SpriteAtlas> Atlas() const { return atlas; }
    void SetAtlas(Ref<SpriteAtlas> newAtlas);

    const std::string& Frame() const { return frame; }
    void SetFrame(std::string name);

    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& newColour);

    /// Pixels: ten times the size in the world.
    float Width() const { return width; }
    float Height() const { return height; }
    void SetWidth(float newWidth);
    void SetHeight(float newHeight);

    /// The only camera that shows it; null: all that look at its layer.
    Ref<Camera> RenderCamera() const;
    void SetRenderCamera(Ref<Camera> camera);

    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<SpriteBorder>& type);

protected:
    Vector2 PictureSize() const override;
    SpriteShape MakePicture() const override;

private:
    Ref<SpriteAtlas> atlas;
    std::string frame = "panel";
    engine::Colour colour;
    float width = 200.0f;
    float height = 200.0f;
    Ref<Camera> renderCamera;
};

} // namespace engine
