/*
 * Works out which stretch of a stored line of points matters, and where the player is along it.
 * WayTo cuts the points off at a goal; WayBetween also drops what lies before the last goal, and
 * flattens the rest. WayLeft, WayAhead and RunsBeside expect such a flat way and flatten the
 * player's place to match, as height would otherwise count as distance.
 */
#include "game/traffic/guidance/MissionRoad.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

#include <algorithm>

namespace VorurazIvoz::Traffic_v2
{

namespace
{

engine::Vector3 OnMap(const engine::Vector3& place)
{
    return {place.x, 0.0f, place.z};
}

} // namespace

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
        // Distances of 20, 12, 9 and 14 m set end to 3, so the first three points are returned. Of
        // equal distances the later point wins; with none within 15 m, end stays 0 and the way is
        // empty.
        if (distance <= nearest)
        {
            nearest = distance;
            end = index + 1;
        }
    }
    return {points.begin(), points.begin() + static_cast<std::ptrdiff_t>(end)};
}

std::vector<engine::Vector3> MissionRoad::WayBetween(const std::optional<engine::Vector3>& lastGoal,
                                                     const engine::Vector3& goal) const
{
    std::vector<engine::Vector3> way = WayTo(goal);
    const std::size_t behind = lastGoal ? WayTo(*lastGoal).size() : 0;
    // The last goal's point stays as the first corner: of 6 points with behind at 3, two go and
    // four remain. A last goal off the road, or not before the next one, leaves the way whole.
    if (behind > 0 && behind < way.size())
    {
        way.erase(way.begin(), way.begin() + static_cast<std::ptrdiff_t>(behind - 1));
    }
    if (!way.empty())
    {
        way.back() = goal; // some of them move
    }
    std::ranges::transform(way, way.begin(), OnMap);
    return way;
}

bool MissionRoad::EndsInReverse(const std::vector<engine::Vector3>& way)
{
    const std::size_t count = way.size();
    // Negative when the last leg turns by more than 90 degrees: 10 m forth and then 6 m back give
    // -60.
    return count > 2 &&
           Dot(way[count - 1] - way[count - 2], way[count - 2] - way[count - 3]) < 0.0f;
}

std::vector<engine::Vector3> MissionRoad::WayLeft(std::vector<engine::Vector3> way,
                                                  const engine::Vector3& player)
{
    if (way.empty())
    {
        return {};
    }
    constexpr float beside = 40.0f; // m
    const TrafficUtils::PlaceOnWay onWay = TrafficUtils::ClosestPlaceOnWay(way, OnMap(player));
    if (Distance(onWay.place, OnMap(player)) > beside)
    {
        return {};
    }
    // nextCorner counts in the way as it came in, so erasing has to come before inserting.
    way.erase(way.begin(), way.begin() + static_cast<std::ptrdiff_t>(onWay.nextCorner));
    way.insert(way.begin(), onWay.place);
    return way;
}

std::optional<engine::Vector3> MissionRoad::WayAhead(std::vector<engine::Vector3> way,
                                                     const engine::Vector3& player,
                                                     bool isReversing, float distance, float slant)
{
    // The last leg turns back and may run close to the one before, so the closest place could fall
    // on the wrong one. In reverse only the last leg is kept; until the turn is near, that leg is
    // left out.
    if (EndsInReverse(way))
    {
        constexpr float isThere = 6.0f; // m
        const auto turn = way.end() - 2;
        if (isReversing)
        {
            way.erase(way.begin(), turn);
        }
        else if (Distance(*turn, OnMap(player)) > isThere)
        {
            way.pop_back();
        }
    }
    way = WayLeft(std::move(way), player);
    if (way.empty())
    {
        return std::nullopt;
    }
    const float gap = Distance(way.front(), OnMap(player));
    // With a distance of 10 m and a slant of 2, a player 8 m beside the way gets a place 16 m
    // ahead, one 3 m beside it 10 m.
    return TrafficUtils::AheadOnWay(way, {way.front()}, std::max(distance, slant * gap));
}

engine::Vector3 MissionRoad::PlaceInGate(const engine::Transform& gate, float width,
                                         const engine::Vector3& player, float distance) const
{
    const engine::Vector3 middle = gate.Position();
    if (points.empty())
    {
        return middle;
    }
    // Has at least one corner, since points.back() lies 0 m from itself; front() below relies on
    // that.
    const std::vector<engine::Vector3> wayOn = WayBetween(middle, points.back());
    // Looking 30 m ahead with the gate 12 m away leaves 18 m to go past it.
    const float beyond = std::max(distance - Distance(middle, player), 0.0f);
    engine::Vector3 behind = TrafficUtils::AheadOnWay(wayOn, {wayOn.front()}, beyond);
    behind.y = middle.y;

    // Where the line from the player to there crosses the gate.
    const engine::Vector3 from = gate.ToLocalPoint(player);
    const engine::Vector3 to = gate.ToLocalPoint(behind);
    // With z from -10 to 5, share is 10 / 15; x from 0 to 6 then crosses at 4, which a width of 8
    // limits to 2. Opposite signs also keep the divisor from being 0. If both lie on one side, the
    // x of the further place is taken.
    const float share = from.z * to.z < 0.0f ? from.z / (from.z - to.z) : 1.0f;
    const float side = engine::Lerp(from.x, to.x, share);
    const float room = width / 4.0f; // on each side; more would lead into what stands beside it
    return gate.ToWorldPoint({std::clamp(side, -room, room), 0.0f, 0.0f});
}

bool MissionRoad::RunsBeside(const std::vector<engine::Vector3>& way,
                             const engine::Transform& player,
                             const std::vector<engine::Vector3>& places)
{
    if (way.size() < 2)
    {
        return false;
    }
    constexpr float onIt = 6.0f;    // m
    constexpr float clearly = 4.0f; // m
    const auto gapTo = [&way](const engine::Vector3& place) {
        return Distance(TrafficUtils::ClosestPlaceOnWay(way, OnMap(place)).place, OnMap(place));
    };
    const std::size_t next =
        TrafficUtils::ClosestPlaceOnWay(way, OnMap(player.Position())).nextCorner;
    // The way's heights are 0, so a slope under the player doesn't count in the product. Without
    // other places the last condition holds.
    return gapTo(player.Position()) < onIt &&
           Dot(way[next] - way[next - 1], player.Forward()) > 0.0f &&
           std::ranges::all_of(places, [&](const auto& place) { return gapTo(place) > clearly; });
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
    // An incomplete triple at the end is dropped: seven numbers give two points.
    for (std::size_t index = 0; index + 2 < numbers.Size(); index += 3)
    {
        points.push_back({numbers[index], numbers[index + 1], numbers[index + 2]});
    }
}

} // namespace VorurazIvoz::Traffic_v2
