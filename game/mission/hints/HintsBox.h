#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/mission/hints/HintsDataManager.h"
#include "game/ui/TextUtils.h"

class Button;
class MenuWindow;

namespace engine
{
class SpriteBorder;
class SpriteFont;
} // namespace engine

/// A bubble with a tip on the loading screen. The player may ask for another one.
class HintsBox final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HintsBox>& type);

    void OnCreate() override;

private:
    void HandleMenuOpened(MenuWindow& window);
    void HandleNext(Button& button);
    void ShowRandomHint();
    void ShowText(const std::string& text);

    TextDisplayMode displayMode = TextDisplayMode::Default;
    engine::Ref<engine::SpriteBorder> border;
    engine::Ref<engine::SpriteFont> hintFont;
    engine::Ref<Button> nextButton;                    ///< may be absent
    engine::Vector2 bubblePaddingSize{300.0f, 150.0f}; ///< round the text, pixels

    int loadingScreenCounter = 0;
    HintsDataManager hints;
};
