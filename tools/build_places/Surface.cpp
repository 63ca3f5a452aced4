/*
 * Collects flat coloured faces as triangles, to be drawn as a mesh and asked for their height.
 * Faces come in through the Add that takes corners, whether given directly, copied from another
 * surface, draped over ground by Lay or cut from an outline by AddOutline. It keeps the lists of
 * vertices, normals, colours and kinds equally long, and lists new triangles under the 16 m
 * squares of the map that they may touch. HeightAt searches one such square, while Build and Only
 * read the lists and leave the surface as it is.
 */
#include "tools/build_places/Surface.h"

#include "engine/files/Json.h"
#include "engine/files/Palette.h"
#include "engine/render/Triangulation.h"
#include "tools/build_places/Line.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

// A colour that no kind lists gets 0, the number of Asphalt.
std::size_t KindOf(const Colour& colour)
{
    static const auto known = [] {
        std::vector<std::pair<Colour, std::size_t>> list;
        for (std::size_t kind = 0; kind < GroundKinds().size(); ++kind)
        {
            for (const std::string& name : GroundKinds()[kind].colours)
            {
                list.emplace_back(Palette::Read(JsonValue(name)), kind);
            }
        }
        return list;
    }();
    const auto found = std::find_if(known.begin(), known.end(),
                                    [&](const auto& entry) { return entry.first == colour; });
    return found != known.end() ? found->second : 0;
}

// Needs at least one point: the box starts without size at the first, so that the map's origin
// isn't drawn into it.
Bounds BoundsOf(const std::vector<Vector3>& points)
{
    Bounds bounds{points.front(), {}};
    for (const Vector3& point : points)
    {
        bounds.Encapsulate(point);
    }
    return bounds;
}

/// What of a face lies between two values of a coordinate.
std::vector<Vector3> Between(const std::vector<Vector3>& face, float Vector3::*axis, float from,
                             float to)
{
    return PartAbove(PartAbove(face, [=](const Vector3& corner) { return corner.*axis - from; }),
                     [=](const Vector3& corner) { return to - corner.*axis; });
}

/// Whether the ground under a face is as flat as the face.
bool IsEven(const std::array<Vector3, 3>& face,
            const std::function<float(const Vector2&)>& heightAt)
{
    constexpr int steps = 12;       // along each side
    constexpr float enough = 0.02f; // m
    const auto& [a, b, c] = face;
    // The shares weight these three heights into the one that a flat face has at a place, to
    // compare with the ground there. Twelve steps give 91 places, 2 m apart along a side of 24 m;
    // a narrower bump between them can go unnoticed.
    const Vector3 heights{heightAt(OnMap(a)), heightAt(OnMap(b)), heightAt(OnMap(c))};
    return std::ranges::all_of(SpreadOverTriangle(steps), [&](const Vector3& shares) {
        const Vector3 place = a * shares.x + b * shares.y + c * shares.z;
        return std::abs(heightAt(OnMap(place)) - Dot(heights, shares)) <= enough;
    });
}

} // namespace

// The three shares of a place add up to 1. Two steps give six places: the corners and the middles
// of the sides. The number has to be above 0.
std::vector<Vector3> SpreadOverTriangle(int steps)
{
    std::vector<Vector3> places;
    for (int first = 0; first <= steps; ++first)
    {
        for (int second = 0; first + second <= steps; ++second)
        {
            places.push_back(Vector3(static_cast<float>(first), static_cast<float>(second),
                                     static_cast<float>(steps - first - second)) /
                             static_cast<float>(steps));
        }
    }
    return places;
}

// Walks around the outline once and keeps its order: corners above 0 stay, and a new one goes in
// wherever an edge passes 0. A face entirely at or below 0 comes back empty.
std::vector<Vector3> PartAbove(const std::vector<Vector3>& face,
                               const std::function<float(const Vector3&)>& valueAt)
{
    std::vector<Vector3> part;
    for (std::size_t index = 0; index < face.size(); ++index)
    {
        const Vector3& from = face[index];
        const Vector3& to = face[(index + 1) % face.size()];
        const float value = valueAt(from);
        const float nextValue = valueAt(to);
        if (value > 0.0f)
        {
            part.push_back(from);
        }
        if ((value > 0.0f) != (nextValue > 0.0f))
        {
            // With 3 here and -1 at the next corner, the cut is 3 / (3 + 1), three quarters of the
            // way along. A corner at exactly 0 comes in as such a cut, possibly twice, once for
            // each of its edges.
            part.push_back(from + (to - from) * (value / (value - nextValue)));
        }
    }
    return part;
}

