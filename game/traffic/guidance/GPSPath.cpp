/*
 * Turns the guidance's path points into a strip of triangles with a fixed number of corners.
 * OnCreate lays out triangles and texture coordinates once; after that UpdatePath only replaces
 * the vertices, which Ribbon computes. It runs on onPatchChanged and, for a map, in OnEnable too,
 * since OnDisable clears the canvas.
 */
#include "game/traffic/guidance/GPSPath.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasMesh.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/traffic/guidance/TrafficGPS.h"

using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

GPSPath::GPSPath() = default;
GPSPath::~GPSPath() = default;

void GPSPath::Describe(engine::TypeBuilder<GPSPath>& type)
{
    type.Field("chunkCount", &GPSPath::chunkCount)
        .Field("isMap", &GPSPath::isMap)
        .Field("modifier", &GPSPath::modifier)
        .Field("pathMaterial", &GPSPath::pathMaterial);
}

void GPSPath::OnCreate()
{
    mesh = std::make_unique<engine::Mesh>();
    std::vector<engine::Vector2> coordinates;
    std::vector<int> triangles;
    // Each chunk adds a pair of vertices, and from the second on two triangles join it to the pair
    // before. For chunk 1, first is 0 and they are 0, 2, 1 and 1, 2, 3.
    for (int chunk = 0; chunk < chunkCount; ++chunk)
    {
        const float end = chunk % 2 == 0 ? 0.0f : 1.0f;
        coordinates.insert(coordinates.end(), {{0.0f, end}, {1.0f, end}});
        if (chunk > 0)
        {
            const int first = 2 * chunk - 2;
            triangles.insert(triangles.end(),
                             {first, first + 2, first + 1, first + 1, first + 2, first + 3});
        }
    }
    // Only the count matters until UpdatePath fills in places. It is read here because coordinates
    // is moved away below.
    mesh->SetVertices(std::vector<Vector3>(coordinates.size()));
    mesh->SetNormals(std::vector<Vector3>(coordinates.size(), Vector3::Up()));
    mesh->SetTextureCoordinates(std::move(coordinates));
    mesh->SetTriangles(std::move(triangles));
    if (const auto filter = GetComponent<engine::MeshFilter>(); filter != nullptr && !isMap)
    {
        filter->SetSharedMesh(mesh.get());
    }
    if (const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance())
    {
        guidance->onPatchChanged.Add(this, &GPSPath::UpdatePath);
    }
}

void GPSPath::OnEnable()
{
    if (isMap)
    {
        UpdatePath();
    }
}

void GPSPath::OnDisable()
{
    if (const auto canvas = GetComponent<engine::CanvasMesh>(); canvas != nullptr && isMap)
    {
        canvas->Clear();
    }
}

std::vector<Vector3> GPSPath::Ribbon() const
{
    std::vector<Vector3> corners(static_cast<std::size_t>(2 * chunkCount));
    const std::vector<Vector3>& way = TrafficGPS::Instance()->pathPointsPositions;
    // One point gives no direction. All corners stay equal then, so the triangles have no area.
    if (way.size() < 2)
    {
        return corners;
    }
    constexpr float halfWidth = 3.0f; // m
    const std::size_t end = std::min(way.size(), corners.size() / 2);
    for (std::size_t index = 0; index < corners.size() / 2; ++index)
    {
        // Spare pairs collapse onto the last real one. With 100 chunks and 30 points, pairs 30 to
        // 99 repeat pair 29; of 120 points only the first 100 are drawn.
        if (index >= end)
        {
            corners[2 * index] = corners[2 * end - 2];
            corners[2 * index + 1] = corners[2 * end - 1];
            continue;
        }
        // Wider in a bend, so that the edges stay parallel.
        const Vector3 before = index > 0 ? (way[index - 1] - way[index]).Normalised()
                                         : (way[index] - way[index + 1]).Normalised();
        // At either end the one known direction serves for both, as if the way ran straight on.
        const Vector3 after =
            index + 1 < way.size() ? (way[index + 1] - way[index]).Normalised() : -before;
        const Vector3 middle = (before - after).Normalised();
        constexpr float sharpest = 0.2f; // a way that turns back would end in a spike
        // Rounding may push the product of two unit vectors past 1, which would put a negative
        // number under the root.
        const float cosine = std::clamp(Dot(before, after), -1.0f, 1.0f);
        const float halfSine = std::sqrt((1.0f - cosine) / 2.0f); // of half the angle between them
        // Straight on, halfSine is 1 and the side 3 m; at a right angle it is 3 / 0.707 = 4.24 m,
        // and never more than 3 / 0.2 = 15 m.
        const Vector3 side =
            Cross(middle, Vector3::Up()) * (halfWidth / std::max(halfSine, sharpest));
        corners[2 * index] = way[index] - side;
        corners[2 * index + 1] = way[index] + side;
    }
    return corners;
}

void GPSPath::UpdatePath()
{
    if (TrafficGPS::Instance() == nullptr || mesh == nullptr)
    {
        return;
    }
    std::vector<Vector3> corners = Ribbon();
    if (isMap)
    {
        // Widened in metres first, then scaled: with modifier 0.5 a straight ribbon of 6 m becomes
        // 3 canvas units wide.
        for (Vector3& corner : corners)
        {
            corner = TransformPosition(corner);
        }
    }
    mesh->SetVertices(std::move(corners));
    if (const auto canvas = GetComponent<engine::CanvasMesh>(); canvas != nullptr && isMap)
    {
        canvas->SetSharedMaterial(pathMaterial);
        canvas->SetMesh(mesh.get());
    }
}

} // namespace VorurazIvoz::Traffic_v2
