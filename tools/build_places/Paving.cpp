/*
 * Turns a street network into coloured surfaces, all of it in the constructor. Sections come
 * first, with their carriageway, kerbs and painted lines; then junctions fill the gaps between
 * them and get corner kerbs and zebra crossings. Kerbs of bridges become walls. Other kerbs are
 * first cut where entrances begin and end, because their height is worked out only at corners and
 * runs straight between them. The results lie in four public surfaces, which the owner takes from
 * the finished object.
 */
#include "tools/build_places/Paving.h"

#include "engine/core/Maths.h"
#include "engine/files/Palette.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

constexpr float loweredKerb = 0.02f; ///< m
constexpr float kerbstoneWidth = 0.3f;
constexpr float depth = 0.6f;        ///< how far edges reach into the land, m
constexpr float paintHeight = 0.02f; ///< above the street, m

Colour Named(std::string_view name)
{
    return Palette::Read(ParseJson("\"" + std::string(name) + "\""));
}

Vector3 Raised(const Vector3& place, float height)
{
    return {place.x, place.y + height, place.z};
}

} // namespace

bool HasZebra(const StreetNetwork& network, const Junction& junction, const Arm& arm)
{
    return junction.IsCrossing() && network.StreetOf(network.SectionOf(arm)).kind.pavement > 0.0f;
}

// The network is kept by reference and must outlive this object. Lights have to be set on its
// junctions beforehand, since the stop lines are painted here.
Paving::Paving(const StreetNetwork& newNetwork, std::vector<Entrance> newEntrances,
               std::function<float(const Vector2&)> newGroundBelow)
    : network(newNetwork),
      entrances(std::move(newEntrances)),
      groundBelow(std::move(newGroundBelow)),
      paint(Named("paint")),
      paving(Named("kerb")),
      kerbstone(Named("stone")),
      stone(Named("stone"))
{
    for (const Section& section : network.Sections())
    {
        AddSection(section);
        AddLines(section);
    }
    for (const Junction& junction : network.Junctions())
    {
        AddJunction(junction);
    }
}

void Paving::AddSection(const Section& section)
{
    const Kerb right = network.SideOf(section, false);
    const Kerb left = network.SideOf(section, true);
    const std::size_t count = right.corners.size();
    for (std::size_t index = 1; index < count; ++index)
    {
        // The two kerbs run in opposite directions, so the left one is read from its end. With
        // three corners, the first piece joins left 2 and 1 to right 1 and 0. Both sides must have
        // equally many corners.
        ground.Add({left.corners[count - index].place, left.corners[count - 1 - index].place,
                    right.corners[index].place, right.corners[index - 1].place},
                   Vector3::Up(), network.StreetOf(section).kind.surface);
    }
    AddKerb(right);
    AddKerb(left);
}

void Paving::AddJunction(const Junction& junction)
{
    // A dead end has no ground of its own to fill; its single kerb closes the street.
    if (junction.arms.size() < 2)
    {
        AddKerb(network.CornerAfter(junction, 0));
        return;
    }
    const auto kindOf = [this](const Arm& arm) -> const StreetKind& {
        return network.StreetOf(network.SectionOf(arm)).kind;
    };
    // A track ends at the road that it meets.
    const Colour& surface =
        kindOf(*std::ranges::max_element(junction.arms, {}, [&](const Arm& arm) {
            return kindOf(arm).width;
        })).surface;
    // The ground is a fan of triangles around the middle of the junction: along the corner after
    // an arm, then across the arm's mouth, from the start of the corner before it to the end of
    // its own. Adding the size before taking the remainder keeps the unsigned index from wrapping
    // at arm 0: of three arms, the one before it is 2.
    for (std::size_t arm = 0; arm < junction.arms.size(); ++arm)
    {
        const Kerb corner = network.CornerAfter(junction, arm);
        for (std::size_t index = 1; index < corner.corners.size(); ++index)
        {
            ground.Add(
                {junction.place, corner.corners[index].place, corner.corners[index - 1].place},
                Vector3::Up(), surface);
        }
        // Across the mouth of the street.
        const Kerb before =
            network.CornerAfter(junction, (arm + junction.arms.size() - 1) % junction.arms.size());
        ground.Add({junction.place, before.corners.front().place, corner.corners.back().place},
                   Vector3::Up(), surface);
        AddKerb(corner);
        if (HasZebra(network, junction, junction.arms[arm]))
        {
            AddZebra(junction, junction.arms[arm]);
        }
    }
}

