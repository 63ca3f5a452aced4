/*
 * Scales the light and the lens flare on the same object by the present darkness each frame: at
 * darkness 0.5 and intensity 0.9 both get 0.45.
 */
#include "game/vehicles/Headlights.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "game/level/RealTimeManager.h"

void Headlights::Describe(engine::TypeBuilder<Headlights>& type)
{
    type.Field("intensity", &Headlights::intensity);
}

void Headlights::OnFrame()
{
    const float darkness = RealTimeManager::Darkness();
    if (const engine::Ref<engine::Light> light = GetComponent<engine::Light>())
    {
        light->intensity = intensity * darkness;
        // At darkness 0 the light is switched off altogether; the flare only gets brightness 0.
        light->SetEnabled(darkness > 0.0f);
    }
    if (const engine::Ref<engine::LensFlare> lamp = GetComponent<engine::LensFlare>())
    {
        lamp->brightness = intensity * darkness;
    }
}
