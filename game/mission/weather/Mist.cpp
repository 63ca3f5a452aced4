/*
 * Puts its own fog, sky, waves and share of sunlight into the render settings that the whole scene
 * uses, and puts the old values back when it is destroyed. OnCreate has to save those before it
 * writes. Two of these alive together would need to go in reverse order, as the second saves what
 * the first has set.
 */
#include "game/mission/weather/Mist.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Find.h"

using engine::RenderSettings;

void Mist::Describe(engine::TypeBuilder<Mist>& type)
{
    type.Base<LevelElement>()
        .Field("start", &Mist::start)
        .Field("end", &Mist::end)
        .Field("colour", &Mist::colour)
        .Field("sunlight", &Mist::sunlight)
        .Field("waves", &Mist::waves);
}

engine::Colour Mist::Through(const engine::Colour& light) const
{
    constexpr float strength = 0.8f;
    const float grey = (light.r + light.g + light.b) / 3.0f;
    // An opacity of 0.5 gives a weight of 0.4: light of 1.0, 0.4, 0.1 has the grey 0.5, so its red
    // falls to 0.8. At opacity 0 the light is unchanged.
    return Lerp(light, {grey, grey, grey, light.a}, strength * colour.a);
}

void Mist::OnCreate()
{
    LevelElement::OnCreate();
    RenderSettings& air = RenderSettings::Current();
    clearStart = air.fogStart;
    clearEnd = air.fogEnd;
    clearFog = air.fogColour;
    clearSky = air.skyColour;
    clearWaves = std::exchange(air.waves, waves);
    // The sky, and so the water, is as grey as the air.
    Set(start, end, Lerp(air.fogColour, colour, colour.a), Lerp(air.skyColour, colour, colour.a));
    sun = engine::Find<engine::Light>();
    if (sun != nullptr)
    {
        clearSun = sun->intensity;
        sun->intensity *= sunlight;
    }
}

void Mist::OnDestroy()
{
    LevelElement::OnDestroy();
    Set(clearStart, clearEnd, clearFog, clearSky);
    RenderSettings::Current().waves = clearWaves;
    if (sun != nullptr)
    {
        // Set from the saved value and not divided by the share, which may be zero.
        sun->intensity = clearSun;
    }
}

void Mist::Set(float fogStart, float fogEnd, const engine::Colour& fog, const engine::Colour& sky)
{
    RenderSettings& air = RenderSettings::Current();
    air.fogStart = fogStart;
    air.fogEnd = fogEnd;
    air.fogColour = fog;
    air.skyColour = sky;
}