// The pavement's width sets the height first: half a metre gives 0.06, a metre or more the full
// 0.12. Entrances can only lower that. For one 6 m wide the kerb is 0.02 high up to 3 m from its
// middle, 0.07 at 3.5 m and full again from 4 m on. The smaller value wins, so entrances that
// overlap don't raise each other's kerb.
float Paving::KerbHeight(const Kerb::Corner& corner) const
{
    // It grows out of the street where a pavement begins.
    float height = kerbHeight * Clamp01(corner.pavement);
    for (const Entrance& entrance : entrances)
    {
        constexpr float reach = 6.0f; ///< the entrance is meant for the kerb beside it, m
        constexpr float ramp = 1.0f;  ///< m
        const Vector2 gap = entrance.place - OnMap(corner.place);
        const Vector2 outward = OnMap(corner.outward).Normalised();
        const float along = std::abs(Dot(gap, RightOf(outward)));
        if (std::abs(Dot(gap, outward)) < reach)
        {
            const float share = Clamp01((along - entrance.width * 0.5f) / ramp);
            height = std::min(height, engine::Lerp(loweredKerb, kerbHeight, share));
        }
    }
    return height;
}

// Adds corners where the ramps of entrances begin and end. Without them, an entrance in the middle
// of a long straight piece would leave no trace. On a piece of 20 m with an entrance 6 m wide at
// 10 m, cuts fall at 6, 7, 13 and 14 m, stored as shares 0.3, 0.35, 0.65 and 0.7. The 1.0 here
// must match the ramp in KerbHeight.
Kerb Paving::WithEntrances(const Kerb& kerb) const
{
    Kerb result = kerb;
    result.corners = {kerb.corners.front()};
    for (std::size_t index = 1; index < kerb.corners.size(); ++index)
    {
        const Kerb::Corner& from = kerb.corners[index - 1];
        const Kerb::Corner& to = kerb.corners[index];
        const Vector2 piece = OnMap(to.place - from.place);
        const float length = piece.Length();
        std::vector<float> cuts;
        for (const Entrance& entrance : entrances)
        {
            // Entrances far off to the side cut the piece as well. That changes no shape, as the
            // new corners lie on the straight piece and KerbHeight decides which of them are
            // lowered.
            const float middle = Dot(entrance.place - OnMap(from.place), piece.Normalised());
            const float half = entrance.width * 0.5f;
            for (const float cut :
                 {middle - half - 1.0f, middle - half, middle + half, middle + half + 1.0f})
            {
                // Cuts within 5 cm of an end would make slivers. A piece without length gets no
                // cuts, so the division by its length is never reached for it.
                if (cut > 0.05f && cut < length - 0.05f)
                {
                    cuts.push_back(cut / length);
                }
            }
        }
        // Cuts of several entrances may interleave, and the corners have to follow the kerb in
        // order.
        std::sort(cuts.begin(), cuts.end());
        for (const float cut : cuts)
        {
            result.corners.push_back({engine::Lerp(from.place, to.place, cut),
                                      engine::Lerp(from.outward, to.outward, cut),
                                      engine::Lerp(from.pavement, to.pavement, cut)});
        }
        result.corners.push_back(to);
    }
    return result;
}

