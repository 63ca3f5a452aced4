#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>

namespace engine
{
class SpriteFont;
}

/// Breaks a text into lines that fit.
class exSpriteFontLayout final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<exSpriteFontLayout>& type);

    void SetText(const std::string& newText);
    const std::string& Text() const;

    /// The scale at which the last text keeps to the rows there is room for.
    engine::Vector2 SetFontScale() const;
    int Rows() const { return rows; }

    void OnFirstFrame() override;

    engine::Ref<engine::SpriteFont> SpriteFont; ///< its object's own unless it is set
    float MaxWidth = 400.0f;                    ///< of a line, pixels
    float MaxHeight = 150.0f;                   ///< the room; what to do with it is up to others
    int maxRows = 1;

private:
    float initialScale = 1.0f;
    int rows = 0;
};
