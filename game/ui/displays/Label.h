#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/ui/TextUtils.h"

#include <cstdint>
#include <string>

namespace engine
{
class SpriteFont;
}

/// Writes texts, times and numbers in the way that suits its place.
class Label final : public engine::Component
{
public:
    enum class TextFormat : std::int32_t
    {
        Default = 0,
        Time = 1, ///< seconds as "1:23.45"
        Currency = 2,
        Int = 3,
        Float = 4, ///< two decimals
        IntCommaSeparated = 5
    };

    static void Describe(engine::TypeBuilder<Label>& type);

    void SetText(const std::string& text);
    const std::string& Text();

    /// The text as a format shows it; one that is no number stays as it is.
    static std::string FormatText(const std::string& text, TextFormat format);

    /// The letters, on the same object.
    engine::Ref<engine::SpriteFont> SpriteFont();

    void OnFirstFrame() override;

    TextDisplayMode textDisplayMode = TextDisplayMode::Default;
    TextFormat textFormat = TextFormat::Default;
    bool scaleToArea = false; ///< shrinks texts that are larger than the box
    engine::Vector2 limitBoxSize{20.0f, 10.0f};

private:
    void FitIntoBox();

    engine::Ref<engine::SpriteFont> spriteFont;
    engine::Vector2 startScale; ///< of the letters; zero until it is known
};
void Describe(engine::TypeBuilder<Label::TextFormat>& type);

/// Fills a label, and shows or hides it. Scenes may leave it out.
void Write(const engine::Ref<Label>& label, const std::string& text, bool isShown = true);
