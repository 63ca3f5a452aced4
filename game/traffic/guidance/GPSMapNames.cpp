/*
 * Writes street names on the map once, in the first frame. The guidance lanes are grouped into
 * streets by name, and the streets are sorted by length. Write then makes a label for each and
 * asks FindPlace for a spot, which tests candidates against the places in taken. Since each name
 * only avoids those written before it, the order of the streets decides who gets the better spot.
 */
#include "game/traffic/guidance/GPSMapNames.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasText.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/traffic/guidance/GPSMapGetTarget.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficManager.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>

using engine::Vector2;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

/// "High Street 2 Forwards guidance" is a lane of High Street.
std::string StreetOf(const std::string& lane)
{
    // The digit in "High Street 2 Forwards guidance" is at 12, so 11 characters are kept and the
    // space before it goes too. A name without a digit stays whole.
    return lane.substr(0, lane.find_first_of("0123456789") - 1);
}

Vector2 OnMap(const TrafficPointData& point)
{
    return {point.cachedGlobalPosition.x, point.cachedGlobalPosition.z};
}

} // namespace

void GPSMapNames::Describe(engine::TypeBuilder<GPSMapNames>& type)
{
    type.Field("nameMoldin", &GPSMapNames::nameMoldin).Field("margin", &GPSMapNames::margin);
}

void GPSMapNames::OnFirstFrame()
{
    const engine::Ref<TrafficManager> traffic = TrafficManager::Instance();
    if (traffic == nullptr)
    {
        return;
    }
    // Each name stands once, at the longest piece of its street where there is room.
    std::map<std::string, Lanes> streets;
    for (const engine::Ref<TrafficLineGroup>& lane : traffic->trafficGroups)
    {
        // A lane needs two points to have a piece on which a name can stand.
        if (lane->pointType == PointType::GPS && lane->PointCount() > 1)
        {
            streets[StreetOf(lane->GUID)].push_back(lane);
        }
    }
    // Short ones first: on a long street there is more room for its name.
    std::vector<std::pair<float, std::string>> lengths;
    for (auto& [name, lanes] : streets)
    {
        // Longest lane first, because FindPlace goes through them in this order.
        std::ranges::stable_sort(lanes, std::greater(),
                                 [](const auto& lane) { return lane->lineDistance; });
        float length = 0.0f;
        for (const engine::Ref<TrafficLineGroup>& lane : lanes)
        {
            length += lane->lineDistance;
        }
        lengths.emplace_back(length, name);
    }
    // Pairs compare by length and then by name, so streets of equal length keep a fixed order.
    std::ranges::sort(lengths);
    for (const auto& [length, name] : lengths)
    {
        Write(name, streets[name]);
    }
}

// Takes 11 spots along the middle line of this name, from end to end, and tests whether one falls
// into a box around the other.
bool GPSMapNames::Place::Touches(const Place& other) const
{
    constexpr float height = 22.0f; // of both, map units
    constexpr int letters = 10;     // as many places of this name are looked at
    for (int letter = 0; letter <= letters; ++letter)
    {
        const float share = static_cast<float>(letter) / letters - 0.5f;
        // Shares run from -0.5 to 0.5, so a name 100 wide is looked at every 10 units.
        const Vector2 apart = middle + way * (width * share) - other.middle;
        const float along = Dot(apart, other.way);
        const float across = Dot(apart, {-other.way.y, other.way.x});
        // Half the height of each name adds up to one whole height: parallel names 20 apart touch,
        // those 22 apart do not.
        if (std::abs(along) < other.width / 2.0f && std::abs(across) < height)
        {
            return true;
        }
    }
    return false;
}

bool GPSMapNames::IsFree(const Place& place) const
{
    return std::ranges::none_of(taken, [&place](const Place& other) {
        // Touches samples one name and boxes the other, so the answer can differ when they are
        // swapped; both ways are asked.
        return place.Touches(other) || other.Touches(place);
    });
}

GPSMapNames::Place GPSMapNames::FindPlace(const Lanes& street, float width) const
{
    constexpr int partsOfPiece = 4; // a name may stand in each
    // The same factor with which Choose reads clicks, so names and chosen places agree. A
    // GPSMapGetTarget has to be among the parents.
    const float scale = GetComponentInParent<GPSMapGetTarget>()->multipler;
    std::optional<Place> first;
    for (const engine::Ref<TrafficLineGroup>& lane : street)
    {
        const int parts = (lane->PointCount() - 1) * partsOfPiece;
        for (int tried = 0; tried < parts; ++tried)
        {
            // Goes outwards from the middle, by turns before and after it. A lane of three points
            // has 8 parts, tried as 4, 3, 5, 2, 6, 1, 7, 0, so each comes up once.
            const int aside = (tried + 1) / 2 * (tried % 2 == 0 ? 1 : -1);
            const int part = (parts / 2 + aside + parts) % parts;
            const Vector2 from = OnMap(lane->Point(part / partsOfPiece)) * scale;
            const Vector2 to = OnMap(lane->Point(part / partsOfPiece + 1)) * scale;
            // Part 5 is the second quarter of the piece from point 1 to point 2, and its middle is
            // at 1.5 / 4 = 0.375 of the way.
            const float share = (static_cast<float>(part % partsOfPiece) + 0.5f) / partsOfPiece;
            const Vector2 way = (to - from).Normalised();
            // Half a lane's width to the left of the direction in which the points run.
            const Vector2 toMiddle = Vector2{-way.y, way.x} * (lane->lineWidth * 0.5f * scale);
            // A way that leads to the left is turned round so that the name is not upside down.
            // The shift to the side still uses the unturned way.
            const Place place{from + (to - from) * share + toMiddle,
                              way * (way.x < 0.0f ? -1.0f : 1.0f), width};
            if (IsFree(place))
            {
                return place;
            }
            // Keeps the very first candidate, the middle of the longest lane. The name goes there,
            // over others, if nothing is free.
            first = first.value_or(place);
        }
    }
    return first.value_or(Place());
}

void GPSMapNames::Write(const std::string& name, const Lanes& street)
{
    engine::SceneObject& label = engine::Instantiate(*nameMoldin, &Transform());
    const auto text = label.GetComponentInChildren<engine::CanvasText>();
    text->SetText(name);
    // The text must be set before its size is asked for. The search runs before the new place
    // joins taken, so a name does not block itself.
    const Place& place = taken.emplace_back(FindPlace(street, text->NaturalSize().x + margin));

    engine::RectTransform& rect = *label.GetComponent<engine::RectTransform>();
    rect.position = place.middle;
    rect.size.x = place.width;
    label.Transform().SetLocalEulerAngles(
        {0.0f, 0.0f, std::atan2(place.way.y, place.way.x) * engine::radiansToDegrees});
}

} // namespace VorurazIvoz::Traffic_v2
