/*
 * Shows a warning through the message display and holds back repeats, timed by the level's clock.
 * Show stores the message number and time that Hide later uses to take the same message away.
 */
#include "game/level/RepeatedWarning.h"

#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"

#include <utility>

using VorurazIvoz::Gameplay::GameManager;

void RepeatedWarning::Show(const std::string& text)
{
    constexpr float silence = 8.0f; // s
    const engine::Ref<GameManager> level = GameManager::Instance();
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // A warning shown at 20 s is held back up to and including 28 s. After a jump back to 12 s it
    // may show at once.
    if (level == nullptr || display == nullptr || WasShownWithin(silence))
    {
        return;
    }
    message = display->Warn(text);
    // A message the display did not take starts no silence, so the next call tries again.
    if (message != MessageDisplayManager::noMessage)
    {
        lastTime = level->ElapsedTime();
    }
}

void RepeatedWarning::Hide()
{
    constexpr float onScreen = 3.0f; // s; later its number may be another message's
    // The number is given up even if nothing is stopped. The time stays, so hiding does not end
    // the silence.
    const int shown = std::exchange(message, MessageDisplayManager::noMessage);
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (display != nullptr && WasShownWithin(onScreen))
    {
        display->StopMessageDisplay(shown);
    }
}

bool RepeatedWarning::WasShownWithin(float seconds) const
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const float now = level != nullptr ? level->ElapsedTime() : 0.0f;
    return lastTime.has_value() && now >= *lastTime && now <= *lastTime + seconds;
}