void Paving::AddKerb(const Kerb& bareKerb)
{
    if (bareKerb.isBridge)
    {
        AddWall(bareKerb);
        return;
    }
    const Kerb kerb = WithEntrances(bareKerb);
    for (std::size_t index = 1; index < kerb.corners.size(); ++index)
    {
        const Kerb::Corner& from = kerb.corners[index - 1];
        const Kerb::Corner& to = kerb.corners[index];
        // The sum isn't normalised; it only tells the surface which way a face looks.
        const Vector3 outward = from.outward + to.outward;
        if (from.pavement <= 0.0f && to.pavement <= 0.0f)
        {
            // A country road: its verge dips into the land.
            constexpr float width = 1.2f;
            verges.Add({from.place, to.place, Raised(to.place + to.outward * width, -depth),
                        Raised(from.place + from.outward * width, -depth)},
                       Vector3::Up(), kerb.verge);
            continue;
        }
        // The distance is held to the pavement's width, so a pavement narrower than the kerbstone
        // has just the stone. Where the width falls to 0 the points meet and the pavement tapers
        // off.
        const auto top = [this](const Kerb::Corner& corner, float distance) {
            return Raised(corner.place + corner.outward * std::min(distance, corner.pavement),
                          KerbHeight(corner));
        };
        ground.Add({from.place, to.place, top(to, 0.0f), top(from, 0.0f)}, -outward, kerbstone);
        ground.Add(
            {top(from, 0.0f), top(to, 0.0f), top(to, kerbstoneWidth), top(from, kerbstoneWidth)},
            Vector3::Up(), kerbstone);
        const Vector3 innerFrom = top(from, from.pavement);
        const Vector3 innerTo = top(to, to.pavement);
        ground.Add({top(from, kerbstoneWidth), top(to, kerbstoneWidth), innerTo, innerFrom},
                   Vector3::Up(), paving);
        // The back of the pavement goes down into the land, so that no gap shows where the land
        // lies lower.
        ground.Add({innerFrom, innerTo, Raised(innerTo, -depth), Raised(innerFrom, -depth)},
                   outward, paving);
    }
}

// Builds the parapet of a bridge and the side below it, from the inner face over the top to the
// outer face. The outer face ends in a ledge 0.3 m below the street, and stone goes on from there
// to the foot.
void Paving::AddWall(const Kerb& kerb)
{
    constexpr float height = 0.85f;
    constexpr float width = 0.5f;
    for (std::size_t index = 1; index < kerb.corners.size(); ++index)
    {
        const Kerb::Corner& from = kerb.corners[index - 1];
        const Kerb::Corner& to = kerb.corners[index];
        const Vector3 outward = from.outward + to.outward;
        const Vector3 fromTop = Raised(from.place, height);
        const Vector3 toTop = Raised(to.place, height);
        const Vector3 fromOuter = fromTop + from.outward * width;
        const Vector3 toOuter = toTop + to.outward * width;
        // The first term undoes the wall's height and gives the street's level, the second lies
        // below the land. With the street at 5 m and the land at 1 m, the foot stands at 0.4 m.
        const auto foot = [this](Vector3 place, float above) {
            place.y = std::min(place.y - above, groundBelow(OnMap(place)) - depth);
            return place;
        };
        ground.Add({from.place, to.place, toTop, fromTop}, -outward, paving);
        ground.Add({fromTop, toTop, toOuter, fromOuter}, Vector3::Up(), paving);
        const Vector3 fromLedge = Raised(fromOuter, -height - 0.3f);
        const Vector3 toLedge = Raised(toOuter, -height - 0.3f);
        ground.Add({fromOuter, toOuter, toLedge, fromLedge}, outward, paving);
        ground.Add({fromLedge, toLedge, foot(toOuter, height), foot(fromOuter, height)}, outward,
                   stone);
    }
}

// Distances to the left of the line are negative, so left has to be the smaller one. The edges are
// read by the line's own indices, which needs Beside to keep the number of points.
void Paving::Paint(Surface& surface, const Line& line, float left, float right,
                   const Colour& colour)
{
    const Line leftEdge = line.Beside(left);
    const Line rightEdge = line.Beside(right);
    for (std::size_t index = 1; index < line.Points().size(); ++index)
    {
        surface.Add({Raised(leftEdge.Points()[index - 1], paintHeight),
                     Raised(leftEdge.Points()[index], paintHeight),
                     Raised(rightEdge.Points()[index], paintHeight),
                     Raised(rightEdge.Points()[index - 1], paintHeight)},
                    Vector3::Up(), colour);
    }
}

