#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Event.h"
#include "sdk/ui/tween/BaseScenodeAnimation.h"

namespace engine
{
class Sprite;
class SpriteFont;
} // namespace engine

/// Moves, scales, turns and colours an element of the interface, as its data says: a window that
/// slides in, a button that is pressed, a star that fades in.
class ScenodeAnimation final : public BaseScenodeAnimation
{
public:
    enum class ActionOnAwake : std::int32_t
    {
        None = 0,
        Play = 1,  ///< whenever it is switched on
        Rewind = 2 ///< shows how it begins
    };

    static void Describe(engine::TypeBuilder<ScenodeAnimation>& type);

    void InitStartValues() override;

    engine::Event<ScenodeAnimation&> AnimationFinished; ///< a run came to its end
    engine::Event<ScenodeAnimation&> AnimationStopped;

    void OnEnable() override;
    void OnFirstFrame() override;

    ActionOnAwake actionOnAwake = ActionOnAwake::None;
    std::vector<engine::Ref<engine::Sprite>> sprites;
    std::vector<engine::Ref<engine::SpriteFont>> spriteFonts;

private:
    struct FontColours
    {
        engine::Colour top;
        engine::Colour bottom;
    };

    const BasePlacementManager& Placement() const override;
    void TellFinished() override { AnimationFinished(*this); }
    void TellStopped() override { AnimationStopped(*this); }
    void AddOtherChanges() override;

    void DoActionOnAwake();
    void AddSpriteChange(const AnimationData& data, bool onlyAlpha);
    void AddFontChange(const AnimationData& data, bool onlyAlpha);

    std::vector<engine::Colour> startColor;
    std::vector<FontColours> startFontColor;
};
void Describe(engine::TypeBuilder<ScenodeAnimation::ActionOnAwake>& type);
