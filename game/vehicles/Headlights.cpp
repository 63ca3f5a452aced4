#include "game/vehicles/Headlights.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/SceneObject.h"

void Headlights::Describe(engine::TypeBuilder<Headlights>& type)
{
    type.Needs<engine::Light>().Field("intensity", &Headlights::intensity);
}

void Headlights::OnFrame()
{
    constexpr float darkest = 0.3f; // of the sky
    constexpr float brightest = 0.8f;
    const engine::Ref<engine::Material> sky = engine::RenderSettings::Current().skybox;
    const engine::Colour colour =
        sky != nullptr ? sky->Colour("_Tint") * sky->Float("_Exposure") : engine::Colour::White();
    const float daylight =
        engine::InverseLerp(darkest, brightest, (colour.r + colour.g + colour.b) / 3.0f);

    const engine::Ref<engine::Light> light = GetComponent<engine::Light>();
    light->intensity = intensity * (1.0f - daylight);
    light->SetEnabled(daylight < 1.0f);
}
