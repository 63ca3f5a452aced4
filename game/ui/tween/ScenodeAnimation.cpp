/*
 * Turns the colour and opacity entries of the animation data into running animations for the
 * listed sprites and fonts. InitStartValues records the colours found at that moment, and
 * AddOtherChanges later uses them wherever an entry asks for the current value. The recorded lists
 * run parallel to the sprite and font lists and are matched by index, so the start values must be
 * taken before changes are added. What happens on waking is chosen by actionOnAwake.
 */
#include "game/ui/tween/ScenodeAnimation.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteFont.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/SpriteAnimations.h"

using engine::Colour;

void Describe(engine::TypeBuilder<ScenodeAnimation::ActionOnAwake>& type)
{
    using ActionOnAwake = ScenodeAnimation::ActionOnAwake;
    type.Value("None", ActionOnAwake::None)
        .Value("Play", ActionOnAwake::Play)
        .Value("Rewind", ActionOnAwake::Rewind);
}

void ScenodeAnimation::Describe(engine::TypeBuilder<ScenodeAnimation>& type)
{
    type.Base<BaseScenodeAnimation>()
        .Field("animationStartTime", &ScenodeAnimation::animationStartTime)
        .Field("actionOnAwake", &ScenodeAnimation::actionOnAwake)
        .Field("sprites", &ScenodeAnimation::sprites)
        .Field("spriteFonts", &ScenodeAnimation::spriteFonts);
}

void ScenodeAnimation::OnEnable()
{
    // Only Play is repeated each time the component is enabled. Rewind is left to OnFirstFrame, so
    // enabling the object again later does not put it back to its beginning.
    if (actionOnAwake == ActionOnAwake::Play)
    {
        SetSpeed(1.0f);
        DoActionOnAwake();
    }
}

void ScenodeAnimation::OnFirstFrame()
{
    DoActionOnAwake();
}

void ScenodeAnimation::DoActionOnAwake()
{
    switch (actionOnAwake)
    {
    case ActionOnAwake::Play:
        Play();
        break;
    case ActionOnAwake::Rewind:
        Rewind();
        break;
    case ActionOnAwake::None:
        break;
    }
}

const BasePlacementManager& ScenodeAnimation::Placement() const
{
    return PlacementManager::Instance();
}

void ScenodeAnimation::InitStartValues()
{
    BaseScenodeAnimation::InitStartValues();
    // Empty entries go before the colours are read: the loop below dereferences each sprite, and
    // both lists must keep the same length and order.
    std::erase(sprites, nullptr);
    // Cleared so that a second call replaces the recorded colours instead of appending to them,
    // which would leave the indices pointing at old values.
    startColor.clear();
    for (const engine::Ref<engine::Sprite>& sprite : sprites)
    {
        startColor.push_back(sprite->Colour());
    }
    startFontColor.clear();
    for (const engine::Ref<engine::SpriteFont>& font : spriteFonts)
    {
        startFontColor.push_back({font->TopColour(), font->BottomColour()});
    }
}

// Each kind of change is looked up by itself, and a kind without data is skipped. The flag passed
// on tells whether the entry's alpha fields or its full colour fields are read.
void ScenodeAnimation::AddOtherChanges()
{
    using Type = AnimationData::AnimationType;
    if (const AnimationData* data = GetDataOfType(Type::exSpriteColor))
    {
        AddSpriteChange(*data, false);
    }
    if (const AnimationData* data = GetDataOfType(Type::exSpriteAlpha))
    {
        AddSpriteChange(*data, true);
    }
    if (const AnimationData* data = GetDataOfType(Type::exSpriteFontColor))
    {
        AddFontChange(*data, false);
    }
    if (const AnimationData* data = GetDataOfType(Type::exSpriteFontAlpha))
    {
        AddFontChange(*data, true);
    }
}

namespace
{

/// One end of a change of colour, for a thing that had another one in the beginning.
Colour ColourOf(AnimationData::ColorType type, const Colour& given, const Colour& current)
{
    return type == AnimationData::ColorType::CurrentColor ? current : given;
}

/// The same when only the opacity changes.
Colour ColourOf(AnimationData::AlphaType type, float alpha, const Colour& current)
{
    // Red, green and blue always come from the recorded colour. With a current colour of (0.2,
    // 0.4, 0.6, 1) and a given alpha of 0 the result is (0.2, 0.4, 0.6, 0).
    return type == AnimationData::AlphaType::CurrentAlpha
               ? current
               : Colour{current.r, current.g, current.b, alpha};
}

} // namespace

void ScenodeAnimation::AddSpriteChange(const AnimationData& data, bool onlyAlpha)
{
    for (std::size_t index = 0; index < sprites.size(); ++index)
    {
        // The checked access throws if sprites were added after InitStartValues, since they have
        // no recorded colour.
        const Colour& current = startColor.at(index);
        const Colour from = onlyAlpha ? ColourOf(data.alphaFromType, data.alphaFrom, current)
                                      : ColourOf(data.colorFromType, data.colorFrom, current);
        const Colour to = onlyAlpha ? ColourOf(data.alphaToType, data.alphaTo, current)
                                    : ColourOf(data.colorToType, data.colorTo, current);
        Add<exSpriteColorAnimation>(sprites[index], from, to, data.ease);
    }
}

void ScenodeAnimation::AddFontChange(const AnimationData& data, bool onlyAlpha)
{
    if (!onlyAlpha && !spriteFonts.empty())
    {
        engine::LogInfo(Name() + ":ADDING FONT COLORS " + std::to_string(spriteFonts.size()));
    }
    for (std::size_t index = 0; index < spriteFonts.size(); ++index)
    {
        // Top and bottom share one type per end of the change but have their own values, so a
        // gradient can be kept or changed into another.
        const FontColours& current = startFontColor.at(index);
        FontColours from;
        FontColours to;
        if (onlyAlpha)
        {
            from = {ColourOf(data.fontAlphaFromType, data.fontAlphaFromTop, current.top),
                    ColourOf(data.fontAlphaFromType, data.fontAlphaFromBot, current.bottom)};
            to = {ColourOf(data.fontAlphaToType, data.fontAlphaToTop, current.top),
                  ColourOf(data.fontAlphaToType, data.fontAlphaToBot, current.bottom)};
        }
        else
        {
            from = {ColourOf(data.fontColorFromType, data.fontColorFromTop, current.top),
                    ColourOf(data.fontColorFromType, data.fontColorFromBot, current.bottom)};
            to = {ColourOf(data.fontColorToType, data.fontColorToTop, current.top),
                  ColourOf(data.fontColorToType, data.fontColorToBot, current.bottom)};
        }
        // A reversed run swaps the two ends and leaves time and curve alone. A fade from alpha 0
        // to 1 is thus built as one from 1 to 0.
        if (isReversed)
        {
            std::swap(from, to);
        }
        animations.push_back(std::make_unique<exFontColorAnimation>(spriteFonts[index], from.top,
                                                                    from.bottom, to.top, to.bottom,
                                                                    animationTime, data.ease));
    }
}