void Paving::AddLines(const Section& section)
{
    const StreetKind& kind = network.StreetOf(section).kind;
    if (kind.lines == 0.0f)
    {
        return;
    }
    constexpr float halfWidth = 0.08f;
    constexpr float dash = 1.8f;
    constexpr float dashAndGap = 4.0f;

    // Between the lines where cars stop.
    const auto room = [&](int end) {
        const Junction& junction = network.Junctions()[static_cast<std::size_t>(
            section.junctions[static_cast<std::size_t>(end)])];
        // Stays clear of the zebra and the stop line: 5.2 m from a crossing with pavements, 0.5 m
        // elsewhere.
        return junction.IsCrossing() && kind.pavement > 0.0f ? stopDistance + 1.0f : 0.5f;
    };
    const float start = room(0);
    const float length = section.line.Length() - start - room(1);
    if (kind.lines >= 2.0f)
    {
        // Nobody may cross it: wheels feel the strip that it covers.
        constexpr float fromMiddle = 0.18f;
        const Line line = section.line.Between(start, start + length);
        Paint(markings, line, -fromMiddle - halfWidth, -fromMiddle + halfWidth, paint);
        Paint(markings, line, fromMiddle - halfWidth, fromMiddle + halfWidth, paint);
        Paint(doubleLines, line, -fromMiddle - halfWidth, fromMiddle + halfWidth, paint);
    }
    // A number of dashes n takes 4n - 2.2 m, as the last has no gap behind it. On 20 m there is
    // room for 5, which take 17.8 m; the remaining 2.2 m are shared between both ends. With less
    // than 1.8 m the count isn't positive and nothing is painted.
    const int count =
        kind.lines >= 2.0f ? 0 : static_cast<int>((length + dashAndGap - dash) / dashAndGap);
    const float rest = length - static_cast<float>(count) * dashAndGap + dashAndGap - dash;
    for (int index = 0; index < count; ++index)
    {
        const float from = start + rest * 0.5f + static_cast<float>(index) * dashAndGap;
        Paint(markings, section.line.Between(from, from + dash), -halfWidth, halfWidth, paint);
    }
    if (kind.pavement <= 0.0f && !network.StreetOf(section).isBridge)
    {
        // Edge lines run the whole section, without room at the ends. On a street 6 m wide they
        // are centred 2.65 m from the middle.
        const float edge = kind.width * 0.5f - 0.35f;
        Paint(markings, section.line, -edge - halfWidth, -edge + halfWidth, paint);
        Paint(markings, section.line, edge - halfWidth, edge + halfWidth, paint);
    }
}

void Paving::AddZebra(const Junction& junction, const Arm& arm)
{
    constexpr float zebraLength = 3.0f;
    constexpr float stripe = 0.55f;
    const Street& street = network.StreetOf(network.SectionOf(arm));
    const Line line = network.LineFrom(arm);
    const float half = street.kind.width * 0.5f;
    const Line zebra =
        line.Between(zebraDistance - zebraLength * 0.5f, zebraDistance + zebraLength * 0.5f);
    // Stripes and gaps are equally wide, and the row is centred. A street 7 m wide gets 6 stripes,
    // the first beginning at -3.025 m and the last ending at 3.025 m. At least 0.2 m of the width
    // isn't counted, which keeps paint off the kerbs.
    const int count = static_cast<int>((street.kind.width - 0.2f) / (2 * stripe));
    const float start = -(static_cast<float>(count) - 0.5f) * stripe;
    for (int index = 0; index < count; ++index)
    {
        const float left = start + static_cast<float>(2 * index) * stripe;
        Paint(markings, zebra, left, left + stripe, paint);
    }
    // Those who come drive on their right, which is the left from here.
    if (junction.hasLights && !street.isQuiet)
    {
        // Covers one half of the street only, 0.3 m short of the kerb and of the middle: from -3.2
        // to -0.3 m on a street 7 m wide.
        Paint(markings, line.Between(stopDistance - 0.2f, stopDistance + 0.2f), -half + 0.3f, -0.3f,
              paint);
    }
}
