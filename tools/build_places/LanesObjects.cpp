/*
 * Writes the finished lanes and junctions as scene objects for the game. Objects is the way in: it
 * makes a crossing for each junction with traffic, then an object for each lane, held by the
 * lane's parent. Lanes and crossings point to each other by path text, so the names from PathOf
 * and CrossingName have to match the tree that Objects builds. The code only reads the lanes,
 * sides and headings, which must be complete by then.
 */
#include "engine/core/Maths.h"
#include "engine/core/Text.h"
#include "tools/build_places/Lanes.h"
#include "tools/build_places/Paving.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace engine;

namespace
{

// Indexed by the value of Lanes::Kind, so both must keep the same order.
constexpr const char* kindNames[] = {"Traffic", "GPS", "Pavement", "PavementConnector"};

/// Lanes have a point at least every so many metres: cars may start at each.
constexpr float pointDistance = 15.0f;

std::size_t Index(int number)
{
    return static_cast<std::size_t>(number);
}

// Counts from one: junction 0 is "Crossing 1". Lanes refer to their crossing by this text as well.
std::string CrossingName(int junction)
{
    return "Crossing " + std::to_string(junction + 1);
}

} // namespace

// Follows the nesting in Objects: place, "Lanes", parent, lane. Another level there needs a change
// here too.
std::string Lanes::PathOf(const std::string& place, const Lane& lane) const
{
    return "/" + place + "/Lanes/" + lane.parent + "/" + lane.name;
}

bool Lanes::HasSpeedSign(const Lane& lane) const
{
    if (lane.kind != Kind::Traffic)
    {
        return false;
    }
    // Where one turns into the street.
    const Junction& junction = network.Junctions()[Index(lane.from)];
    // Compares addresses, not contents. A street that runs through the junction has two arms
    // there, so its count is 2 and drivers going straight on get no new sign.
    const auto goesOn = [&](const Arm& arm) {
        const Street& street = StreetOf(arm);
        return &street == lane.street;
    };
    constexpr float shortest = 30.0f; // m
    return !lane.street->isBridge && lane.line.Length() > shortest &&
           std::count_if(junction.arms.begin(), junction.arms.end(), goesOn) == 1;
}

bool Lanes::HasStopSign(const Lane& lane) const
{
    // hasCrossing is tested before lane.to serves as an index into the junctions.
    return lane.kind == Kind::Traffic && lane.street->hasStops && lane.hasCrossing &&
           !network.Junctions()[Index(lane.to)].hasLights;
}