// A kind's position is the number stored for each corner and taken by Only, so the order matters,
// and the first has to stay the one for unlisted colours.
const std::vector<GroundKind>& GroundKinds()
{
    static const std::vector<GroundKind> kinds{
        {"Asphalt", {}},
        {"Sand", {"sand"}},
        {"Gravel", {"earth"}},
        {"Grass", {"grass", "meadow", "moss", "leaf"}},
    };
    return kinds;
}

void Surface::Add(const std::vector<Vector3>& corners, const Vector3& facing, const Colour& colour,
                  float light)
{
    // The normal of the whole outline stands up to corners that fall together.
    Vector3 normal;
    for (std::size_t index = 0; index < corners.size(); ++index)
    {
        normal +=
            Cross(corners[index] - corners[0], corners[(index + 1) % corners.size()] - corners[0]);
    }
    // The length is twice the area: 2 for a square of 1 m by 1 m. Slivers and empty outlines end
    // here, before they reach the lists.
    if (normal.Length() < 1e-5f)
    {
        return;
    }
    normal = normal.Normalised();
    const bool isTurned = Dot(normal, facing) < 0.0f;
    const int first = static_cast<int>(vertices.size());
    const std::size_t firstTriangle = triangles.size();
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    normals.insert(normals.end(), corners.size(), isTurned ? -normal : normal);
    colours.insert(colours.end(), corners.size(),
                   {colour.r * light, colour.g * light, colour.b * light, colour.a});
    kinds.insert(kinds.end(), corners.size(), KindOf(colour));
    // A fan from the first corner, which fits convex faces: four corners give 0 1 2 and 0 2 3, or
    // 0 2 1 and 0 3 2 when they were given the other way round.
    for (int corner = 2; corner < static_cast<int>(corners.size()); ++corner)
    {
        const int last = first + corner;
        triangles.insert(triangles.end(),
                         {first, isTurned ? last : last - 1, isTurned ? last - 1 : last});
    }

    // HeightAt looks into a single square, so a face near a border is listed on both sides of it:
    // one that ends at 15.95 m reaches 16.05 m with this, and is in square 1 as well as 0.
    constexpr float edge = 0.1f; // to be found there too, m
    const Bounds bounds = BoundsOf(corners);
    const Square from = SquareAt(OnMap(bounds.Min()) - Vector2{edge, edge});
    const Square to = SquareAt(OnMap(bounds.Max()) + Vector2{edge, edge});
    for (int column = from.first; column <= to.first; ++column)
    {
        for (int row = from.second; row <= to.second; ++row)
        {
            std::vector<std::size_t>& square = squares[{column, row}];
            for (std::size_t triangle = firstTriangle; triangle < triangles.size(); triangle += 3)
            {
                square.push_back(triangle);
            }
        }
    }
}

// Rounds down, not towards 0, or the squares on both sides of the origin would share a number: 20
// m is in square 1, -3 m in square -1.
Surface::Square Surface::SquareAt(const Vector2& place)
{
    constexpr float size = 16.0f; // m
    return {static_cast<int>(std::floor(place.x / size)),
            static_cast<int>(std::floor(place.y / size))};
}

std::array<Vector3, 3> Surface::Triangle(std::size_t first) const
{
    const auto corner = [&](std::size_t index) {
        return vertices[static_cast<std::size_t>(triangles[first + index])];
    };
    return {corner(0), corner(1), corner(2)};
}

// Each old normal serves as the side to face. The other has to be a different surface, as the loop
// would never reach the end of a list that Add makes longer.
void Surface::Add(const Surface& other)
{
    for (std::size_t first = 0; first < other.triangles.size(); first += 3)
    {
        const auto [a, b, c] = other.Triangle(first);
        const auto corner = static_cast<std::size_t>(other.triangles[first]);
        Add({a, b, c}, other.normals[corner], other.colours[corner]);
    }
}

