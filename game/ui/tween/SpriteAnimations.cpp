/*
 * Writes the colours of sprites and texts for a given elapsed time. Each constructor stores the
 * starting colour and the difference to the final one, and Write hands both to ValueAt and sets
 * the result on its target.
 */
#include "game/ui/tween/SpriteAnimations.h"

#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteFont.h"

using engine::Colour;
using engine::Ref;

exSpriteColorAnimation::exSpriteColorAnimation(Ref<engine::Sprite> newSprite,
                                               const Colour& newColorFrom, const Colour& colorTo,
                                               float animationTime, Ease ease)
    : AnimationContainer(animationTime, ease),
      sprite(newSprite),
      colorFrom(newColorFrom),
      change(colorTo - newColorFrom)
{
}

void exSpriteColorAnimation::Write(float elapsedTime)
{
    sprite->SetColour(ValueAt(elapsedTime, colorFrom, change));
}

exFontColorAnimation::exFontColorAnimation(Ref<engine::SpriteFont> newSpriteFont,
                                           const Colour& newColorFromTop,
                                           const Colour& newColorFromBot, const Colour& colorToTop,
                                           const Colour& colorToBot, float animationTime, Ease ease)
    : AnimationContainer(animationTime, ease),
      spriteFont(newSpriteFont),
      colorFromTop(newColorFromTop),
      colorFromBot(newColorFromBot),
      changeTop(colorToTop - newColorFromTop),
      changeBot(colorToBot - newColorFromBot)
{
}

// Both colours are taken at the same elapsed time, so the top and bottom of the text keep step
// with each other.
void exFontColorAnimation::Write(float elapsedTime)
{
    spriteFont->SetTopColour(ValueAt(elapsedTime, colorFromTop, changeTop));
    spriteFont->SetBottomColour(ValueAt(elapsedTime, colorFromBot, changeBot));
}
