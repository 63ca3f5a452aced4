#include "tools/build_places/Lanes.h"

#include "engine/core/Maths.h"
#include "engine/core/Text.h"
#include "tools/build_places/Paving.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

using namespace engine;

namespace
{

constexpr const char* sideNames[] = {"Bottom", "Right", "Top", "Left"};
constexpr const char* sideFields[] = {"bottom", "right", "top", "left"};
constexpr const char* kindNames[] = {"Traffic", "GPS", "Pavement", "PavementConnector"};
constexpr const char* space = "VorurazIvoz.Traffic_v2.";

/// Lanes have a point at least every so many metres: cars may start at each.
constexpr float pointDistance = 15.0f;

std::size_t Index(int number)
{
    return static_cast<std::size_t>(number);
}

std::string CrossingName(int junction)
{
    return "Crossing " + std::to_string(junction + 1);
}

std::string ZebrasName(int junction)
{
    return "Zebras " + std::to_string(junction + 1);
}

std::string PlaceText(const Vector3& place)
{
    return std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.z));
}

/// How far to the right a turn goes, -180..180 degrees.
float TurnBetween(const Vector2& from, const Vector2& to)
{
    const float turn = Heading(to) - Heading(from);
    return turn > 180.0f ? turn - 360.0f : turn <= -180.0f ? turn + 360.0f : turn;
}

} // namespace

Lanes::Lanes(const StreetNetwork& newNetwork) : network(newNetwork)
{
    FindSides();
    AddStreetLanes(Kind::Traffic);
    AddStreetLanes(Kind::Guidance);
    JoinStreets(Kind::Traffic);
    JoinStreets(Kind::Guidance);
    AddPavements();
    JoinPavements();
    CheckThatAllGoOn();
    CheckThatTrafficGetsEverywhere();
    CheckThatLightsServePeople();
}

const Street& Lanes::StreetOf(const Arm& arm) const
{
    return network.StreetOf(network.SectionOf(arm));
}

bool Lanes::HasTraffic(const Junction& junction) const
{
    return junction.IsCrossing() &&
           std::any_of(junction.arms.begin(), junction.arms.end(),
                       [this](const Arm& arm) { return !StreetOf(arm).isQuiet; });
}

void Lanes::FindSides()
{
    for (const Junction& junction : network.Junctions())
    {
        std::vector<int>& own = sides.emplace_back();
        // The crossing's top side looks north, or nearly so, along one of its streets.
        const float first = Heading(junction.arms.front().direction);
        const float heading = first - 90.0f * std::round(first / 90.0f);
        headings.push_back(heading);
        std::set<int> taken;
        for (const Arm& arm : junction.arms)
        {
            const int quarter =
                static_cast<int>(std::lround((Heading(arm.direction) - heading + 360.0f) / 90.0f)) %
                4;
            constexpr int sideOfQuarter[] = {Top, Right, Bottom, Left};
            own.push_back(sideOfQuarter[quarter]);
            if (junction.IsCrossing() && !taken.insert(own.back()).second)
            {
                throw StreetOf(arm).statement.Error(
                    "at " + PlaceText(junction.place) +
                    " two streets leave by one side; a crossing has four sides");
            }
        }
    }
}

int Lanes::SideOf(int junction, int section, bool isEnd) const
{
    const std::vector<Arm>& arms = network.Junctions()[Index(junction)].arms;
    const auto arm = std::find_if(arms.begin(), arms.end(), [&](const Arm& candidate) {
        return candidate.section == section && candidate.isEnd == isEnd;
    });
    return sides[Index(junction)][static_cast<std::size_t>(arm - arms.begin())];
}

void Lanes::AddStreetLanes(Kind kind)
{
    for (std::size_t index = 0; index < network.Sections().size(); ++index)
    {
        const Section& section = network.Sections()[index];
        const Street& street = network.StreetOf(section);
        if (kind == Kind::Traffic && street.isQuiet)
        {
            continue;
        }
        for (const bool isBack : {false, true})
        {
            Lane lane;
            lane.kind = kind;
            lane.parent = street.name + " " + std::to_string(section.number);
            lane.name = std::string(isBack ? "Back" : "Forwards") +
                        (kind == Kind::Guidance ? " guidance" : "");
            lane.street = &street;
            lane.isBack = isBack;
            lane.line =
                (isBack ? section.line.Reversed() : section.line).Beside(street.kind.width * 0.25f);
            const int number = static_cast<int>(index);
            lane.from = section.junctions[isBack ? 1 : 0];
            lane.to = section.junctions[isBack ? 0 : 1];
            lane.fromSide = SideOf(lane.from, number, isBack);
            lane.toSide = SideOf(lane.to, number, !isBack);
            lane.hasCrossing =
                kind == Kind::Traffic && HasTraffic(network.Junctions()[Index(lane.to)]);
            lanes.push_back(std::move(lane));
        }
    }
}

