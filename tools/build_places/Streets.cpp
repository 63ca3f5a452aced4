/*
 * Turns the lines of streets into junctions and the sections between them, and derives kerbs from
 * those. The constructor keeps a fixed order: find where streets meet, cut them there, collect and
 * sort the arms of each junction, then shorten the sections to make room for corners. Junctions
 * are referred to by index, so here they are only ever appended. SideOf and CornerAfter work on
 * the shortened sections: the one follows a side of the street, the other bridges the gap between
 * two sides at a junction.
 */
#include "tools/build_places/Streets.h"

#include "engine/core/Maths.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

/// Streets that come this close to each other meet, m.
constexpr float meetingDistance = 1.0f;

/// Where one street runs this much higher than the other, it is a bridge over it, m.
constexpr float bridgeHeight = 2.0f;

/// The shortest piece of street between two junctions, m.
constexpr float shortestSection = 3.0f;

/// Where two straight lines cross; the middle between their starts when they hardly do.
Vector3 CrossingOf(const Vector3& from, const Vector2& direction, const Vector3& to,
                   const Vector2& otherDirection)
{
    // The sine of the angle between the directions, if both have length 1. Below 0.05, about 3
    // degrees, the crossing could lie far away.
    const float across = direction.x * otherDirection.y - direction.y * otherDirection.x;
    const Vector2 gap = OnMap(to - from);
    const Vector3 middle = (from + to) * 0.5f;
    if (std::abs(across) < 0.05f)
    {
        return middle;
    }
    // From (0, 0) along (1, 0) and from (3, 4) along (0, -1): across is -1, way is 3, and the
    // lines cross at (3, 0). A negative way would lie behind the start, so the middle serves there
    // too.
    const float way = (gap.x * otherDirection.y - gap.y * otherDirection.x) / across;
    Vector3 crossing = from + Level(direction) * way;
    crossing.y = middle.y;
    return way > 0.0f ? crossing : middle;
}

} // namespace

StreetNetwork::StreetNetwork(std::vector<Street> newStreets) : streets(std::move(newStreets))
{
    std::vector<std::vector<Cut>> cuts(streets.size());
    FindCuts(cuts);
    for (std::size_t street = 0; street < streets.size(); ++street)
    {
        CutStreet(static_cast<int>(street), std::move(cuts[street]));
    }
    ShapeJunctions();
    Trim();
}

// Reuses the first junction less than 2 m away on the map and less than 2 m higher or lower, else
// appends one. The height keeps a bridge apart from a junction below it; a reused junction stays
// where it was.
int StreetNetwork::JunctionAt(const Vector3& place)
{
    const auto present =
        std::find_if(junctions.begin(), junctions.end(), [&place](const Junction& junction) {
            return Distance(OnMap(junction.place), OnMap(place)) < 2 * meetingDistance &&
                   std::abs(junction.place.y - place.y) < bridgeHeight;
        });
    if (present != junctions.end())
    {
        return static_cast<int>(present - junctions.begin());
    }
    junctions.push_back({place, {}, false});
    return static_cast<int>(junctions.size()) - 1;
}

