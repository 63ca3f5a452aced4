/*
 * Turns the street network into lanes for traffic, for guidance and for people on foot, and joins
 * them into a graph. Each lane is a line with a list of ways, which name the lanes that follow by
 * their index in one shared list. Streets come first, then pavements, whose ends are gathered at
 * the corners of each junction, then the zebras that link those corners. Indices stay valid while
 * the list grows, whereas references into it don't, so the steps that add lanes pass numbers on.
 * The checks at the end throw an error at the street's statement if the graph has a dead end or a
 * part that can't be reached.
 */
#include "tools/build_places/Lanes.h"

#include "tools/build_places/Paving.h"

#include <algorithm>
#include <cmath>
#include <set>

using namespace engine;

namespace
{

/// Where people walk, as a share of its width from the kerb.
constexpr float middleOfPavement = 0.6f;

/// Who is guided may turn back about every so many metres, except on bridges.
constexpr float wayToTurn = 50.0f;

/// How much of the street a turn takes, m.
constexpr float turnLength = 4.0f;

std::size_t Index(int number)
{
    // Junctions, sections and lanes are counted in int here; the number must not be negative.
    return static_cast<std::size_t>(number);
}

std::string ZebrasName(int junction)
{
    // Names count from 1, indices from 0: junction 0 has "Zebras 1".
    return "Zebras " + std::to_string(junction + 1);
}

/// How far to the right a turn goes, -180..180 degrees.
float TurnBetween(const Vector2& from, const Vector2& to)
{
    const float turn = Heading(to) - Heading(from);
    // From heading 350 to heading 10 the difference is -340, which becomes 20 to the right. One
    // correction is enough for headings that are at most a full turn apart. Straight back gives
    // 180, not -180.
    return turn > 180.0f ? turn - 360.0f : turn <= -180.0f ? turn + 360.0f : turn;
}

} // namespace