void Lanes::JoinStreets(Kind kind)
{
    for (Lane& from : lanes)
    {
        if (from.kind != kind)
        {
            continue;
        }
        // Who is guided may turn where a street ends; traffic has no room for it.
        const Junction& junction = network.Junctions()[Index(from.to)];
        const bool mayTurn = kind == Kind::Guidance && junction.arms.size() == 1;
        for (std::size_t index = 0; index < lanes.size(); ++index)
        {
            const Lane& to = lanes[index];
            const bool isWayBack = to.parent == from.parent && to.isBack != from.isBack;
            if (to.kind != kind || to.from != from.to || (isWayBack && !mayTurn))
            {
                continue;
            }
            const Vector2 arriving = from.line.DirectionAt(from.line.Length());
            const Vector2 leaving = to.line.DirectionAt(0.0f);
            const float turn = TurnBetween(arriving, leaving);
            const Vector3 gap = to.line.Start() - from.line.End();
            Way way;
            way.lane = static_cast<int>(index);
            way.length = gap.Length();
            way.turn = std::abs(turn) < 45.0f ? "Straight" : turn > 0.0f ? "Right" : "Left";
            const float across = arriving.x * leaving.y - arriving.y * leaving.x;
            if (std::abs(across) > 0.1f)
            {
                const Vector2 flat = OnMap(gap);
                const float along = (flat.x * leaving.y - flat.y * leaving.x) / across;
                way.bend = from.line.End() + Level(arriving) * std::max(along, 0.0f);
                way.bend->y = (from.line.End().y + to.line.Start().y) * 0.5f;
                way.length = (Distance(from.line.End(), *way.bend) +
                              Distance(*way.bend, to.line.Start()) + way.length) *
                             0.5f;
            }
            from.ways.push_back(std::move(way));
        }
    }
}

void Lanes::AddPavements()
{
    corners.resize(network.Junctions().size());
    for (std::size_t index = 0; index < corners.size(); ++index)
    {
        corners[index].resize(network.Junctions()[index].arms.size());
    }
    const auto armOf = [this](int junction, std::size_t section, bool isEnd) {
        const std::vector<Arm>& arms = network.Junctions()[Index(junction)].arms;
        const auto arm = std::find_if(arms.begin(), arms.end(), [&](const Arm& candidate) {
            return candidate.section == static_cast<int>(section) && candidate.isEnd == isEnd;
        });
        return static_cast<std::size_t>(arm - arms.begin());
    };
    for (std::size_t index = 0; index < network.Sections().size(); ++index)
    {
        const Section& section = network.Sections()[index];
        const Street& street = network.StreetOf(section);
        if (street.kind.pavement <= 0.0f)
        {
            continue;
        }
        for (const bool isBack : {false, true})
        {
            // Walking along the right side, from corner to corner.
            const int start = section.junctions[isBack ? 1 : 0];
            const int end = section.junctions[isBack ? 0 : 1];
            Corner& first = corners[Index(start)][armOf(start, index, isBack)];
            const std::size_t armCount = corners[Index(end)].size();
            Corner& last =
                corners[Index(end)][(armOf(end, index, !isBack) + armCount - 1) % armCount];

            const Line line = (isBack ? section.line.Reversed() : section.line)
                                  .Beside(street.kind.width * 0.5f + street.kind.pavement * 0.6f);
            for (const bool isReturn : {false, true})
            {
                Lane lane;
                lane.kind = Kind::Pavement;
                lane.parent = street.name + " " + std::to_string(section.number);
                lane.name = std::string(isBack ? "Left" : "Right") + " pavement" +
                            (isReturn ? " back" : "");
                lane.street = &street;
                lane.line = isReturn ? line.Reversed() : line;
                for (Vector3& point : lane.line.Points())
                {
                    point.y += kerbHeight;
                }
                lane.from = isReturn ? end : start;
                lane.to = isReturn ? start : end;
                const int number = static_cast<int>(lanes.size());
                (isReturn ? last : first).leaving.push_back(number);
                (isReturn ? first : last).arriving.push_back(number);
                lanes.push_back(std::move(lane));
            }
        }
    }
}

