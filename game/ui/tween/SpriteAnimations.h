/*
 * Containers that animate the colour of one sprite, or the two colours of one text. Time and curve
 * go to the AnimationContainer base, while these classes keep the target and the values and
 * override Write to apply them.
 */
#pragma once

#include "sdk/ui/tween/AnimationContainer.h"

namespace engine
{
// Declared by name only, as they are held through Ref here; the source file includes the full
// types.
class Sprite;
class SpriteFont;
} // namespace engine

class exSpriteColorAnimation final : public AnimationContainer
{
public:
    exSpriteColorAnimation(engine::Ref<engine::Sprite> newSprite,
                           const engine::Colour& newColorFrom, const engine::Colour& colorTo,
                           float animationTime, Ease ease);

private:
    void Write(float elapsedTime) override;

    engine::Ref<engine::Sprite> sprite;
    engine::Colour colorFrom;
    // Final colour minus colorFrom, not the final colour itself.
    engine::Colour change;
};

/// Changes both colours of a text.
class exFontColorAnimation final : public AnimationContainer
{
public:
    exFontColorAnimation(engine::Ref<engine::SpriteFont> newSpriteFont,
                         const engine::Colour& newColorFromTop,
                         const engine::Colour& newColorFromBot, const engine::Colour& colorToTop,
                         const engine::Colour& colorToBot, float animationTime, Ease ease);

private:
    void Write(float elapsedTime) override;

    engine::Ref<engine::SpriteFont> spriteFont;
    engine::Colour colorFromTop;
    engine::Colour colorFromBot;
    engine::Colour changeTop;
    engine::Colour changeBot;
};
