/*
 * Wraps a sprite font as a shared message line that is reached through a static instance. Callers
 * set text and colours, and visibility is a separate switch on the font. A message with a time
 * turns the font on and starts a routine that turns it off again.
 */
#include "game/hud/CheckPointCounter.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void CheckPointCounter::Describe(engine::TypeBuilder<CheckPointCounter>& type)
{
    type.Field("font", &CheckPointCounter::font);
}

void CheckPointCounter::OnFirstFrame()
{
    // A later counter replaces an earlier one here, so callers of Instance reach the newest.
    instance = this;
    if (font == nullptr)
    {
        font = GetComponent<engine::SpriteFont>();
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Both a restart and a freshly loaded level hide the line, so that no message from the
        // previous run stays on.
        level->GameRestart.Add(this, &CheckPointCounter::Restart);
        level->LevelLoaded.Add(this, &CheckPointCounter::Restart);
    }
}

void CheckPointCounter::SetText(const std::string& text)
{
    font->SetText(text);
}

const std::string& CheckPointCounter::GetText() const
{
    return font->Text();
}

void CheckPointCounter::SetFontActive(bool enabled)
{
    font->SetEnabled(enabled);
}

bool CheckPointCounter::GetFontActive() const
{
    return font->Enabled();
}

void CheckPointCounter::SetColors(const engine::Colour& top, const engine::Colour& bottom)
{
    font->SetTopColour(top);
    font->SetBottomColour(bottom);
}

void CheckPointCounter::SetMessage(const engine::Colour& top, const engine::Colour& bottom,
                                   const std::string& text)
{
    SetColors(top, bottom);
    SetText(text);
}

void CheckPointCounter::SetMessage(const engine::Colour& top, const engine::Colour& bottom,
                                   const std::string& text, float time)
{
    // The overload without a time leaves visibility alone, so the font has to be enabled here.
    SetFontActive(true);
    SetMessage(top, bottom, text);
    StartRoutine(HideLater(time));
}

engine::Routine CheckPointCounter::HideLater(float time)
{
    // The routine is suspended here while the game goes on; the text itself is kept and just the
    // font is disabled.
    co_await engine::Seconds(time);
    SetFontActive(false);
}
