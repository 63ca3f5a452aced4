#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

#include <string>

namespace engine
{
class SpriteFont;
}

/// The text in which checkpoints count down and say what they have to say.
class CheckPointCounter final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CheckPointCounter>& type);

    /// The one that started last; null when there is none.
    static engine::Ref<CheckPointCounter> Instance() { return instance; }

    void SetText(const std::string& text);
    const std::string& GetText() const;
    void SetFontActive(bool enabled);
    bool GetFontActive() const;
    void SetColors(const engine::Colour& top, const engine::Colour& bottom);
    void SetColor(const engine::Colour& color) { SetColors(color, color); }

    /// Shown or not, as it is.
    void SetMessage(const engine::Colour& top, const engine::Colour& bottom,
                    const std::string& text);
    void SetMessage(const engine::Colour& color, const std::string& text)
    {
        SetMessage(color, color, text);
    }

    /// Shows it for some seconds of play.
    void SetMessage(const engine::Colour& top, const engine::Colour& bottom,
                    const std::string& text, float time);
    void SetMessage(const engine::Colour& color, const std::string& text, float time)
    {
        SetMessage(color, color, text, time);
    }

    /// Hides the text.
    void Restart() { SetFontActive(false); }

    void OnFirstFrame() override;

    engine::Ref<engine::SpriteFont> font; ///< its object's own unless it is set

private:
    engine::Routine HideLater(float time);

    static inline engine::Ref<CheckPointCounter> instance;
};
