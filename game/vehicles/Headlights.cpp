#include "game/vehicles/Headlights.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/SceneObject.h"

void Headlights::Describe(engine::TypeBuilder<Headlights>& type)
{
    type.Needs<engine::Light>().Field("intensity", &Headlights::intensity);
}

void Headlights::OnFrame()
{
    constexpr float darkest = 0.3f; // of the light from the sky
    constexpr float brightest = 0.5f;
    const engine::Colour sky = engine::RenderSettings::Current().ambientSky;
    const float daylight = engine::InverseLerp(darkest, brightest, (sky.r + sky.g + sky.b) / 3.0f);

    const engine::Ref<engine::Light> light = GetComponent<engine::Light>();
    light->intensity = intensity * (1.0f - daylight);
    light->SetEnabled(daylight < 1.0f);
}
