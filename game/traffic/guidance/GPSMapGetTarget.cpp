/*
 * Turns a place on the map into a target for the guidance. Clicks and GPSMapCursor both end in
 * Choose, which scales the place to level coordinates, looks for a traffic point and passes both
 * on.
 */
#include "game/traffic/guidance/GPSMapGetTarget.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/RectTransform.h"
#include "engine/scene/SceneObject.h"
#include "game/traffic/guidance/TrafficGPS.h"

namespace VorurazIvoz::Traffic_v2
{

void GPSMapGetTarget::Describe(engine::TypeBuilder<GPSMapGetTarget>& type)
{
    type.Implements<engine::PointerHandler>().Field("multipler", &GPSMapGetTarget::multipler);
}

void GPSMapGetTarget::OnPointerClick(const engine::CanvasEvent& event)
{
    engine::Vector2 place;
    if (GetComponent<engine::RectTransform>()->ScreenPointToLocal(event.position, place))
    {
        Choose(place);
    }
}

void GPSMapGetTarget::Choose(const engine::Vector2& place)
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance == nullptr)
    {
        return;
    }
    // The map's y is the level's z. With multipler at 0.5, the place (50, -20) becomes x 100 and z
    // -40; multipler must not be 0.
    const engine::Vector3 position{place.x / multipler, 0.0f, place.y / multipler};
    auto point = guidance->FindClosestTrafficPoints(position, false);
    if (point == nullptr)
    {
        // On a crossing no lane lies beside the place.
        point = guidance->FindClosestTrafficPoint(position, guidance->closestPointSearchDistance);
    }
    // The position goes along with the point, which may still be null if the second search found
    // nothing either.
    guidance->SetTargetPoint(point, position);
}

} // namespace VorurazIvoz::Traffic_v2
