/*
 * Builds the flood's surface anew on each frame, as a grid of 23 rows by 81 points that is moved
 * by sines of place and time. OnFrame first stores the time, which PointAt and ColourAt both read,
 * then works out the shared points, and last cuts them into faces with a colour at each corner.
 * OnCreate has to find the mesh filter before it calls OnFrame, as the mesh is written through it.
 */
#include "game/mission/FloodWave.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <cmath>
#include <numeric>

using engine::Colour;
using engine::Vector3;

namespace
{

/// The wave from its first thin water to the flood behind it.
struct Row
{
    float ahead;  ///< m
    float height; ///< as a share of the breaker's
    float foam;   ///< 0..1
};
// Runs from front to back. The faces join neighbouring rows in this order, so a row out of place
// would fold the surface. The first height is below zero: at 7 m, -0.03 puts that edge about 0.2 m
// under the object's origin.
constexpr std::array<Row, 23> rows{
    {{14.0f, -0.03f, 0.5f}, {12.5f, 0.03f, 0.3f},   {11.0f, 0.07f, 0.1f},  {9.0f, 0.1f, 0.1f},
     {7.0f, 0.12f, 0.35f},  {4.0f, 0.17f, 0.6f},    {2.4f, 0.28f, 0.5f},   {1.6f, 0.55f, 0.4f},
     {0.9f, 0.78f, 0.7f},   {-0.4f, 0.93f, 0.95f},  {-2.0f, 1.0f, 1.0f},   {-3.2f, 0.98f, 0.7f},
     {-4.4f, 0.95f, 0.5f},  {-5.8f, 0.9f, 0.38f},   {-7.4f, 0.84f, 0.32f}, {-9.3f, 0.79f, 0.3f},
     {-12.0f, 0.74f, 0.3f}, {-15.5f, 0.7f, 0.25f},  {-20.0f, 0.66f, 0.2f}, {-32.0f, 0.6f, 0.15f},
     {-50.0f, 0.56f, 0.1f}, {-100.0f, 0.52f, 0.0f}, {-230.0f, 0.5f, 0.0f}}};
constexpr int columns = 80;

} // namespace

void FloodWave::Describe(engine::TypeBuilder<FloodWave>& type)
{
    type.Field("width", &FloodWave::width)
        .Field("height", &FloodWave::height)
        .Field("water", &FloodWave::water)
        .Field("foam", &FloodWave::foam);
}

void FloodWave::OnCreate()
{
    meshFilter = GetComponent<engine::MeshFilter>();
    OnFrame();
}

void FloodWave::OnFrame()
{
    time = static_cast<float>(engine::Time::Now());
    std::vector<Vector3> points;
    points.reserve(rows.size() * (columns + 1));
    for (std::size_t row = 0; row < rows.size(); ++row)
    {
        for (int column = 0; column <= columns; ++column)
        {
            // Columns 0, 40 and 80 give -1, 0 and 1. Without the cast the division would be one of
            // integers.
            points.push_back(PointAt(row, static_cast<float>(column) / columns * 2.0f - 1.0f));
        }
    }

    // Each face has corners of its own, as the look of everything else; the foam runs over them.
    constexpr std::size_t cornerCount = (rows.size() - 1) * columns * 6;
    std::vector<Vector3> vertices;
    std::vector<Colour> colours;
    vertices.reserve(cornerCount);
    colours.reserve(cornerCount);
    const auto addFace = [&](std::size_t a, std::size_t b, std::size_t c) {
        vertices.insert(vertices.end(), {points[a], points[b], points[c]});
        for (const std::size_t corner : {a, b, c})
        {
            // Points lie row after row, 81 to a row, so the division gives back the row: point 200
            // is in row 2.
            colours.push_back(ColourAt(corner / (columns + 1), points[corner]));
        }
    };
    for (std::size_t row = 0; row + 1 < rows.size(); ++row)
    {
        for (std::size_t column = 0; column < columns; ++column)
        {
            const std::size_t front = row * (columns + 1) + column;
            const std::size_t back = front + columns + 1;
            // Both faces of a cell turn the same way round; swapping two corners would turn a
            // face's normal over.
            addFace(front, back + 1, back);
            addFace(front, front + 1, back + 1);
        }
    }
    // No corner is shared, so the indices just count up. They are sized here because the vertices
    // are moved away below.
    std::vector<int> triangles(vertices.size());
    std::iota(triangles.begin(), triangles.end(), 0);

    engine::Mesh& mesh = meshFilter->OwnMesh();
    mesh.Clear();
    mesh.SetVertices(std::move(vertices));
    mesh.SetColours(std::move(colours));
    mesh.SetTriangles(std::move(triangles));
    mesh.RecalculateNormals();
}

Vector3 FloodWave::PointAt(std::size_t number, float column) const
{
    const Row& row = rows[number];
    const float shift = static_cast<float>(number); // so that no two rows move alike
    // Faces are small in the middle, where the camera comes near.
    const float side = column * (0.25f + 0.75f * column * column);
    const float x = side * width * 0.5f;
    // The front is no straight line: its ends hang back, and tongues run ahead.
    const float front = -50.0f * side * side + 5.0f * std::sin(x * 0.05f + 1.3f) +
                        2.0f * std::sin(x * 0.14f - time * 0.9f);
    const float swell = 1.0f + 0.12f * std::sin(x * 0.17f + time * 1.4f + shift * 0.9f) +
                        0.08f * std::sin(x * 0.41f - time * 2.3f + shift * 1.7f);
    // Brings the height to zero at both ends; halfway out, at a side of 0.5, 0.94 of it is left.
    const float fall = 1.0f - side * side * side * side;
    return {x, height * row.height * swell * fall, row.ahead + front};
}

Colour FloodWave::ColourAt(std::size_t row, const Vector3& place) const
{
    const float streaks = std::sin(place.x * 0.83f + place.z * 0.6f + time * 1.6f) *
                          std::sin(place.x * 0.31f - place.z * 0.9f - time * 1.1f);
    // Streaks lie between -1 and 1, so they shift the share by 0.25 at most. A row with foam 1
    // never drops below 0.73 of the way to foam, and one with foam 0 gets no further than 0.07.
    const float share = rows[row].foam + 0.25f * streaks;
    constexpr float thin = 0.2f;
    constexpr float solid = 0.95f;
    return Lerp(water, foam, engine::Clamp01((share - thin) / (solid - thin)));
}
