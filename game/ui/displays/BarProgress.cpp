/*
 * Draws progress as a bar scaled along one axis, and tints it by the zone the progress has
 * reached. OnCreate keeps the sprite's first colour as the one before the first zone, then places
 * the zone marks and empties the bar. Each SetProgress moves scale and colour only part of the
 * way, so it has to be called frame after frame for the bar to arrive.
 */
#include "game/ui/displays/BarProgress.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/common/Util.h"

#include <algorithm>

using engine::Vector3;

void BarProgress::ColorZone::Describe(engine::TypeBuilder<ColorZone>& type)
{
    type.Field("changeValue", &ColorZone::changeValue)
        .Field("zoneIndicator", &ColorZone::zoneIndicator)
        .Field("color", &ColorZone::color);
}

void BarProgress::Describe(engine::TypeBuilder<BarProgress>& type)
{
    type.Field("bar", &BarProgress::bar)
        .Field("alignment", &BarProgress::alignment)
        .Field("barSprite", &BarProgress::barSprite)
        .Field("colorZones", &BarProgress::colorZones);
}

void BarProgress::OnCreate()
{
    if (barSprite != nullptr)
    {
        defaultColor = barSprite->Colour();
        currentColor = defaultColor;
    }
    InitColorZones();
}

void BarProgress::ScaleBar(float value)
{
    Vector3 scale = bar->LocalScale();
    SetAlong(scale, alignment, value);
    bar->SetLocalScale(scale);
}

// Measures the bar at full scale, places the marks, and leaves the bar at 0. A later call
// therefore empties the bar on screen until SetProgress lets it grow again; progress itself is
// kept.
void BarProgress::InitColorZones()
{
    ScaleBar(1.0f);
    const Vector3 size =
        bar->Rotation() * VorurazIvoz::Util::CalculateObjectBounds(bar->Object()).size;
    for (const ColorZone& colorZone : colorZones)
    {
        // Zones at the very ends get no mark, but they still count in ZoneOf.
        if (colorZone.changeValue == 0.0f || colorZone.changeValue == 1.0f ||
            colorZone.zoneIndicator == nullptr)
        {
            continue;
        }
        engine::Transform& mark = colorZone.zoneIndicator->Transform();
        mark.SetParent(bar->Parent().Get());
        Vector3 position = mark.LocalPosition();
        // Only the coordinate along the bar changes. With the bar at -2, a size of 4 and a
        // changeValue of 0.25, the mark goes to -2 + 4 * 0.25 = -1.
        SetAlong(position, alignment,
                 Along(bar->LocalPosition(), alignment) +
                     Along(size, alignment) * colorZone.changeValue);
        mark.SetLocalPosition(position);
    }
    ScaleBar(0.0f);
}

// Counts the zones whose start lies below the value; as they ascend, the count is also the number
// of the current zone, from 1. With starts at 0.3 and 0.6, 0.5 gives 1 and exactly 0.3 still gives
// 0.
int BarProgress::ZoneOf(float value) const
{
    return static_cast<int>(
        std::count_if(colorZones.begin(), colorZones.end(),
                      [value](const ColorZone& known) { return value > known.changeValue; }));
}

void BarProgress::SetProgress(float value)
{
    constexpr float speed = 5.0f;
    // The part of the remaining way covered by this call: 0.1 for a frame of 0.02 s. The clamp
    // keeps a frame longer than 0.2 s from overshooting.
    const float share = engine::Clamp01(speed * engine::Time::Delta());
    progress = engine::Clamp01(value);
    ScaleBar(engine::Lerp(Along(bar->LocalScale(), alignment), progress, share));
    if (barSprite == nullptr || colorZones.empty())
    {
        return;
    }
    // The zone follows the progress asked for, not the scale shown, so ZoneChanged may come before
    // the bar gets there.
    const int newZone = ZoneOf(progress);
    if (newZone != zone)
    {
        zone = newZone;
        // Zone numbers start at 1 and the vector at 0, hence the step back by one.
        currentColor =
            zone == 0 ? defaultColor : colorZones[static_cast<std::size_t>(zone - 1)].color;
        ZoneChanged(zone);
    }
    barSprite->SetColour(Lerp(barSprite->Colour(), currentColor, share));
}