void Lanes::Connect(int from, int to)
{
    Way way;
    way.lane = to;
    way.turn = "None";
    way.length = Distance(lanes[Index(from)].line.End(), lanes[Index(to)].line.Start());
    lanes[Index(from)].ways.push_back(std::move(way));
}

void Lanes::JoinPavements()
{
    // Around each corner, and back where the pavement ends.
    for (const std::vector<Corner>& around : corners)
    {
        for (const Corner& corner : around)
        {
            for (const int from : corner.arriving)
            {
                const auto isWayBack = [&](int to) {
                    const Lane& a = lanes[Index(from)];
                    const Lane& b = lanes[Index(to)];
                    return a.parent == b.parent && a.line.End() == b.line.Start();
                };
                for (const int to : corner.leaving)
                {
                    if (!isWayBack(to) || corner.leaving.size() == 1)
                    {
                        Connect(from, to);
                    }
                }
            }
        }
    }
    for (std::size_t junction = 0; junction < corners.size(); ++junction)
    {
        AddZebras(static_cast<int>(junction));
    }
    // A pedestrian never takes the last of several ways: the first one stands there again.
    for (Lane& lane : lanes)
    {
        if (lane.kind >= Kind::Pavement && lane.ways.size() > 1)
        {
            lane.ways.push_back(Way(lane.ways.front()));
        }
    }
}

void Lanes::AddZebras(int number)
{
    const Junction& junction = network.Junctions()[Index(number)];
    std::vector<Corner>& around = corners[Index(number)];
    for (std::size_t index = 0; index < junction.arms.size(); ++index)
    {
        const Arm& arm = junction.arms[index];
        if (!HasZebra(network, junction, arm))
        {
            continue;
        }
        const Street& street = StreetOf(arm);
        const Line line = network.LineFrom(arm).Between(0.0f, 2 * zebraDistance);
        const float beside = street.kind.width * 0.5f + 0.7f;
        const auto at = [&](float distance) {
            Vector3 place = line.Beside(distance).At(zebraDistance);
            place.y += kerbHeight;
            return place;
        };
        // Over the street from the arm's right side, and from its left one.
        const std::size_t rightCorner = index;
        const std::size_t leftCorner = (index + around.size() - 1) % around.size();
        for (const bool isFromRight : {true, false})
        {
            const float side = isFromRight ? beside : -beside;
            const std::string name = std::string(sideNames[sides[Index(number)][index]]) +
                                     (isFromRight ? " from right" : " from left");
            const auto add = [&](const std::string& suffix, const Vector3& from,
                                 const Vector3& to) {
                Lane lane;
                lane.kind = Kind::Connector;
                lane.parent = ZebrasName(number);
                lane.name = name + suffix;
                lane.street = &street;
                lane.line = Line({from, to});
                lane.from = lane.to = number;
                // People go while the cars of this street wait: with the light of the next side.
                lane.toSide = (sides[Index(number)][index] + 1) % 4;
                lane.hasCrossing = HasTraffic(junction);
                lanes.push_back(std::move(lane));
                return static_cast<int>(lanes.size()) - 1;
            };
            const int kerb = add(" kerb", at(side * 1.15f), at(side));
            const int zebra = add("", at(side * 0.95f), at(-side));
            Connect(kerb, zebra);
            for (const int from : around[isFromRight ? rightCorner : leftCorner].arriving)
            {
                Connect(from, kerb);
            }
            for (const int to : around[isFromRight ? leftCorner : rightCorner].leaving)
            {
                Connect(zebra, to);
            }
        }
    }
}

void Lanes::CheckThatAllGoOn() const
{
    for (const Lane& lane : lanes)
    {
        if (lane.ways.empty())
        {
            const std::string place = PlaceText(lane.line.End());
            throw lane.street->statement.Error(
                lane.kind == Kind::Traffic
                    ? "the traffic on " + lane.street->name + " can't go on at " + place +
                          ": let it meet another street there, or call it quiet"
                    : "the way along " + lane.street->name + " ends at " + place);
        }
    }
}

