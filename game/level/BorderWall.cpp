#include "game/level/BorderWall.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/MessageDisplayManager.h"
#include "game/vehicles/Vehicle.h"

void BorderWall::OnCollisionEnter(const engine::Collision& collision)
{
    constexpr double silence = 8.0;  // s
    constexpr float fade = 0.25f;    // s
    constexpr float duration = 2.5f; // s
    const double now = engine::Time::Now();
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (display != nullptr && now > lastWord + silence && collision.collider != nullptr &&
        collision.collider->GetComponentInParent<Vehicle>() != nullptr)
    {
        lastWord = now;
        display->DisplayMessage("The way ends here.\nTurn back!", MessageStyle::Warning, fade,
                                duration);
    }
}
