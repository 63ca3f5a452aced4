#include "game/traffic/guidance/MissionRoad.h"

#include "engine/core/TypeBuilder.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

#include <algorithm>

namespace VorurazIvoz::Traffic_v2
{

void MissionRoad::Describe(engine::TypeBuilder<MissionRoad>& type)
{
    type.Base<LevelElement>().Field("points", &MissionRoad::points);
}

std::vector<engine::Vector3> MissionRoad::WayTo(const engine::Vector3& place) const
{
    float nearest = 15.0f; // m
    std::size_t end = 0;
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        const engine::Vector3 gap = points[index] - place;
        const float distance = engine::Vector2{gap.x, gap.z}.Length();
        if (distance <= nearest)
        {
            nearest = distance;
            end = index + 1;
        }
    }
    return {points.begin(), points.begin() + static_cast<std::ptrdiff_t>(end)};
}

std::optional<engine::Vector3> MissionRoad::WayAhead(const engine::Vector3& player,
                                                     const engine::Vector3& lastGoal,
                                                     const engine::Vector3& goal,
                                                     float distance) const
{
    std::vector<engine::Vector3> way = WayTo(goal);
    const std::size_t behind = WayTo(lastGoal).size();
    if (behind > 0 && behind < way.size())
    {
        way.erase(way.begin(), way.begin() + static_cast<std::ptrdiff_t>(behind - 1));
    }
    if (way.empty())
    {
        return std::nullopt;
    }
    constexpr float beside = 15.0f; // m
    const TrafficUtils::PlaceOnWay place = TrafficUtils::ClosestPlaceOnWay(way, player);
    if (Distance(place.place, player) > beside)
    {
        return std::nullopt;
    }
    way.back() = goal; // some of them move
    return TrafficUtils::AheadOnWay(way, place, distance);
}

void MissionRoad::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    std::vector<float> numbers;
    for (const engine::Vector3& point : points)
    {
        numbers.insert(numbers.end(), {point.x, point.y, point.z});
    }
    elementParameters->Set("points", engine::Array<float>(std::move(numbers)));
}

void MissionRoad::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    engine::Array<float> numbers;
    ReadParameter("points", numbers);
    points.clear();
    for (std::size_t index = 0; index + 2 < numbers.Size(); index += 3)
    {
        points.push_back({numbers[index], numbers[index + 1], numbers[index + 2]});
    }
}

} // namespace VorurazIvoz::Traffic_v2
