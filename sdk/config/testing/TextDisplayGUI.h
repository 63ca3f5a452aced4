#pragma once

#include "engine/core/Vector.h"
#include "sdk/config/testing/TesterScreen.h"

#include <string>
#include <vector>

/// Shows testers a long text.
class TextDisplayGUI final : public TesterScreen
{
public:
    static void Describe(engine::TypeBuilder<TextDisplayGUI>& type);

    /// @param url where the text came from
    void Show(const std::string& title, const std::string& url, const std::string& text);

protected:
    void Draw() override;

private:
    std::string headerValue;
    std::string sourceUrl;
    std::string fullText;
    std::vector<std::string> textToDisplay; ///< the same in pieces that a field can take
    engine::Vector2 scrollPosition;
};
