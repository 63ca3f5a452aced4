#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>

namespace engine
{
class SpriteBorder;
class SpriteFont;
} // namespace engine
class ScenodeAnimation;

/// A speech bubble that comes in from outside the screen and is as large as its text.
class MessageBubble final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MessageBubble>& type);

    /// @param duration how long the bubble stays once it has come in, game time, s
    void DisplayMessage(const std::string& text, float duration);
    void HideMessage();
    void HideMessageImmediate();

private:
    void FitToText();
    void SlideOut();
    engine::Routine HideLater(float delay);

    engine::Ref<engine::SpriteBorder> border;
    engine::Ref<engine::SpriteFont> font;
    engine::Ref<ScenodeAnimation> offscreenAnimation; ///< forward, it brings the bubble in
    engine::Ref<ScenodeAnimation> idleAnimation;      ///< while the bubble is there
    engine::Vector2 margin;                           ///< around the text, pixels
};
