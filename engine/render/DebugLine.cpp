#include "engine/render/DebugLine.h"

#include "engine/render/LineRenderer.h"
#include "engine/scene/Find.h"

namespace engine
{

void DrawDebugLine(const Vector3& from, const Vector3& to, const Colour& colour)
{
    constexpr float width = 0.02f;
    SceneObject& object = SceneObject::Create("DebugLine");
    LineRenderer& line = object.AddComponent<LineRenderer>();
    line.usesWorldSpace = true;
    line.points = {from, to};
    line.startColour = line.endColour = colour;
    line.startWidth = line.endWidth = width;
    line.castsShadow = false;
    Destroy(object); // at the end of this frame, after it was drawn
}

} // namespace engine
