#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/sound/Sound.h"

namespace engine
{
struct Bounds;
class SpriteBorder;
} // namespace engine

/// The frame round the button that the player has reached without a finger. It glides from button
/// to button.
class ButtonHighlightController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ButtonHighlightController>& type);

    /// Shows the frame round this place; call it again whenever the place may have moved.
    void UpdateHighlight(const engine::Bounds& bounds);
    void DisableHighlight();

    void OnCreate() override;

    float zPosOffset = -2.0f;         ///< of the frame, towards the player
    float boarderScaleFactor = 20.0f; ///< pixels for each unit of half a button
    float addScaleFactor = 40.0f;     ///< pixels round it
    float speed = 4.0f;               ///< gliding lasts one second divided by this
    Sound highlightSwitchSound = Sound::Default;
    engine::Colour movingColor{0.5f, 0.5f, 0.5f, 0.5f};

private:
    engine::Ref<engine::SpriteBorder> border;
    engine::Colour activeColor;
    engine::Vector3 target;     ///< where the frame belongs
    engine::Vector3 offset;     ///< of the frame from there, when the present way began
    engine::Vector2 sizeOffset; ///< the same of its size, in pixels
    double startTime = 0.0;     ///< of the present way, on the wall clock
    double lastPlayedSoundTime = -1.0;
};
