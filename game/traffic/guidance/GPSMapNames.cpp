#include "game/traffic/guidance/GPSMapNames.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasText.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/traffic/guidance/GPSMapGetTarget.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficManager.h"

#include <cmath>
#include <map>

using engine::Vector2;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

/// "High Street 2 Forwards guidance" is a lane of High Street.
std::string StreetOf(const std::string& lane)
{
    return lane.substr(0, lane.find_first_of("0123456789") - 1);
}

Vector2 OnMap(const TrafficPointData& point)
{
    return {point.cachedGlobalPosition.x, point.cachedGlobalPosition.z};
}

} // namespace

void GPSMapNames::Describe(engine::TypeBuilder<GPSMapNames>& type)
{
    type.Field("nameMoldin", &GPSMapNames::nameMoldin)
        .Field("textHeight", &GPSMapNames::textHeight);
}

void GPSMapNames::OnFirstFrame()
{
    const engine::Ref<TrafficManager> traffic = TrafficManager::Instance();
    if (traffic == nullptr)
    {
        return;
    }
    // Each name stands once, at the longest piece of its street.
    std::map<std::string, engine::Ref<TrafficLineGroup>> streets;
    for (const engine::Ref<TrafficLineGroup>& lane : traffic->trafficGroups)
    {
        if (lane->pointType == PointType::GPS && lane->PointCount() > 1)
        {
            engine::Ref<TrafficLineGroup>& longest = streets[StreetOf(lane->GUID)];
            if (longest == nullptr || longest->lineDistance < lane->lineDistance)
            {
                longest = lane;
            }
        }
    }
    constexpr float besideStreet = 5.0f; // m
    const float scale = GetComponent<GPSMapGetTarget>()->multipler;
    const float gap = besideStreet * scale + textHeight;
    for (const auto& [name, lane] : streets)
    {
        const int middle = lane->PointCount() / 2;
        const Vector2 from = OnMap(lane->Point(middle - 1));
        const Vector2 to = OnMap(lane->Point(middle));
        const Vector2 way = (from.x <= to.x ? to - from : from - to).Normalised();
        engine::SceneObject& label = engine::Instantiate(*nameMoldin, &Transform());
        label.GetComponent<engine::CanvasText>()->SetText(name);
        label.GetComponent<engine::RectTransform>()->position =
            (from + to) * (0.5f * scale) + Vector2{-way.y, way.x} * gap;
        label.Transform().SetLocalEulerAngles(
            {0.0f, 0.0f, std::atan2(way.y, way.x) * engine::radiansToDegrees});
    }
}

} // namespace VorurazIvoz::Traffic_v2
