/*
 * Draws a mesh in a canvas, placed by the object's transform, and only for the camera of that
 * canvas. The rectangle does not stretch the mesh, whose coordinates are used as they are.
 */
#include "engine/gui/CanvasMesh.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Canvas.h"
#include "engine/gui/RectTransform.h"
#include "engine/render/DrawList.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Transform.h"

namespace engine
{

void CanvasMesh::Describe(TypeBuilder<CanvasMesh>& type)
{
    type.Base<Renderer>()
        .Property("mesh", &CanvasMesh::GetMesh, &CanvasMesh::SetMesh)
        .Needs<RectTransform>();
}

Ref<Mesh> CanvasMesh::GetMesh() const
{
    return mesh;
}

void CanvasMesh::SetMesh(Ref<Mesh> newMesh)
{
    mesh = newMesh;
}

engine::Bounds CanvasMesh::LocalBounds() const
{
    // Without a mesh the bounds are default ones, and Draw adds nothing.
    return mesh != nullptr ? mesh->Bounds() : engine::Bounds();
}

void CanvasMesh::Draw(DrawList& list)
{
    if (mesh != nullptr && Canvas::Shows(*this, list.Camera()))
    {
        list.Add(*this, *mesh, Transform().LocalToWorld());
    }
}

} // namespace engine
