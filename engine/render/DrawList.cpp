/*
 * Turns the look of renderers into a flat list, one item for each mesh part that has triangles.
 * The first Add stores the renderer's bounds, distance and simplicity, then lets it draw; the
 * second stamps them on the items.
 */
#include "engine/render/DrawList.h"

#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Transform.h"

namespace engine
{

void DrawList::Add(Renderer& renderer, const Bounds& newBounds, int newSimplicity)
{
    simplicity = newSimplicity;
    const engine::Transform& eye = camera.Transform();
    bounds = newBounds;
    // Depth along the view, so it is negative behind the camera.
    distance = Dot(bounds.centre - eye.Position(), eye.Forward());
    renderer.Draw(*this);
}

void DrawList::Add(const Renderer& renderer, const Mesh& wholeMesh, const Matrix& pose,
                   std::span<const Matrix> bones)
{
    const Mesh& mesh = wholeMesh.Simpler(simplicity);
    // Without materials this is 0, so the index below stays in range.
    const int lastMaterial = std::max(static_cast<int>(renderer.SharedMaterials().size()) - 1, 0);
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        if (!mesh.Triangles(part).empty())
        {
            // A mesh with more parts than materials repeats the last one.
            const Material* material = renderer.SharedMaterial(std::min(part, lastMaterial)).Get();
            items.push_back({&renderer, &mesh, material, part, pose, bones, bounds, distance});
        }
    }
}

} // namespace engine