void StreetNetwork::FindCuts(std::vector<std::vector<Cut>>& cuts)
{
    // Everything that ends on, or runs across, another street.
    const auto meet = [&](std::size_t a, float wayOnA, std::size_t b, float wayOnB) {
        const Vector3 place = streets[a].line.At(wayOnA);
        if (std::abs(place.y - streets[b].line.At(wayOnB).y) < bridgeHeight)
        {
            const int junction = JunctionAt(place);
            cuts[a].push_back({wayOnA, junction});
            cuts[b].push_back({wayOnB, junction});
        }
    };
    for (std::size_t a = 0; a < streets.size(); ++a)
    {
        const Line& line = streets[a].line;
        for (std::size_t b = 0; b < streets.size(); ++b)
        {
            for (const float end : {0.0f, line.Length()})
            {
                const Line::Nearest nearest = streets[b].line.NearestTo(OnMap(line.At(end)));
                if (a != b && nearest.distance < meetingDistance)
                {
                    meet(a, end, b, nearest.way);
                }
            }
            // Ends have to be tried both ways, a on b and b on a, but a crossing is found once per
            // pair.
            if (b <= a)
            {
                continue;
            }
            float way = 0.0f;
            for (std::size_t index = 1; index < line.Points().size(); ++index)
            {
                const Vector2 from = OnMap(line.Points()[index - 1]);
                const Vector2 piece = OnMap(line.Points()[index]) - from;
                float otherWay = 0.0f;
                const std::vector<Vector3>& others = streets[b].line.Points();
                for (std::size_t other = 1; other < others.size(); ++other)
                {
                    const Vector2 otherFrom = OnMap(others[other - 1]);
                    const Vector2 otherPiece = OnMap(others[other]) - otherFrom;
                    const float across = piece.x * otherPiece.y - piece.y * otherPiece.x;
                    const Vector2 gap = otherFrom - from;
                    if (std::abs(across) > 1e-4f)
                    {
                        // Both are shares of their pieces. A piece (10, 0) from (0, 0) and one (0,
                        // 10) from (4, -5) give across 100, along 0.4 and otherAlong 0.5: they
                        // cross 4 m into the first and 5 m into the second.
                        const float along = (gap.x * otherPiece.y - gap.y * otherPiece.x) / across;
                        const float otherAlong = (gap.x * piece.y - gap.y * piece.x) / across;
                        // Below 1, not up to it: a crossing right at a bend belongs to the next
                        // piece alone, and the end of a line is left to the test of ends above.
                        if (along >= 0.0f && along < 1.0f && otherAlong >= 0.0f &&
                            otherAlong < 1.0f)
                        {
                            meet(a, way + piece.Length() * along, b,
                                 otherWay + otherPiece.Length() * otherAlong);
                        }
                    }
                    otherWay += otherPiece.Length();
                }
                way += piece.Length();
            }
        }
    }
}

// The cuts may come in any order. With cuts at 4 m and 97 m, a street of 100 m becomes one section
// between them; with a single cut at 50 m its ends become junctions and it gets two sections.
void StreetNetwork::CutStreet(int street, std::vector<Cut> cuts)
{
    const Line& line = streets[static_cast<std::size_t>(street)].line;
    const float length = line.Length();
    std::stable_sort(cuts.begin(), cuts.end(),
                     [](const Cut& a, const Cut& b) { return a.way < b.way; });

    // What reaches a little over another street was meant to end there.
    constexpr float stump = 6.0f; // m
    if (cuts.empty() || cuts.front().way > stump)
    {
        cuts.insert(cuts.begin(), {0.0f, JunctionAt(line.Start())});
    }
    if (cuts.back().way < length - stump)
    {
        cuts.push_back({length, JunctionAt(line.End())});
    }

    int number = 0;
    for (std::size_t index = 1; index < cuts.size(); ++index)
    {
        const Cut& from = cuts[index - 1];
        const Cut& to = cuts[index];
        // An end on another street can turn up as a crossing as well. A longer way back to the
        // same junction is a loop and stays.
        if (from.junction == to.junction && to.way - from.way < 4 * meetingDistance)
        {
            continue; // found twice
        }
        Section& section = sections.emplace_back();
        section.street = street;
        section.number = ++number;
        section.line = line.Between(from.way, to.way);
        section.junctions = {from.junction, to.junction};
        const auto placeOf = [this](int junction) {
            return junctions[static_cast<std::size_t>(junction)].place;
        };
        // JunctionAt may have answered with a junction nearby instead of one right here. Moving
        // the ends makes the sections of a junction start at one place.
        section.line.Points().front() = placeOf(from.junction);
        section.line.Points().back() = placeOf(to.junction);
    }
}

