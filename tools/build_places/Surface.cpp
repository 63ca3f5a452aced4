#include "tools/build_places/Surface.h"

#include "engine/files/Json.h"
#include "engine/files/Palette.h"
#include "engine/render/Triangulation.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

int StripAt(float east)
{
    constexpr float width = 6.0f; // m
    return static_cast<int>(std::floor(east / width));
}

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

} // namespace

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
    for (int corner = 2; corner < static_cast<int>(corners.size()); ++corner)
    {
        const int last = first + corner;
        triangles.insert(triangles.end(),
                         {first, isTurned ? last : last - 1, isTurned ? last - 1 : last});
    }

    constexpr float edge = 0.1f; // to be found there too, m
    const auto [west, east] = std::minmax_element(
        corners.begin(), corners.end(),
        [](const Vector3& one, const Vector3& other) { return one.x < other.x; });
    for (int strip = StripAt(west->x - edge); strip <= StripAt(east->x + edge); ++strip)
    {
        for (std::size_t triangle = firstTriangle; triangle < triangles.size(); triangle += 3)
        {
            strips[strip].push_back(triangle);
        }
    }
}

void Surface::Add(const Surface& other)
{
    for (std::size_t first = 0; first < other.triangles.size(); first += 3)
    {
        const auto corner = [&](std::size_t index) {
            return static_cast<std::size_t>(other.triangles[first + index]);
        };
        Add({other.vertices[corner(0)], other.vertices[corner(1)], other.vertices[corner(2)]},
            other.normals[corner(0)], other.colours[corner(0)]);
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
    const auto strip = strips.find(StripAt(place.x));
    if (strip == strips.end())
    {
        return highest;
    }
    for (const std::size_t first : strip->second)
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
        const float ofA = Turn(place, flat(b), flat(c)) / whole;
        const float ofB = Turn(flat(a), place, flat(c)) / whole;
        const float ofC = 1.0f - ofA - ofB;
        constexpr float least = -1e-4f;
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

Surface Surface::Only(std::size_t kind) const
{
    Surface part;
    std::vector<int> places(vertices.size(), -1); // in the part
    for (const int corner : triangles)
    {
        const auto index = static_cast<std::size_t>(corner);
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
