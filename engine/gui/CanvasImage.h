#pragma once

#include "engine/gui/CanvasGraphic.h"

#include <string>

namespace engine
{

class SpriteAtlas;

/// From which side an image is filled.
enum class FillOrigin
{
    Left,
    Right,
    Bottom,
    Top
};
void Describe(TypeBuilder<FillOrigin>& type);

/// A frame of an atlas; without one a plain rectangle.
class CanvasImage final : public CanvasGraphic
{
public:
    Ref<SpriteAtlas> Atlas() const;
    void SetAtlas(Ref<SpriteAtlas> newAtlas);
    const std::string& Frame() const { return frame; }
    void SetFrame(std::string newFrame);

    /// The part of it that is to be seen, 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount);
    FillOrigin GetFillOrigin() const { return fillOrigin; }
    void SetFillOrigin(FillOrigin origin);

    Vector2 NaturalSize() const override;

    static void Describe(TypeBuilder<CanvasImage>& type);

protected:
    SpriteShape MakeShape() const override;

private:
    Ref<SpriteAtlas> atlas;
    std::string frame;
    float fillAmount = 1.0f;
    FillOrigin fillOrigin = FillOrigin::Left;
};

/// A whole texture.
class CanvasPicture final : public CanvasGraphic
{
public:
    Ref<engine::Texture> Texture() const;
    void SetTexture(Ref<engine::Texture> newTexture);

    Vector2 NaturalSize() const override;

    static void Describe(TypeBuilder<CanvasPicture>& type);

protected:
    SpriteShape MakeShape() const override;

private:
    Ref<engine::Texture> texture;
};

} // namespace engine
