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
    if (level == nullptr || display == nullptr)
    {
        return;
    }
    const float now = level->ElapsedTime();
    const bool isFresh = lastTime.has_value() && now >= *lastTime && now <= *lastTime + silence;
    if (isFresh)
    {
        return;
    }
    message = display->Warn(text);
    if (message != MessageDisplayManager::noMessage)
    {
        lastTime = now;
    }
}

void RepeatedWarning::Hide()
{
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        display->StopMessageDisplay(std::exchange(message, MessageDisplayManager::noMessage));
    }
}