void Lanes::CheckThatTrafficGetsEverywhere() const
{
    // Every section has lanes both ways: where one gets, one gets back from.
    const auto isTraffic = [](const Lane& lane) { return lane.kind == Kind::Traffic; };
    const auto first = std::find_if(lanes.begin(), lanes.end(), isTraffic);
    std::set<std::string> reachedSections;
    std::vector<bool> isReached(lanes.size());
    std::vector<int> open;
    for (std::size_t index = 0; index < lanes.size(); ++index)
    {
        if (isTraffic(lanes[index]) && lanes[index].parent == first->parent)
        {
            open.push_back(static_cast<int>(index));
        }
    }
    while (!open.empty())
    {
        const std::size_t lane = Index(open.back());
        open.pop_back();
        if (!isReached[lane])
        {
            isReached[lane] = true;
            reachedSections.insert(lanes[lane].parent);
            for (const Way& way : lanes[lane].ways)
            {
                open.push_back(way.lane);
            }
        }
    }
    for (const Lane& lane : lanes)
    {
        if (isTraffic(lane) && !reachedSections.contains(lane.parent))
        {
            throw lane.street->statement.Error("no traffic gets from " + first->street->name +
                                               " to " + lane.street->name);
        }
    }
}

void Lanes::CheckThatLightsServePeople() const
{
    for (const Junction& junction : network.Junctions())
    {
        for (const Arm& arm : junction.arms)
        {
            if (junction.hasLights && StreetOf(arm).kind.pavement <= 0.0f)
            {
                throw StreetOf(arm).statement.Error(
                    "the lights at " + PlaceText(junction.place) +
                    " can't be reached on foot: " + StreetOf(arm).name + " has no pavement");
            }
        }
    }
}

std::string Lanes::PathOf(const std::string& place, const Lane& lane) const
{
    return "/" + place + "/Lanes/" + lane.parent + "/" + lane.name;
}

bool Lanes::HasSpeedSign(const Lane& lane) const
{
    // Where one turns into the street.
    const Junction& junction = network.Junctions()[Index(lane.from)];
    const auto goesOn = [&](const Arm& arm) {
        const Street& street = StreetOf(arm);
        return &street == lane.street;
    };
    constexpr float shortest = 30.0f; // m
    return lane.kind == Kind::Traffic && !lane.street->isBridge && lane.line.Length() > shortest &&
           std::count_if(junction.arms.begin(), junction.arms.end(), goesOn) == 1;
}

