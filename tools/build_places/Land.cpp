/*
 * Works out how high the land is at a place and builds coloured faces from that. The natural
 * height is that of the field plus what the hills add; beside a street that isn't a bridge it
 * blends into the street's height. Build takes field after field: first a grid of corners, then
 * faces that share these corners by reference, then KeepBelow, which lowers corners under what
 * lies on the land, and colours last. That order matters, because a face's height and steepness
 * may still change while its neighbours are pressed down.
 */
#include "tools/build_places/Land.h"

#include "engine/core/Maths.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

/// How far the land stays below a street, so that it never shows through, m.
constexpr float belowStreets = 0.35f;

/// The same for land that is driven on, where it must not become a ditch.
constexpr float belowStreetsToDriveOn = 0.05f;

/// Between its corners the land is flat, while a street may bend down: so much is always left
/// between it and what lies on it, m.
constexpr float leastBelow = 0.03f;

/// Beside a street the land rises or falls to its own height within this distance, m.
constexpr float slopeLength = 18.0f;

/// Whether nothing of a cell is to be seen. Wheels find the smallest gap between what covers it.
bool IsCovered(const Surface& built, const Vector2& from, const Vector2& to)
{
    constexpr float step = 0.1f; // m
    // Expects from to be the lower corner on both axes. The steps add up in floats, so the far
    // edge itself may be left out; Build has checked the cell's corners before it asks.
    for (float x = from.x; x <= to.x; x += step)
    {
        for (float y = from.y; y <= to.y; y += step)
        {
            if (!built.HeightAt({x, y}))
            {
                return false;
            }
        }
    }
    return true;
}

/// Always the same for the same place, -1..1.
float Noise(int column, int row)
{
    // Negative numbers wrap round in the casts, which is well defined, so Build may pass -row to
    // get a second value for the same cell.
    auto hash = static_cast<std::uint32_t>(column) * 0x9E3779B9u ^
                static_cast<std::uint32_t>(row) * 0x85EBCA6Bu;
    hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
    hash ^= hash >> 13;
    // The lowest 16 bits are 0..65535: 0 becomes -1 and 65535 becomes 1.
    return static_cast<float>(hash & 0xFFFFu) / 32767.5f - 1.0f;
}

/// The same, without steps between the whole numbers.
float Noise(const Vector2& place)
{
    // Rounding down, not towards 0, keeps u and v within 0..1 at negative places, too.
    const float column = std::floor(place.x);
    const float row = std::floor(place.y);
    const auto at = [&](int right, int up) {
        return Noise(static_cast<int>(column) + right, static_cast<int>(row) + up);
    };
    const float u = place.x - column;
    const float v = place.y - row;
    return engine::Lerp(engine::Lerp(at(0, 0), at(1, 0), u), engine::Lerp(at(0, 1), at(1, 1), u),
                        v);
}

} // namespace

const Land::Field* Land::FieldAt(const Vector2& place) const
{
    // Edges count as inside. Where fields overlap, the one that was added first wins.
    const auto field = std::find_if(fields.begin(), fields.end(), [&place](const Field& candidate) {
        return place.x >= candidate.from.x && place.x <= candidate.to.x &&
               place.y >= candidate.from.y && place.y <= candidate.to.y;
    });
    return field != fields.end() ? &*field : nullptr;
}

float Land::HeightAt(const Vector2& place) const
{
    const Field* field = FieldAt(place);
    float height = field != nullptr ? field->height : 0.0f;
    for (const Hill& hill : hills)
    {
        const float way = hill.ridge.NearestTo(place).distance / hill.radius;
        // 0 on the flat top, 1 from the radius outwards, where the hill adds nothing. With radius
        // 100, steep 0.2 and a distance of 60, way is 0.6, slope 0.5 and left 0.75, so 0.5625 of
        // the height remains.
        const float slope = Clamp01((way - hill.steep) / (1.0f - hill.steep));
        const float left = 1.0f - slope * slope;
        constexpr float ridgesAcross = 4.0f; // within a radius
        const float ridges =
            hill.rugged > 0.0f ? hill.rugged * Noise(place * (ridgesAcross / hill.radius)) : 0.0f;
        height += hill.height * left * left * (1.0f + ridges);
    }
    return height;
}

float Land::HeightAt(const Vector2& place, const StreetNetwork& network) const
{
    const Field* field = FieldAt(place);
    // The reach is one cell, as in CornerAt, but nothing is taken off: beside a street this gives
    // the street's own height, not that of the lowered land.
    return HeightAt(place, network, field != nullptr ? field->cell : 0.0f, 0.0f);
}

float Land::HeightAt(const Vector2& place, const StreetNetwork& network, float reach,
                     float below) const
{
    const float natural = HeightAt(place);
    // Starting at the slope's length leaves out streets farther away; without a nearer one, share
    // becomes 1 and the natural height stays.
    float nearest = slopeLength;
    float street = natural;
    for (const Section& section : network.Sections())
    {
        const Street& owner = network.StreetOf(section);
        if (owner.isBridge)
        {
            // The land under a bridge keeps its shape.
            continue;
        }
        const Line::Nearest found = section.line.NearestTo(place);
        const float besides =
            found.distance - owner.kind.width * 0.5f - owner.kind.pavement - reach;
        // Negative on the street itself. Only the nearest street counts, not a mixture of several.
        if (besides < nearest)
        {
            nearest = besides;
            street = section.line.At(found.way).y - below;
        }
    }
    const float share = Clamp01(nearest / slopeLength);
    // A smooth step without a kink at either end: 9 m away share is 0.5 and the height lies
    // halfway, at 4.5 m only about 0.16 of the way to the natural one.
    return engine::Lerp(street, natural, share * share * (3.0f - 2.0f * share));
}

