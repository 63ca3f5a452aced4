#pragma once

#include "engine/core/Colour.h"
#include "game/hud/TimeBar.h"

namespace engine
{
class Sprite;
class SpriteAnimation;
} // namespace engine
class ScenodeAnimation;

/// A bar that is half full at the target time. The star in its middle blinks shortly before it is
/// lost. Levels without a time limit do without the bar.
class ProgressBarSteady final : public TimeBar
{
public:
    static void Describe(engine::TypeBuilder<ProgressBarSteady>& type);

    /// Null when the scene has none.
    static engine::Ref<ProgressBarSteady> Instance();

    void OnFirstFrame() override;

protected:
    float Value(GameManager& level) override;
    void Restart(GameManager& level) override;
    void Watch(GameManager& level) override;

private:
    enum class StarState
    {
        Held,
        Warning,
        Lost
    };

    void PlaceStar();
    void RestStar();
    engine::Routine Blink();
    engine::Routine LoseStar();

    engine::Ref<engine::SpriteAnimation> star; ///< shows a lost star, then one that is held
    engine::Ref<engine::Sprite> starHighlight; ///< behind the star
    float starWarningTime = 4.0f;              ///< s

    engine::Ref<ScenodeAnimation> starAnimation;
    engine::Colour transparent; ///< of the highlight
    engine::Colour opaque;
    float targetTime = 0.0f; ///< s
    StarState starState = StarState::Held;
};
