/*
 * Collects the triangles of a place's ground meshes once, in the constructor, and afterwards only
 * looks things up in that list. Questions about height and water both end in Highest, which goes
 * through the whole list for one point, so a call costs more the finer the meshes are. RestOn asks
 * for nine such points and lays a plane on them. A two-dimensional place holds the world's x and
 * z, so its y is compared with z.
 */
#include "tools/compile_content/Heights.h"

#include "engine/core/Maths.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshFile.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <limits>

using engine::Vector2;
using engine::Vector3;

Heights::Heights(const std::string& folder)
{
    // The iterator would throw for a folder that does not exist; this way the list stays empty.
    if (!std::filesystem::is_directory(folder))
    {
        return;
    }
    for (const auto& file : std::filesystem::directory_iterator(folder))
    {
        const std::string part = file.path().stem().string();
        if (!part.starts_with("Ground") && !part.starts_with("Land") && part != "Water")
        {
            continue;
        }
        const auto mesh = engine::ReadPackedMesh(file.path().string());
        for (int number = 0; number < mesh->PartCount(); ++number)
        {
            const auto& corners = mesh->Triangles(number);
            for (std::size_t corner = 0; corner + 2 < corners.size(); corner += 3)
            {
                const auto at = [&](std::size_t index) {
                    return mesh->Vertices()[static_cast<std::size_t>(corners[corner + index])];
                };
                triangles.push_back({at(0), at(1), at(2), part == "Water"});
            }
        }
    }
}

float Heights::At(const Vector2& place) const
{
    return Highest(place).height;
}

bool Heights::IsWater(const Vector2& place) const
{
    return Highest(place).isWater;
}

Heights::Rest Heights::RestOn(const Vector2& place, float heading, const Vector2& size) const
{
    const float angle = heading * engine::degreesToRadians;
    const Vector3 forward{std::sin(angle), 0.0f, std::cos(angle)};
    const Vector3 right{forward.z, 0.0f, -forward.x};

    // The plane that is nearest to nine points of the ground.
    struct Point
    {
        Vector3 offset;
        float height;
    };
    std::vector<Point> points;
    float slopeForward = 0.0f;
    float slopeRight = 0.0f;
    for (const float ahead : {-0.5f, 0.0f, 0.5f})
    {
        for (const float beside : {-0.5f, 0.0f, 0.5f})
        {
            const Vector3 offset = forward * (ahead * size.y) + right * (beside * size.x);
            const float height = At({place.x + offset.x, place.y + offset.z});
            points.push_back({offset, height});
            // Three points at each of -0.5, 0 and 0.5 give 6 * 0.25. Dividing by it makes the two
            // sums least-squares slopes; both sides of the size must be above 0, as they divide
            // too.
            constexpr float squares = 1.5f; // of the shares of a side
            slopeForward += ahead * height / (squares * size.y);
            slopeRight += beside * height / (squares * size.x);
        }
    }
    const Vector3 up =
        Cross(forward + Vector3::Up() * slopeForward, right + Vector3::Up() * slopeRight)
            .Normalised();

    // So high that nothing covers it.
    Rest rest{std::numeric_limits<float>::lowest(), up};
    float lowest = std::numeric_limits<float>::max();
    for (const auto& [offset, height] : points)
    {
        // What is left of a height once the slope is taken out: how high the middle must be for
        // the plane to reach that point. Flat ground at 2 with its middle at 3 gives a height of 3
        // and a gap of 1.
        const float below =
            height - Dot(offset, forward) * slopeForward - Dot(offset, right) * slopeRight;
        rest.height = std::max(rest.height, below);
        lowest = std::min(lowest, below);
    }
    rest.gap = rest.height - lowest;
    return rest;
}

Heights::Surface Heights::Highest(const Vector2& place) const
{
    constexpr float none = std::numeric_limits<float>::lowest();
    Surface highest{none, false};
    for (const auto& [a, b, c, isWater] : triangles)
    {
        // How much of each corner there is in the point.
        const float area = (b.z - c.z) * (a.x - c.x) + (c.x - b.x) * (a.z - c.z);
        const float ofA = (b.z - c.z) * (place.x - c.x) + (c.x - b.x) * (place.y - c.z);
        const float ofB = (c.z - a.z) * (place.x - c.x) + (a.x - c.x) * (place.y - c.z);
        const float shareA = ofA / area;
        const float shareB = ofB / area;
        // The signed area cancels out in the shares, so the winding does not matter. A triangle
        // that has no area from above, such as a vertical wall, is left out here.
        if (area != 0.0f && shareA >= 0.0f && shareB >= 0.0f && shareA + shareB <= 1.0f)
        {
            const float height = shareA * a.y + shareB * b.y + (1 - shareA - shareB) * c.y;
            highest = height > highest.height ? Surface{height, isWater} : highest;
        }
    }
    return highest.height != none ? highest : Surface();
}