bool Lanes::HasStopSign(const Lane& lane) const
{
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
        const int count = static_cast<int>(std::ceil(Distance(from, bends[index]) / pointDistance));
        for (int part = 1; part <= count; ++part)
        {
            points.push_back(engine::Lerp(from, bends[index],
                                          static_cast<float>(part) / static_cast<float>(count)));
        }
    }
    std::vector<std::string> pointTexts;
    float length = 0.0f;
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        const std::size_t next = std::min(index, points.size() - 2);
        const float heading = Heading(OnMap(points[next + 1] - points[next]));
        const float way = index > 0 ? Distance(points[index - 1], points[index]) : 0.0f;
        length += way;
        pointTexts.push_back("{\"position\": " + ToJson(points[index] - points.front()) +
                             ", \"rotation\": " + ToJson(Vector3{0.0f, heading, 0.0f}) +
                             ", \"transitionLength\": " + ToJson(way) + "}");
    }
    std::vector<std::string> wayTexts;
    for (const Way& way : lane.ways)
    {
        std::string text = "{\"group\": " + ToJson(PathOf(place, lanes[Index(way.lane)])) +
                           ", \"direction\": " + ToJson(way.turn) +
                           ", \"transitionLength\": " + ToJson(way.length);
        if (way.bend)
        {
            text += ", \"transitionType\": \"CurveBezier2\", \"curvePoint\": " +
                    ToJson(*way.bend - points.front());
        }
        wayTexts.push_back(text + "}");
    }
    std::string fields = "\"GUID\": " + ToJson(lane.parent + " " + lane.name) +
                         ", \"pointType\": " + ToJson(kindNames[static_cast<int>(lane.kind)]) +
                         ", \"points\": [" + Join(pointTexts, ", ") + "], \"nextGroups\": [" +
                         Join(wayTexts, ", ") + "], \"lineDistance\": " + ToJson(length);
    if (lane.kind == Kind::Traffic || lane.kind == Kind::Guidance)
    {
        fields += ", \"lineWidth\": " + ToJson(lane.street->kind.width * 0.5f) +
                  ", \"maxAllowedSpeed\": " + ToJson(lane.street->kind.speed) +
                  ", \"trafficLine\": " + ToJson(lane.isBack ? "Left" : "Right");
    }
    fields += ", \"incomingSide\": " + ToJson(sideNames[lane.toSide]) +
              ", \"outgoingSide\": " + ToJson(sideNames[lane.fromSide]);
    if (lane.hasCrossing)
    {
        fields += ", \"crossing\": " + ToJson("/" + place + "/Lanes/" + CrossingName(lane.to));
    }
    SceneText object(lane.name);
    object.At(points.front());
    const auto addSign = [&](const std::string& name, float way) {
        const Street& street = *lane.street;
        const Vector3 foot = lane.line.Beside(street.kind.width * 0.25f + 0.5f).At(way);
        SceneText sign(name);
        sign.Set("template", ToJson("Props/" + name))
            .At(foot - points.front() +
                    Vector3{0.0f, street.kind.pavement > 0.0f ? kerbHeight : 0.0f, 0.0f},
                Heading(lane.line.DirectionAt(way)));
        object.AddChild(sign);
    };
    if (HasSpeedSign(lane))
    {
        addSign("SpeedSign", 8.0f);
        fields += ", \"speedLimitSign\": \"SpeedSign\"";
    }
    if (HasStopSign(lane))
    {
        addSign("StopSign", lane.line.Length() - stopDistance);
        fields += ", \"stopSign\": true";
    }
    object.AddComponent(std::string(space) + "TrafficLineGroup", fields);
    return object;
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
            incoming[Index(lane.toSide)].push_back(ToJson(PathOf(place, lane)));
        }
        if (lane.kind == Kind::Traffic && lane.from == number)
        {
            outgoing[Index(lane.fromSide)].push_back(ToJson(PathOf(place, lane)));
        }
    }
    const bool hasZebras =
        std::any_of(junction.arms.begin(), junction.arms.end(),
                    [&](const Arm& arm) { return HasZebra(network, junction, arm); });
    float reach = 0.0f;
    for (const Arm& arm : junction.arms)
    {
        reach = std::max(reach, arm.trim);
    }

    SceneText object(CrossingName(number));
    std::string fields =
        "\"allwaysGreen\": " + std::string(junction.hasLights ? "false" : "true") +
        ", \"pavementConnectionType\": " + ToJson(hasZebras ? "FourSide" : "None") +
        ", \"connectionRange\": [" + ToJson(2 * reach) + ", " + ToJson(2 * reach) + "]";
    for (int side = 0; side < 4; ++side)
    {
        const std::string field = std::string("\"") + sideFields[side];
        fields += ", " + field + "SideIncomming\": [" + Join(incoming[Index(side)], ", ") + "]";
        fields += ", " + field + "SideOutgoing\": [" + Join(outgoing[Index(side)], ", ") + "]";
    }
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
        const Vector3 pole = line.Between(0.0f, stopDistance + 1.0f)
                                 .Beside(-StreetOf(arm).kind.width * 0.5f - 0.5f)
                                 .At(stopDistance - 1.0f);
        const int side = sides[Index(number)][index];
        const std::string name = std::string(sideNames[side]) + " lights";
        // In the crossing's own axes.
        const Vector2 away = OnMap(pole - junction.place);
        const float angle = heading * pi / 180.0f;
        const Vector3 local{away.x * std::cos(angle) - away.y * std::sin(angle),
                            pole.y - junction.place.y + kerbHeight,
                            away.x * std::sin(angle) + away.y * std::cos(angle)};
        SceneText lights(name);
        lights.Set("template", ToJson("Props/TrafficLight"))
            .At(local, std::fmod(Heading(-arm.direction) - heading + 360.0f, 360.0f));
        object.AddChild(lights);
        fields += ", \"" + std::string(sideFields[side]) + "Lights\": " + ToJson(name);
    }
    // The crossing makes its box smaller: in the end it holds the space between the streets.
    constexpr float shrink = 0.65f;
    const float size = 2 * reach / shrink;
    object.Set("layer", ToJson("Crossroad"))
        .At(junction.place, heading)
        .AddComponent("BoxCollider", "\"isTrigger\": true, \"centre\": [0, 2, 0], \"size\": " +
                                         ToJson(Vector3{size, 6.0f, size}))
        .AddComponent(std::string(space) + "TrafficCrossing", fields);
    return object;
}

SceneText Lanes::Objects(const std::string& place) const
{
    SceneText root("Lanes");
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
        parents.try_emplace(lane.parent, lane.parent)
            .first->second.AddChild(LaneObject(place, lane));
    }
    for (const auto& [name, parent] : parents)
    {
        root.AddChild(parent);
    }
    return root;
}
