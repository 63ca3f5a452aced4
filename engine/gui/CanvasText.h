#pragma once

#include "engine/gui/CanvasGraphic.h"
#include "engine/sprites/TextLayout.h"

#include <string>

namespace engine
{

/// A text that is broken into lines where its rectangle ends.
class CanvasText final : public CanvasGraphic
{
public:
    const std::string& Text() const { return text; }
    void SetText(std::string newText);

    /// Size of the letters, canvas units.
    float Size() const { return size; }
    void SetSize(float newSize);

    TextAlign Align() const { return align; }
    void SetAlign(TextAlign newAlign);

    Vector2 NaturalSize() const override;

    static void Describe(TypeBuilder<CanvasText>& type);

protected:
    SpriteShape MakeShape() const override;

private:
    std::string text;
    float size = 28.0f;
    TextAlign align = TextAlign::Centre;
};

} // namespace engine