SceneText Lanes::LaneObject(const std::string& place, const Lane& lane) const
{
    // A point at the start, at each bend, and between where they are far apart.
    const std::vector<Vector3>& bends = lane.line.Points();
    std::vector<Vector3> points = {bends.front()};
    for (std::size_t index = 1; index < bends.size(); ++index)
    {
        const Vector3& from = bends[index - 1];
        // A piece of 40 m gets 3 parts of 13.3 m each. Two equal points give a count of 0, so
        // nothing is added and nothing is divided by zero.
        const int count = static_cast<int>(std::ceil(Distance(from, bends[index]) / pointDistance));
        for (int part = 1; part <= count; ++part)
        {
            points.push_back(engine::Lerp(from, bends[index],
                                          static_cast<float>(part) / static_cast<float>(count)));
        }
    }
    std::vector<JsonObject> pointTexts;
    float length = 0.0f;
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        // The last point has no piece after it and takes the heading of the one before: of 4
        // points, index 3 uses piece 2. This needs at least two points.
        const std::size_t next = std::min(index, points.size() - 2);
        const float heading = Heading(OnMap(points[next + 1] - points[next]));
        const float way = index > 0 ? Distance(points[index - 1], points[index]) : 0.0f;
        length += way;
        pointTexts.emplace_back()
            .Set("position", points[index] - points.front())
            .Set("rotation", Vector3{0.0f, heading, 0.0f})
            .Set("transitionLength", way);
    }
    std::vector<JsonObject> wayTexts;
    for (const Way& way : lane.ways)
    {
        JsonObject& text = wayTexts.emplace_back();
        text.Set("group", PathOf(place, lanes[Index(way.lane)]))
            .Set("direction", way.turn)
            .Set("transitionLength", way.length);
        if (way.bend)
        {
            // Relative to the lane's first point, as the positions above are, because the object
            // itself stands there.
            text.Set("transitionType", "CurveBezier2")
                .Set("curvePoint", *way.bend - points.front());
        }
    }

    JsonObject fields;
    fields.Set("GUID", lane.parent + " " + lane.name)
        .Set("pointType", kindNames[static_cast<int>(lane.kind)])
        .Set("points", pointTexts)
        .Set("nextGroups", wayTexts)
        .Set("lineDistance", length)
        .Set("incomingSide", SideName(lane.toSide))
        .Set("outgoingSide", SideName(lane.fromSide));
    // The street is read only for these kinds; its pointer is null unless a lane was given one.
    if (lane.kind == Kind::Traffic || lane.kind == Kind::Guidance)
    {
        // Each direction has half of the street: 7 m across makes lanes of 3.5 m.
        fields.Set("lineWidth", lane.street->kind.width * 0.5f)
            .Set("maxAllowedSpeed", lane.street->kind.speed)
            .Set("trafficLine", lane.isBack ? "Left" : "Right");
    }
    if (lane.hasCrossing)
    {
        fields.Set("crossing", "/" + place + "/Lanes/" + CrossingName(lane.to));
    }
    SceneText object(lane.name);
    object.At(points.front());
    if (HasSpeedSign(lane))
    {
        // Long vehicles cut the corner, and hide it from the driver.
        constexpr float fromStart = 15.0f; // m
        constexpr float fromEdge = 1.2f;   // m
        object.AddChild(SignBeside(lane, "SpeedSign", fromStart, fromEdge));
        fields.Set("speedLimitSign", "SpeedSign");
    }
    if (HasStopSign(lane))
    {
        constexpr float fromEdge = 0.5f; // m
        object.AddChild(SignBeside(lane, "StopSign", length - stopDistance, fromEdge));
        fields.Set("stopSign", true);
    }
    return object.AddComponent("VorurazIvoz.Traffic_v2.TrafficLineGroup", fields);
}

SceneText Lanes::SignBeside(const Lane& lane, const std::string& name, float way,
                            float fromEdge) const
{
    // A quarter of the street's width leads from the middle of a lane to the street's edge, and
    // fromEdge goes beyond it: with 8 m and 0.5 m the sign stands 2.5 m to the right of the lane's
    // line. The start is taken off because the sign is a child of the lane's object.
    const StreetKind& kind = lane.street->kind;
    Vector3 foot = lane.line.Beside(kind.width * 0.25f + fromEdge).At(way) - lane.line.Start();
    foot.y += kind.pavement > 0.0f ? kerbHeight : 0.0f;
    return SceneText(name, "Props/" + name).At(foot, Heading(lane.line.DirectionAt(way)));
}

