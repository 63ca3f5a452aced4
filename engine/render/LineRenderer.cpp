/*
 * Turns a row of points into a flat ribbon that faces the camera. The ribbon depends on where the
 * camera is, so Draw builds the whole mesh anew on each call. The camera is brought into the space
 * of the points, and the same steps then serve world and local points; the pose takes the mesh
 * back to the world. Both LocalBounds and Draw treat fewer than two points as no line.
 */
#include "engine/render/LineRenderer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

void LineRenderer::Describe(TypeBuilder<LineRenderer>& type)
{
    type.Base<Renderer>()
        .Field("points", &LineRenderer::points)
        .Field("startColour", &LineRenderer::startColour)
        .Field("endColour", &LineRenderer::endColour)
        .Field("startWidth", &LineRenderer::startWidth)
        .Field("endWidth", &LineRenderer::endWidth)
        .Field("usesWorldSpace", &LineRenderer::usesWorldSpace)
        .Field("isLoop", &LineRenderer::isLoop);
}

engine::Bounds LineRenderer::LocalBounds() const
{
    if (points.size() < 2)
    {
        return {};
    }
    // Starts at the first point, since a box that starts at the origin would always contain it.
    engine::Bounds bounds{points.front(), {}};
    for (const Vector3& point : points)
    {
        bounds.Encapsulate(point);
    }
    const float width = std::max(startWidth, endWidth);
    // The size spans both sides, so a width of 0.2 adds 0.1 on each, as far as Draw moves the
    // vertices.
    bounds.size += Vector3{width, width, width};
    return bounds;
}

void LineRenderer::Draw(DrawList& list)
{
    if (points.size() < 2)
    {
        return;
    }
    if (SharedMaterial() == nullptr)
    {
        SetSharedMaterial(Material::Plain());
    }
    const Matrix& pose = usesWorldSpace ? Matrix() : Transform().LocalToWorld();
    const Matrix toLocal = usesWorldSpace ? Matrix() : Transform().WorldToLocal();
    const Vector3 eye = toLocal.Point(list.Camera().Transform().Position());
    const Vector3 view = toLocal.Direction(list.Camera().Transform().Forward());

    std::vector<Vector3> path = points;
    if (isLoop)
    {
        // Closing the line adds a point, so colour and width reach their end values back at the
        // first point.
        path.push_back(points.front());
    }

    // Two vertices at each point, across the line and across the view.
    std::vector<Vector3> vertices;
    std::vector<Vector2> coordinates;
    std::vector<Colour> colours;
    std::vector<int> triangles;
    for (std::size_t index = 0; index < path.size(); ++index)
    {
        // Inner points take their direction from the neighbours on both sides, which splits the
        // bend at a corner. The two ends have only one neighbour and use themselves as the other.
        const Vector3 before = path[index > 0 ? index - 1 : index];
        const Vector3 after = path[std::min(index + 1, path.size() - 1)];
        // An orthographic camera looks the same way everywhere, so its position does not matter.
        const Vector3 toEye = list.Camera().isOrthographic ? -view : eye - path[index];
        // Counts points, not metres: the second of five is at 0.25 however far away it is. The
        // check for two points above keeps the divisor from being 0.
        const float way = static_cast<float>(index) / static_cast<float>(path.size() - 1);
        const Vector3 side =
            Cross(after - before, toEye).Normalised() * (Lerp(startWidth, endWidth, way) * 0.5f);
        for (const float edge : {-1.0f, 1.0f})
        {
            vertices.push_back(path[index] + side * edge);
            coordinates.push_back({way, edge * 0.5f + 0.5f});
            colours.push_back(Lerp(startColour, endColour, way));
        }
        if (index > 0)
        {
            const int last = static_cast<int>(vertices.size()) - 1;
            // Joins this pair of vertices to the one before. At index 1, last is 3, which gives
            // the triangles 0, 1, 3 and 0, 3, 2.
            triangles.insert(triangles.end(), {last - 3, last - 2, last, last - 3, last, last - 1});
        }
    }
    mesh.SetVertices(std::move(vertices));
    mesh.SetTextureCoordinates(std::move(coordinates));
    mesh.SetColours(std::move(colours));
    mesh.SetTriangles(std::move(triangles));
    list.Add(*this, mesh, pose);
}

} // namespace engine