void StreetNetwork::ShapeJunctions()
{
    for (std::size_t index = 0; index < sections.size(); ++index)
    {
        for (const bool isEnd : {false, true})
        {
            const Section& section = sections[index];
            const Line line = isEnd ? section.line.Reversed() : section.line;
            const float width = StreetOf(section).kind.width;
            // Taken over one width of the street, so that a short first piece does not set the
            // direction alone.
            const Vector2 ahead = OnMap(line.At(std::min(width, line.Length())) - line.Start());
            junctions[static_cast<std::size_t>(section.junctions[isEnd ? 1 : 0])].arms.push_back(
                {static_cast<int>(index), isEnd, ahead.Normalised(), 0.0f});
        }
    }
    for (Junction& junction : junctions)
    {
        std::vector<Arm>& arms = junction.arms;
        // Neighbours in this order enclose a corner; CornerAfter counts on it.
        std::sort(arms.begin(), arms.end(), [](const Arm& a, const Arm& b) {
            return Heading(a.direction) < Heading(b.direction);
        });
        // Each arm begins where its edges have left the corners behind.
        for (std::size_t index = 0; index < arms.size() && arms.size() > 1; ++index)
        {
            Arm& arm = arms[index];
            Arm& next = arms[(index + 1) % arms.size()];
            const StreetKind& kind = StreetOf(SectionOf(arm)).kind;
            const StreetKind& nextKind = StreetOf(SectionOf(next)).kind;
            const float cosine = Dot(arm.direction, next.direction);
            const float sine = Dot(RightOf(arm.direction), next.direction);
            constexpr float nearlyStraight = 0.17f;
            const float radius = std::min(kind.corners, nextKind.corners);
            arm.trim = std::max(arm.trim, 1.0f);
            next.trim = std::max(next.trim, 1.0f);
            // Arms within some 10 degrees of a straight line, or more than half a turn apart,
            // enclose no corner to round and keep at least the 1 m from above.
            if (sine > nearlyStraight)
            {
                const auto reach = [&](float own, float other) {
                    // The edges meet this far along the arm, and the rounding begins a radius
                    // beyond. At a right angle, streets 8 m and 6 m wide with a radius of 5 m get
                    // trims of 3 + 5 = 8 m and 4 + 5 = 9 m.
                    return (other * 0.5f + own * 0.5f * cosine) / sine + radius;
                };
                arm.trim = std::max(arm.trim, reach(kind.width, nextKind.width));
                next.trim = std::max(next.trim, reach(nextKind.width, kind.width));
            }
        }
    }
}

void StreetNetwork::Trim()
{
    for (std::size_t index = 0; index < sections.size(); ++index)
    {
        Section& section = sections[index];
        float trims[2] = {};
        for (const int end : {0, 1})
        {
            for (const Arm& arm : junctions[static_cast<std::size_t>(
                                                section.junctions[static_cast<std::size_t>(end)])]
                                      .arms)
            {
                // A loop has two arms at the same junction; isEnd tells them apart.
                if (arm.section == static_cast<int>(index) && arm.isEnd == (end == 1))
                {
                    trims[end] = arm.trim;
                }
            }
        }
        const float length = section.line.Length();
        // For example, 20 m with trims of 9 m at both ends leaves 2 m, less than the 3 m that have
        // to remain.
        if (length < trims[0] + trims[1] + shortestSection)
        {
            const Vector2 place = OnMap(section.line.At(length * 0.5f));
            throw StreetOf(section).statement.Error("the corners around " + PlaceText(place) +
                                                    " leave no room for " + StreetOf(section).name);
        }
        section.line = section.line.Between(trims[0], length - trims[1]).Simplified();
    }
}

// Takes the first junction within 5 m, whatever its height, or gives null. The pointer leads into
// the vector, so it holds only until a junction is added.
Junction* StreetNetwork::FindJunction(const Vector2& place)
{
    constexpr float reach = 5.0f; // m
    const auto found =
        std::find_if(junctions.begin(), junctions.end(), [&](const Junction& junction) {
            return Distance(OnMap(junction.place), place) < reach;
        });
    return found != junctions.end() ? &*found : nullptr;
}