SceneText Lanes::CrossingObject(const std::string& place, int number) const
{
    const Junction& junction = network.Junctions()[Index(number)];
    std::array<std::vector<std::string>, 4> incoming;
    std::array<std::vector<std::string>, 4> outgoing;
    for (const Lane& lane : lanes)
    {
        if (lane.kind == Kind::Traffic && lane.to == number)
        {
            incoming[Index(lane.toSide)].push_back(PathOf(place, lane));
        }
        // Not an alternative to the test above: a lane that leaves and reaches the same junction
        // belongs in both lists.
        if (lane.kind == Kind::Traffic && lane.from == number)
        {
            outgoing[Index(lane.fromSide)].push_back(PathOf(place, lane));
        }
    }
    const bool hasZebras =
        std::any_of(junction.arms.begin(), junction.arms.end(),
                    [&](const Arm& arm) { return HasZebra(network, junction, arm); });
    // The longest trim decides, so that the square takes in the arm that begins farthest out.
    float reach = 0.0f;
    for (const Arm& arm : junction.arms)
    {
        reach = std::max(reach, arm.trim);
    }

    SceneText object(CrossingName(number));
    JsonObject fields;
    fields.Set("allwaysGreen", !junction.hasLights)
        .Set("pavementConnectionType", hasZebras ? "FourSide" : "None")
        .Set("connectionRange", Vector2{2 * reach, 2 * reach});
    for (const int side : {Bottom, Right, Top, Left})
    {
        const std::string field = ToLower(SideName(side)) + "Side";
        fields.Set(field + "Incomming", incoming[Index(side)])
            .Set(field + "Outgoing", outgoing[Index(side)]);
    }
    // Brings a negative heading into the range from 0 to 360: -90 becomes 270.
    const float heading = std::fmod(headings[Index(number)] + 360.0f, 360.0f);
    for (std::size_t index = 0; index < junction.arms.size(); ++index)
    {
        const Arm& arm = junction.arms[index];
        if (!junction.hasLights || StreetOf(arm).isQuiet)
        {
            continue;
        }
        // Beside the line where cars stop, on their right; they come from the arm's far end.
        const Line line = network.LineFrom(arm);
        // The line leads away from the junction, so the right of arriving cars is its left, hence
        // the negative distance: 4.5 m for a street 8 m wide. The piece is cut a little longer
        // than needed, so that the place asked for lies inside it.
        const Vector3 pole = line.Between(0.0f, stopDistance + 1.0f)
                                 .Beside(-StreetOf(arm).kind.width * 0.5f - 0.5f)
                                 .At(stopDistance - 1.0f);
        const int side = sides[Index(number)][index];
        const std::string name = SideName(side) + " lights";
        // In the crossing's own axes.
        const Vector2 away = OnMap(pole - junction.place);
        const float angle = heading * pi / 180.0f;
        // Undoes the crossing's own turn, which the game applies to its children. With a heading
        // of 90, a pole 5 m along x on the map gets local x 0 and z 5, straight ahead of the
        // crossing.
        const Vector3 local{away.x * std::cos(angle) - away.y * std::sin(angle),
                            pole.y - junction.place.y + kerbHeight,
                            away.x * std::sin(angle) + away.y * std::cos(angle)};
        object.AddChild(
            SceneText(name, "Props/TrafficLight")
                .At(local, std::fmod(Heading(-arm.direction) - heading + 360.0f, 360.0f)));
        fields.Set(ToLower(SideName(side)) + "Lights", name);
    }
    // The crossing makes its box smaller: in the end it holds the space between the streets.
    constexpr float shrink = 0.65f;
    // A reach of 13 m gives a box of 40 m, which shrinks to the 26 m that are wanted.
    const float size = 2 * reach / shrink;
    JsonObject box;
    box.Set("isTrigger", true)
        .Set("centre", Vector3{0.0f, 2.0f, 0.0f})
        .Set("size", Vector3{size, 6.0f, size});
    return object.OnLayer("Crossroad")
        .At(junction.place, heading)
        .AddComponent("BoxCollider", box)
        .AddComponent("VorurazIvoz.Traffic_v2.TrafficCrossing", fields)
        .AddComponent("TrafficCrossingStateRecorder");
}

SceneText Lanes::Objects(const std::string& place) const
{
    SceneText root("Lanes");
    // Skipped junctions keep their number, so the names can have gaps, but the paths in the lanes
    // stay right.
    for (std::size_t index = 0; index < network.Junctions().size(); ++index)
    {
        if (HasTraffic(network.Junctions()[index]))
        {
            root.AddChild(CrossingObject(place, static_cast<int>(index)));
        }
    }
    // Lanes with the same parent are neighbours.
    std::map<std::string, SceneText> parents;
    for (const Lane& lane : lanes)
    {
        // Makes the parent when its first lane comes and finds it again for the later ones. The
        // map sorts by name, so the order of parents in the scene doesn't depend on that of the
        // lanes.
        parents.try_emplace(lane.parent, lane.parent)
            .first->second.AddChild(LaneObject(place, lane));
    }
    for (const auto& [name, parent] : parents)
    {
        root.AddChild(parent);
    }
    return root;
}