Lanes::Lanes(const StreetNetwork& newNetwork) : network(newNetwork)
{
    // The sides must be known before traffic lanes ask for them. Lanes of a kind have to be
    // complete before they are joined, and all joining has to be done before the checks look for
    // ways.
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

std::string Lanes::SideName(int side)
{
    // In the order of the side numbers 0..3, which AddZebras also relies on to get from one side
    // to the next.
    constexpr const char* names[] = {"Bottom", "Right", "Top", "Left"};
    return names[side];
}

const Street& Lanes::StreetOf(const Arm& arm) const
{
    return network.StreetOf(network.SectionOf(arm));
}

bool Lanes::HasTraffic(const Junction& junction) const
{
    // A crossing where all streets are quiet has no traffic, while a single street that isn't
    // quiet is enough.
    return junction.IsCrossing() &&
           std::any_of(junction.arms.begin(), junction.arms.end(),
                       [this](const Arm& arm) { return !StreetOf(arm).isQuiet; });
}

void Lanes::FindSides()
{
    for (const Junction& junction : network.Junctions())
    {
        // Entries run parallel to the network's junctions, and within them to the junction's arms;
        // SideOf and AddZebras use the same indices.
        std::vector<int>& own = sides.emplace_back();
        // The crossing's top side looks north, or nearly so, along one of its streets.
        const float first = Heading(junction.arms.front().direction);
        // What is left after taking away whole quarter turns is at most 45 degrees either way: a
        // first arm at 100 degrees turns the crossing by 10.
        const float heading = first - 90.0f * std::round(first / 90.0f);
        headings.push_back(heading);
        std::set<int> taken;
        for (const Arm& arm : junction.arms)
        {
            // Adding 360 keeps the number from going negative before the remainder is taken. In a
            // crossing turned by 10, an arm at 100 gives 450 / 90 = 5 and so quarter 1, the right
            // side. One at 130 would round to the same quarter and be refused.
            const int quarter =
                static_cast<int>(std::lround((Heading(arm.direction) - heading + 360.0f) / 90.0f)) %
                4;
            constexpr int sideOfQuarter[] = {Top, Right, Bottom, Left};
            own.push_back(sideOfQuarter[quarter]);
            // Only crossings need distinct sides; at other junctions two arms may share one.
            if (junction.IsCrossing() && !taken.insert(own.back()).second)
            {
                throw StreetOf(arm).statement.Error(
                    "at " + PlaceText(OnMap(junction.place)) +
                    " two streets leave by one side; a crossing has four sides");
            }
        }
    }
}

int Lanes::SideOf(int junction, int section, bool isEnd) const
{
    const std::vector<Arm>& arms = network.Junctions()[Index(junction)].arms;
    // The end has to match as well as the section, since a street can begin and end at the same
    // junction. The arm must exist, because the result is used as an index without a check.
    const auto arm = std::find_if(arms.begin(), arms.end(), [&](const Arm& candidate) {
        return candidate.section == section && candidate.isEnd == isEnd;
    });
    return sides[Index(junction)][static_cast<std::size_t>(arm - arms.begin())];
}

std::vector<Section> Lanes::BetweenTurns(const Section& section) const
{
    const float length = section.line.Length();
    // Rounded to the nearest count, so a section shorter than 75 m stays whole and the pieces of a
    // longer one are near 50 m.
    const int count = static_cast<int>(std::lround(length / wayToTurn));
    if (count <= 1 || network.StreetOf(section).isBridge)
    {
        return {section};
    }
    const float pieceLength = length / static_cast<float>(count);
    // Turning places get numbers beyond those of the junctions. The list of lanes grows by two for
    // each piece before the next section asks, so no two sections share such a number.
    const int firstTurn = static_cast<int>(network.Junctions().size() + lanes.size());
    std::vector<Section> pieces;
    for (int index = 0; index < count; ++index)
    {
        const float start = pieceLength * static_cast<float>(index);
        Section& piece = pieces.emplace_back(section);
        // Half a turn's length is cut off both ends of each piece: 120 m become 2..58 and 62..118,
        // with 4 m between them to turn in.
        piece.line = section.line.Between(start + turnLength * 0.5f,
                                          start + pieceLength - turnLength * 0.5f);
        piece.junctions = {firstTurn + index, firstTurn + index + 1};
    }
    // The outer ends belong to real junctions again, or the pieces would not join the neighbouring
    // streets.
    pieces.front().junctions[0] = section.junctions[0];
    pieces.back().junctions[1] = section.junctions[1];
    return pieces;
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
        int number = 0;
        for (const Section& piece :
             kind == Kind::Guidance ? BetweenTurns(section) : std::vector{section})
        {
            ++number;
            for (const bool isBack : {false, true})
            {
                Lane lane;
                lane.kind = kind;
                // Both directions and all pieces of a section share the parent. JoinStreets
                // recognises the way back by it, and the check for traffic counts sections with
                // it.
                lane.parent = street.name + " " + std::to_string(section.number);
                lane.name = std::string(isBack ? "Back" : "Forwards") +
                            (kind == Kind::Guidance ? " guidance" : "") +
                            (number > 1 ? " " + std::to_string(number) : "");
                lane.street = &street;
                lane.isBack = isBack;
                // Reversed first and then moved aside, so each direction gets its own half of the
                // street: a width of 6 m puts the lane 1.5 m from the middle.
                lane.line =
                    (isBack ? piece.line.Reversed() : piece.line).Beside(street.kind.width * 0.25f);
                lane.from = piece.junctions[isBack ? 1 : 0];
                lane.to = piece.junctions[isBack ? 0 : 1];
                if (kind == Kind::Traffic)
                {
                    // Only traffic has sides, since a piece for guidance may end at a turning
                    // place, which isn't in the network's list of junctions. A lane leaves at the
                    // section's start when it goes forwards and at its end when it goes back.
                    lane.fromSide = SideOf(lane.from, static_cast<int>(index), isBack);
                    lane.toSide = SideOf(lane.to, static_cast<int>(index), !isBack);
                    lane.hasCrossing = HasTraffic(network.Junctions()[Index(lane.to)]);
                }
                lanes.push_back(std::move(lane));
            }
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
        for (std::size_t index = 0; index < lanes.size(); ++index)
        {
            const Lane& to = lanes[index];
            // Same section, other direction. Without this, traffic would turn round at each
            // junction.
            const bool isWayBack = to.parent == from.parent && to.isBack != from.isBack;
            // Who is guided may turn back; traffic has no room for it.
            if (to.kind != kind || to.from != from.to || (isWayBack && kind == Kind::Traffic))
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
            // Turning back counts as a left turn. Otherwise less than 45 degrees either way is
            // straight on: 30 is "Straight", 80 is "Right".
            way.turn = isWayBack                ? "Left"
                       : std::abs(turn) < 45.0f ? "Straight"
                       : turn > 0.0f            ? "Right"
                                                : "Left";
            // Near 0 when both directions are almost parallel. Their lines would then meet very
            // far away or nowhere, so such a way gets no bend.
            const float across = arriving.x * leaving.y - arriving.y * leaving.x;
            if (isWayBack)
            {
                // The bend lies ahead of the middle of the gap, by as much as the gap is wide, so
                // that one swings forward before coming back.
                way.bend = from.line.End() + gap * 0.5f + Level(arriving) * way.length;
            }
            else if (std::abs(across) > 0.1f)
            {
                const Vector2 flat = OnMap(gap);
                // How far to go straight on until the line of the next lane is met. Arriving along
                // (0, 1), leaving along (1, 0) with a gap of (5, 5), across is -1 and along is -5
                // / -1 = 5. A meeting point behind the arriving lane's end is moved to that end.
                const float along = (flat.x * leaving.y - flat.y * leaving.x) / across;
                way.bend = from.line.End() + Level(arriving) * std::max(along, 0.0f);
                way.bend->y = (from.line.End().y + to.line.Start().y) * 0.5f;
            }
            if (way.bend)
            {
                // A curve is longer than the straight gap and shorter than the way over the bend,
                // so the mean of both serves as its length: with 5 m to the bend and 5 m from it,
                // (10 + 7.07) / 2 is about 8.5 m.
                way.length = (Distance(from.line.End(), *way.bend) +
                              Distance(*way.bend, to.line.Start()) + way.length) *
                             0.5f;
            }
            from.ways.push_back(std::move(way));
        }
    }
}

Line Lanes::PavementAround(int number, std::size_t corner) const
{
    const Junction& junction = network.Junctions()[Index(number)];
    std::vector<Vector3> points;
    for (const Kerb::Corner& point : network.CornerAfter(junction, corner).corners)
    {
        if (point.pavement <= 0.0f)
        {
            // One point without pavement is enough to break the way round; callers take an empty
            // line as "no way here".
            return Line();
        }
        points.push_back(point.place + point.outward * (point.pavement * middleOfPavement));
    }
    return Line(std::move(points));
}

void Lanes::AddPavements()
{
    // One corner for each arm, between it and the next one. It collects the numbers of the
    // pavement lanes that arrive and leave there, for JoinPavements and AddZebras to connect.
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
            const std::size_t firstCorner = armOf(start, index, isBack);
            const std::size_t armCount = corners[Index(end)].size();
            // Who leaves a junction has the corner after the arm on the right, and who arrives has
            // the one before it. Adding the count first avoids going below 0 in unsigned numbers:
            // arm 0 of 4 gives corner 3.
            const std::size_t lastCorner = (armOf(end, index, !isBack) + armCount - 1) % armCount;
            Corner& first = corners[Index(start)][firstCorner];
            Corner& last = corners[Index(end)][lastCorner];

            Line line =
                (isBack ? section.line.Reversed() : section.line)
                    .Beside(street.kind.width * 0.5f + street.kind.pavement * middleOfPavement);
            // Where nobody crosses the street, the pavements meet in the middle of the bend.
            const auto lead = [&](int junction, std::size_t corner, bool isStart) {
                const Line around = PavementAround(junction, corner);
                if (network.Junctions()[Index(junction)].IsCrossing() || around.Points().empty())
                {
                    return;
                }
                const float length = around.Length();
                // The pavement that starts here takes the second half of the bend, the one that
                // ends here the first half, so both meet in its middle.
                const std::vector<Vector3> half = (isStart ? around.Between(length * 0.5f, length)
                                                           : around.Between(0.0f, length * 0.5f))
                                                      .Points();
                std::vector<Vector3>& points = line.Points();
                // The half's point next to the pavement's own line is dropped, as the line already
                // has one there.
                isStart ? points.insert(points.begin(), half.begin(), half.end() - 1)
                        : points.insert(points.end(), half.begin() + 1, half.end());
            };
            lead(start, firstCorner, true);
            lead(end, lastCorner, false);
            for (const bool isReturn : {false, true})
            {
                Lane lane;
                lane.kind = Kind::Pavement;
                lane.parent = street.name + " " + std::to_string(section.number);
                lane.name = std::string(isBack ? "Left" : "Right") + " pavement" +
                            (isReturn ? " back" : "");
                lane.street = &street;
                // The same line serves both directions, so people who meet walk on one track.
                lane.line = isReturn ? line.Reversed() : line;
                for (Vector3& point : lane.line.Points())
                {
                    // Sections give the height of the roadway, and the pavement lies a kerb
                    // higher.
                    point.y += kerbHeight;
                }
                lane.from = isReturn ? end : start;
                lane.to = isReturn ? start : end;
                // The index that the lane will have once it is added below. The way back swaps the
                // two corners.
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
    // The straight distance, without a bend, is enough for people on foot.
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
                    return a.parent == b.parent &&
                           (a.name + " back" == b.name || a.name == b.name + " back");
                };
                for (const int to : corner.leaving)
                {
                    // Turning round is allowed only where nothing else leaves the corner.
                    // Otherwise people would walk to and fro on one pavement, but without it the
                    // lane would have no way on and fail the check.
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
        // Follows the corners so that the ways round them come first in each list, before those
        // over a zebra.
        AddZebras(static_cast<int>(junction));
    }
    // A pedestrian never takes the last of several ways: the first one stands there again.
    for (Lane& lane : lanes)
    {
        // Must come after the zebras, which add further ways. A, B, C becomes A, B, C, A, so that
        // C can be chosen, too; a single way needs no copy.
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
        // Twice the distance, so that the zebra lies in the middle of the piece and the line goes
        // on beyond it.
        const Line line = network.LineFrom(arm).Between(0.0f, 2 * zebraDistance);
        const float beside = street.kind.width * 0.5f + 0.7f;
        // People turn a metre before they are there: only on the pavement, not on the roadway.
        const float across = street.kind.width * 0.5f + street.kind.pavement * 0.8f;
        const auto at = [&](float distance) {
            // A positive distance is to the right of somebody who leaves the junction, a negative
            // one to the left.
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
            const std::string name = SideName(sides[Index(number)][index]) +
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
            // Two lanes one after the other: a short one up to the kerb, where people can wait,
            // and one across. For a street of 6 m with a pavement of 2 m the first runs from 4.26
            // to 3.7 m off the middle, the second from 3.52 m to 4.6 m on the other side.
            const int kerb = add(" kerb", at(side * 1.15f), at(side));
            const int zebra = add("", at(side * 0.95f), at(isFromRight ? -across : across));
            Connect(kerb, zebra);
            // Only pavement lanes are listed at the corners, so people come to a zebra from a
            // pavement and leave it onto one.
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
        // Guidance can turn back at the end of its street, so this concerns traffic and people on
        // foot. Traffic that meets no other street with traffic has nowhere to go.
        if (lane.ways.empty())
        {
            const std::string place = PlaceText(OnMap(lane.line.End()));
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
    // Without traffic this is the end of the list. It is read only after isTraffic has found a
    // lane, so there is nothing to read wrongly then.
    const auto first = std::find_if(lanes.begin(), lanes.end(), isTraffic);
    std::set<std::string> reachedSections;
    std::vector<bool> isReached(lanes.size());
    std::vector<int> open;
    for (std::size_t index = 0; index < lanes.size(); ++index)
    {
        // Both directions of the first section are starting points, since either may be the one
        // that leads on.
        if (isTraffic(lanes[index]) && lanes[index].parent == first->parent)
        {
            open.push_back(static_cast<int>(index));
        }
    }
    while (!open.empty())
    {
        const std::size_t lane = Index(open.back());
        open.pop_back();
        // A lane may be waiting in the list several times; the mark lets it count once and ends
        // the search in spite of loops.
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
        // Compared by section, not by lane: one direction reached is enough.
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
            // Each street at a junction with lights needs a pavement, not just one of them, and
            // the error names the street that has none.
            if (junction.hasLights && StreetOf(arm).kind.pavement <= 0.0f)
            {
                throw StreetOf(arm).statement.Error(
                    "the lights at " + PlaceText(OnMap(junction.place)) +
                    " can't be reached on foot: " + StreetOf(arm).name + " has no pavement");
            }
        }
    }
}
