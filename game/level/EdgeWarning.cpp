#include "game/level/EdgeWarning.h"

#include "engine/core/Time.h"
#include "game/hud/MessageDisplayManager.h"

void EdgeWarning::Show(const std::string& text)
{
    constexpr double silence = 8.0;  // s
    constexpr float fade = 0.25f;    // s
    constexpr float duration = 2.5f; // s
    const double now = engine::Time::Now();
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (display != nullptr && now > lastTime + silence)
    {
        lastTime = now;
        display->Warn(text, fade, duration);
    }
}
