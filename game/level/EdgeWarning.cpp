/*
 * Holds a text back for eight seconds on the level's clock, counted from the last one that Warn
 * accepted.
 */
#include "game/level/EdgeWarning.h"

#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void EdgeWarning::Show(const std::string& text)
{
    constexpr float silence = 8.0f; // s
    const engine::Ref<GameManager> level = GameManager::Instance();
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (level == nullptr || display == nullptr)
    {
        return;
    }
    const float now = level->ElapsedTime();
    // After a warning at 20 s, a clock at 24 is still fresh; 15, reached by going back, is not.
    const bool isFresh = lastTime.has_value() && now >= *lastTime && now <= *lastTime + silence;
    if (!isFresh && display->Warn(text))
    {
        lastTime = now;
    }
}
