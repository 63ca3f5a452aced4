/*
 * Puts a tip into a bubble whenever the menu window named "Loading" opens, and fits the bubble to
 * the text. Random tips leave their index in GameSettings, from where the first loading screen of
 * a HintsBox can take the same tip up again. Both ways end in ShowText.
 */
#include "game/mission/hints/HintsBox.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteBorder.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameSettings.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

void HintsBox::Describe(engine::TypeBuilder<HintsBox>& type)
{
    type.Field("displayMode", &HintsBox::displayMode)
        .Field("border", &HintsBox::border)
        .Field("hintFont", &HintsBox::hintFont)
        .Field("nextButton", &HintsBox::nextButton)
        .Field("bubblePaddingSize", &HintsBox::bubblePaddingSize);
}

void HintsBox::OnCreate()
{
    MenuManager::Instance().MenuOpened.Add(this, &HintsBox::HandleMenuOpened);
    if (nextButton != nullptr)
    {
        nextButton->ButtonUp.Add(this, &HintsBox::HandleNext);
    }
}

void HintsBox::HandleNext(Button&)
{
    ShowRandomHint();
}

void HintsBox::HandleMenuOpened(MenuWindow& window)
{
    if (window.Name() != "Loading")
    {
        return;
    }
    // While the loading scene itself is current the bubble is hidden, and this opening is not
    // counted, so the next one can still be the first.
    const bool isStartingUp =
        VantorSceneManager::CurrentSceneName() == VantorSceneManager::LoadingSceneName();
    Object().SetActive(!isStartingUp);
    if (isStartingUp)
    {
        return;
    }
    // Only the first counted opening outside the menu scene keeps the current tip; the others draw
    // a new one.
    if (loadingScreenCounter > 0 ||
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()))
    {
        ShowRandomHint();
    }
    else
    {
        const GameSettings& settings = GameSettings::Instance(); // goes on with that of the menu
        ShowText(hints.GetHint(settings.levelSettings.GameMode(), settings.CurrentHint).text);
    }
    ++loadingScreenCounter;
}

void HintsBox::ShowRandomHint()
{
    GameSettings& settings = GameSettings::Instance();
    const Hint hint = hints.GetRandomHint(settings.levelSettings.GameMode());
    settings.CurrentHint = hint.index;
    ShowText(hint.text);
}

void HintsBox::ShowText(const std::string& text)
{
    constexpr float pixelsPerUnit = 10.0f;
    hintFont->SetText(TextUtils::ApplyDisplayMode(text, displayMode));
    // The text must be set before it is measured. A text 40 units wide gets 40 * 10 + 300 = 700
    // with the default padding.
    border->SetWidth(hintFont->BoundingWidth() * pixelsPerUnit + bubblePaddingSize.x);
    border->SetHeight(hintFont->BoundingHeight() * pixelsPerUnit + bubblePaddingSize.y);
}