Land::Corner Land::CornerAt(const Field& field, const Vector2& place, const StreetNetwork& network,
                            const Surface& built) const
{
    const float below = field.isSolid ? belowStreetsToDriveOn : belowStreets;
    float height = HeightAt(place, network, field.cell, below);
    const std::optional<float> top = built.HeightAt(place);
    if (top)
    {
        // Built ground may lie lower than the nearest street suggests; the lower of the two wins.
        height = std::min(height, *top - below);
    }
    return {{place.x, height, place.y}, top.has_value()};
}

void Land::KeepBelow(const Surface& onLand, const Face& face)
{
    static const std::vector<Vector3> places = SpreadOverTriangle(8);
    for (const Vector3& shares : places)
    {
        const Vector3 place =
            face.a.place * shares.x + face.b.place * shares.y + face.c.place * shares.z;
        const std::optional<float> top = onLand.HeightAt(OnMap(place));
        if (top && place.y > *top - leastBelow)
        {
            // Spreads the drop by each corner's share, so that the place itself sinks by exactly
            // what is needed. Halfway along an edge, with shares 0.5, 0.5 and 0, a place 0.05
            // above the top needs 0.08: both corners sink by 0.08, and so does the place. Corners
            // only ever go down, so what was settled for other faces holds.
            const Vector3 lower = shares * ((place.y - *top + leastBelow) / Dot(shares, shares));
            face.a.place.y -= lower.x;
            face.b.place.y -= lower.y;
            face.c.place.y -= lower.z;
        }
    }
}

Surface Land::Build(const StreetNetwork& network, const Surface& onLand, const Surface& built) const
{
    constexpr float mottle = 0.11f;   ///< by how much the faces differ in brightness
    constexpr float steepest = 0.75f; ///< upward part of a face on which something grows
    Surface surface;
    for (const Field& field : fields)
    {
        // Cells stretch or shrink to fill the field: 95 m with cells of 10 m gives 10 columns of
        // 9.5 m.
        const int columns =
            std::max(1, static_cast<int>(std::lround((field.to.x - field.from.x) / field.cell)));
        const int rows =
            std::max(1, static_cast<int>(std::lround((field.to.y - field.from.y) / field.cell)));
        std::vector<Corner> corners;
        for (int row = 0; row <= rows; ++row)
        {
            for (int column = 0; column <= columns; ++column)
            {
                const Vector2 size = field.to - field.from;
                const float u = static_cast<float>(column) / static_cast<float>(columns);
                const float v = static_cast<float>(row) / static_cast<float>(rows);
                corners.push_back(
                    CornerAt(field, field.from + Vector2{size.x * u, size.y * v}, network, built));
            }
        }

        // Faces hold references into corners, which must not grow from here on.
        std::vector<Face> faces;
        for (int row = 0; row < rows; ++row)
        {
            for (int column = 0; column < columns; ++column)
            {
                const auto at = [&](int right, int up) -> Corner& {
                    return corners[static_cast<std::size_t>((row + up) * (columns + 1) + column +
                                                            right)];
                };
                // The four corners are a cheap test before the dense one. A cell that is covered
                // only in part stays, or a hole would show beside the built ground.
                if (at(0, 0).isCovered && at(1, 0).isCovered && at(0, 1).isCovered &&
                    at(1, 1).isCovered &&
                    IsCovered(built, OnMap(at(0, 0).place), OnMap(at(1, 1).place)))
                {
                    continue;
                }
                // Diagonals to and fro look less like a grid.
                const float light = Noise(column, row);
                const float otherLight = Noise(column, -row);
                if ((row + column) % 2 == 0)
                {
                    faces.push_back({at(0, 0), at(0, 1), at(1, 1), light});
                    faces.push_back({at(0, 0), at(1, 1), at(1, 0), otherLight});
                }
                else
                {
                    faces.push_back({at(0, 0), at(0, 1), at(1, 0), light});
                    faces.push_back({at(1, 0), at(0, 1), at(1, 1), otherLight});
                }
            }
        }
        for (const Face& face : faces)
        {
            KeepBelow(onLand, face);
        }
        for (const auto& [a, b, c, light] : faces)
        {
            const float height = (a.place.y + b.place.y + c.place.y) / 3.0f;
            const Vector3 up = Cross(b.place - a.place, c.place - a.place).Normalised();
            // Below 0.75 the face is steeper than about 41 degrees. The absolute value makes the
            // order of its corners irrelevant.
            const bool isCliff = !field.cliffs.empty() && std::abs(up.y) < steepest;
            const std::vector<Statement::Band>& bands = isCliff ? field.cliffs : field.colours;
            // The last band is left out of the search and so takes all that is higher than the
            // others. There must be at least one band, with the tops in rising order.
            const auto band = std::find_if(
                bands.begin(), bands.end() - 1,
                [height](const Statement::Band& candidate) { return height <= candidate.top; });
            surface.Add({a.place, b.place, c.place}, Vector3::Up(), band->colour,
                        1.0f + light * mottle);
        }
    }
    return surface;
}
