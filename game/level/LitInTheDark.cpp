/*
 * Switches a list of scene objects on or off in each frame, depending on whether the current
 * darkness is above zero, so even slight darkness lights them.
 */
#include "game/level/LitInTheDark.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/RealTimeManager.h"

void LitInTheDark::Describe(engine::TypeBuilder<LitInTheDark>& type)
{
    type.Field("lights", &LitInTheDark::lights);
}

void LitInTheDark::OnFrame()
{
    const bool isDark = RealTimeManager::Darkness() > 0.0f;
    for (const engine::Ref<engine::SceneObject>& light : lights)
    {
        light->SetActive(isDark);
    }
}