// Both places have to lie on the same street, within half its width. The result runs from the
// first to the second: ways 80 and 30 give the piece from 30 to 80, reversed. It is taken from the
// uncut line and so passes through junctions.
std::optional<Line> StreetNetwork::Along(const Vector2& from, const Vector2& to) const
{
    for (const Street& street : streets)
    {
        const Line::Nearest start = street.line.NearestTo(from);
        const Line::Nearest end = street.line.NearestTo(to);
        if (std::max(start.distance, end.distance) < street.kind.width * 0.5f)
        {
            return start.way < end.way ? street.line.Between(start.way, end.way)
                                       : street.line.Between(end.way, start.way).Reversed();
        }
    }
    return std::nullopt;
}

Line StreetNetwork::LineFrom(const Arm& arm) const
{
    const Line& line = SectionOf(arm).line;
    return arm.isEnd ? line.Reversed() : line;
}

// Follows the right side of the line. With isBack the line is reversed first, so the other side
// comes out on the right, its points in the opposite order.
Kerb StreetNetwork::SideOf(const Section& section, bool isBack) const
{
    const Street& street = StreetOf(section);
    const Line line = isBack ? section.line.Reversed() : section.line;
    const std::vector<Vector3> sideways = line.Sideways();
    Kerb kerb;
    kerb.isBridge = street.isBridge;
    kerb.verge = street.kind.verge;
    for (std::size_t index = 0; index < sideways.size(); ++index)
    {
        kerb.corners.push_back({line.Points()[index] + sideways[index] * (street.kind.width * 0.5f),
                                sideways[index], street.kind.pavement});
    }
    return kerb;
}

// Comes in along the right side of the next arm and goes out along the right side of this one. The
// isEnd flags turn both lines so that `from` is the last point before the junction and `to` the
// first after it.
Kerb StreetNetwork::CornerAfter(const Junction& junction, std::size_t armIndex) const
{
    const Arm& leaving = junction.arms[armIndex];
    const Arm& arriving = junction.arms[(armIndex + 1) % junction.arms.size()];
    const Kerb::Corner from = SideOf(SectionOf(arriving), !arriving.isEnd).corners.back();
    const Kerb::Corner to = SideOf(SectionOf(leaving), leaving.isEnd).corners.front();
    const Vector2 onward = LineFrom(arriving).DirectionAt(0.0f) * -1.0f;

    Kerb kerb;
    kerb.isBridge = StreetOf(SectionOf(leaving)).isBridge || StreetOf(SectionOf(arriving)).isBridge;
    kerb.verge = StreetOf(SectionOf(leaving)).kind.verge;
    // Both arms are the same one here. `from` and `to` stand twice, the second time with a
    // diagonal outward, so that the pavement gets square corners beyond the end.
    if (junction.arms.size() == 1)
    {
        // Around the end of the street.
        kerb.corners = {from,
                        {from.place, from.outward + Level(onward), from.pavement},
                        {to.place, to.outward + Level(onward), to.pavement},
                        to};
        return kerb;
    }
    const Vector3 bend =
        CrossingOf(from.place, onward, to.place, LineFrom(leaving).DirectionAt(0.0f) * -1.0f);
    constexpr int steps = 6;
    for (int step = 0; step <= steps; ++step)
    {
        const float t = static_cast<float>(step) / steps;
        // A quadratic curve with `bend` as control point: t = 0 gives `from`, t = 0.5 a quarter of
        // each end plus half of the bend, t = 1 gives `to`. Where the bend is just the middle, it
        // becomes a straight line.
        const Vector3 place =
            from.place * ((1 - t) * (1 - t)) + bend * (2 * t * (1 - t)) + to.place * (t * t);
        const Vector2 direction =
            OnMap((bend - from.place) * (1 - t) + (to.place - bend) * t).Normalised();
        kerb.corners.push_back(
            {place, Level(RightOf(direction)), engine::Lerp(from.pavement, to.pavement, t)});
    }
    return kerb;
}
