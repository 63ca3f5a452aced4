#include "game/mission/weather/Mist.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/RenderSettings.h"

using engine::RenderSettings;

void Mist::Describe(engine::TypeBuilder<Mist>& type)
{
    type.Base<LevelElement>().Field("start", &Mist::start).Field("end", &Mist::end);
}

void Mist::OnCreate()
{
    LevelElement::OnCreate();
    RenderSettings& air = RenderSettings::Current();
    clearStart = air.fogStart;
    clearEnd = air.fogEnd;
    air.fogStart = start;
    air.fogEnd = end;
}

void Mist::OnDestroy()
{
    LevelElement::OnDestroy();
    RenderSettings& air = RenderSettings::Current();
    air.fogStart = clearStart;
    air.fogEnd = clearEnd;
}