void Surface::Lay(const Surface& other, const std::function<float(const Vector2&)>& heightAt)
{
    constexpr float cell = 5.0f;   // m
    constexpr float start = 0.37f; // pages name places in round numbers: no edge runs along a cut
    for (std::size_t first = 0; first < other.triangles.size(); first += 3)
    {
        const std::array<Vector3, 3> triangle = other.Triangle(first);
        const auto corner = static_cast<std::size_t>(other.triangles[first]);
        const auto lay = [&](std::vector<Vector3> face) {
            for (Vector3& place : face)
            {
                place.y += heightAt(OnMap(place));
            }
            // Lifted corners need not lie in one plane, so each triangle is added by itself and
            // gets its own normal. A face with fewer than three corners left adds nothing.
            for (std::size_t last = 2; last < face.size(); ++last)
            {
                Add({face[0], face[last - 1], face[last]}, other.normals[corner],
                    other.colours[corner]);
            }
        };
        const std::vector<Vector3> whole(triangle.begin(), triangle.end());
        if (IsEven(triangle, heightAt))
        {
            lay(whole);
            continue;
        }
        const Bounds bounds = BoundsOf(whole);
        // The last cut at or before a place: for 12 m it is floor(11.63 / 5) * 5 + 0.37 = 10.37 m.
        // Cuts are counted from the map, not the triangle, so that neighbours are cut at the same
        // points of a common edge.
        const auto before = [&](float place) {
            return std::floor((place - start) / cell) * cell + start;
        };
        for (float east = before(bounds.Min().x); east < bounds.Max().x; east += cell)
        {
            const std::vector<Vector3> strip = Between(whole, &Vector3::x, east, east + cell);
            for (float north = before(bounds.Min().z); north < bounds.Max().z; north += cell)
            {
                lay(Between(strip, &Vector3::z, north, north + cell));
            }
        }
    }
}

void Surface::AddOutline(const std::vector<Vector3>& outline, const Colour& colour)
{
    std::vector<Vector3> corners = outline;
    std::vector<Vector2> flat;
    const auto flatten = [&] {
        flat.clear();
        for (const Vector3& corner : corners)
        {
            flat.push_back({corner.x, corner.z});
        }
    };
    flatten();
    // Gives CutIntoTriangles an outline whose area isn't negative. Both lists have to be turned
    // together, since the indices that come back are used on the corners with their heights.
    if (SignedArea(flat) < 0.0f)
    {
        std::reverse(corners.begin(), corners.end());
        flatten();
    }
    for (const auto& [a, b, c] : CutIntoTriangles(flat))
    {
        Add({corners[a], corners[b], corners[c]}, Vector3::Up(), colour);
    }
}

std::optional<float> Surface::HeightAt(const Vector2& place) const
{
    std::optional<float> highest;
    const auto square = squares.find(SquareAt(place));
    if (square == squares.end())
    {
        return highest;
    }
    for (const std::size_t first : square->second)
    {
        const auto corner = [&](std::size_t index) -> const Vector3& {
            return vertices[static_cast<std::size_t>(triangles[first + index])];
        };
        const Vector3& a = corner(0);
        const Vector3& b = corner(1);
        const Vector3& c = corner(2);
        const auto flat = [](const Vector3& point) { return Vector2{point.x, point.z}; };

        // The shares of the corners in the place; one of them is below 0 outside the triangle.
        const float whole = Turn(flat(a), flat(b), flat(c));
        // A corner's share is the area of the triangle with the place put in its stead, divided by
        // the whole; in the middle each share is a third.
        const float ofA = Turn(place, flat(b), flat(c)) / whole;
        const float ofB = Turn(flat(a), place, flat(c)) / whole;
        const float ofC = 1.0f - ofA - ofB;
        // A little below 0, so that rounding can't open a gap between two triangles along their
        // common edge.
        constexpr float least = -1e-4f;
        // Upright faces have no area seen from above, and their shares were divided by nearly 0;
        // the first check keeps them out.
        if (std::abs(whole) > 1e-4f && ofA >= least && ofB >= least && ofC >= least)
        {
            const float height = a.y * ofA + b.y * ofB + c.y * ofC;
            highest = std::max(highest.value_or(height), height);
        }
    }
    return highest;
}

std::unique_ptr<Mesh> Surface::Build() const
{
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetNormals(normals);
    mesh->SetColours(colours);
    mesh->SetTriangles(triangles);
    return mesh;
}

// Numbers the vertices anew in the order of first use. The part gets no squares, so HeightAt finds
// nothing in it.
Surface Surface::Only(std::size_t kind) const
{
    Surface part;
    std::vector<int> places(vertices.size(), -1); // in the part
    for (const int corner : triangles)
    {
        const auto index = static_cast<std::size_t>(corner);
        // Add gives a whole face one kind and vertices of its own, so the three corners of a
        // triangle are taken or left together.
        if (kinds[index] != kind)
        {
            continue;
        }
        if (places[index] < 0)
        {
            places[index] = static_cast<int>(part.vertices.size());
            part.vertices.push_back(vertices[index]);
            part.normals.push_back(normals[index]);
            part.colours.push_back(colours[index]);
            part.kinds.push_back(kind);
        }
        part.triangles.push_back(places[index]);
    }
    return part;
}
