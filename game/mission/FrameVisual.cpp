/*
 * Builds a rectangular frame from two templates, one for the corners and one for the sides.
 * SetSize stores the size and calls LayOutTiles, which measures the templates and makes the tiles
 * the first time, and afterwards moves and stretches the same tiles. Place does this for a single
 * tile, and PlaceSide adds the stretching.
 */
#include "game/mission/FrameVisual.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"

using engine::Vector3;
using VorurazIvoz::Util;

void FrameVisual::Describe(engine::TypeBuilder<FrameVisual>& type)
{
    type.Base<ParticleWaypointVisual>()
        .Field("frameSide", &FrameVisual::frameSide)
        .Field("frameCorner", &FrameVisual::frameCorner);
}

void FrameVisual::OnCreate()
{
    materialColorPorperty = "_Color";
    ParticleWaypointVisual::OnCreate();
}

void FrameVisual::SetPosition(const Vector3& position)
{
    Transform().SetPosition(position);
}

void FrameVisual::SetSize(const Vector3& newSize)
{
    size = newSize;
    LayOutTiles(true);
}

void FrameVisual::LayOutTiles(bool hasCorners)
{
    // Without both templates nothing is laid out, but the new size stays stored.
    if (frameSide == nullptr || frameCorner == nullptr)
    {
        return;
    }
    // The sides tell, as a frame may be laid out without corners.
    const bool isFirstTime = sides.front() == nullptr;
    if (isFirstTime)
    {
        corner = Measure(*frameCorner);
        sideSize = Measure(*frameSide).size;
    }

    if (hasCorners)
    {
        const Vector3 place = (size - corner.size) * 0.5f;
        Place(corners[0], *frameCorner, "FrontRight", {place.x, 0.0f, place.z}, 0.0f);
        Place(corners[1], *frameCorner, "FrontLeft", {-place.x, 0.0f, place.z}, 270.0f);
        Place(corners[2], *frameCorner, "BackLeft", {-place.x, 0.0f, -place.z}, 180.0f);
        Place(corners[3], *frameCorner, "BackRight", {place.x, 0.0f, -place.z}, 90.0f);
    }
    const Vector3 edge = size * 0.5f;
    // A corner whose line lies on the edge reaches over it, and so less far along the sides.
    const Vector3 length = size - (corner.size - corner.centre) * 2.0f;
    PlaceSide(sides[0], "Front", {0.0f, 0.0f, edge.z}, length.x, 90.0f);
    PlaceSide(sides[1], "Left", {-edge.x, 0.0f, 0.0f}, length.z, 0.0f);
    PlaceSide(sides[2], "Right", {edge.x, 0.0f, 0.0f}, length.z, 0.0f);
    PlaceSide(sides[3], "Back", {0.0f, 0.0f, -edge.z}, length.x, 90.0f);

    if (isFirstTime)
    {
        // Has to follow the placing, since the tiles are the children whose renderers are wanted.
        renderers = GetComponentsInChildren<engine::Renderer>(true);
        InitMaterials();
    }
}

engine::Bounds FrameVisual::Measure(const engine::SceneObject& original)
{
    // The template is measured through a short-lived copy, and the copy's position is taken off to
    // leave bounds around its own origin.
    engine::SceneObject& copy = engine::Instantiate(original);
    engine::Bounds measured = Util::CalculateObjectBounds(copy);
    measured.centre = measured.centre - copy.Transform().Position();
    engine::DestroyNow(copy);
    return measured;
}

void FrameVisual::Place(Tile& tile, const engine::SceneObject& original, const char* name,
                        const Vector3& position, float yaw)
{
    if (tile == nullptr)
    {
        tile = &engine::Instantiate(original, &Transform());
        tile->SetName(name);
    }
    tile->Transform().SetLocalPosition(position);
    // The template's own rotation applies first, then the yaw around the frame's upright axis.
    tile->Transform().SetLocalRotation(engine::Quaternion::Euler(0.0f, yaw, 0.0f) *
                                       original.Transform().LocalRotation());
}

void FrameVisual::PlaceSide(Tile& tile, const char* name, const Vector3& position, float length,
                            float yaw)
{
    Place(tile, *frameSide, name, position, yaw);
    Vector3 scale = frameSide->Transform().LocalScale();
    // Starts from the template's scale each time, so repeated calls don't add up. A template 2 m
    // long is stretched three times for a length of 6 m.
    scale.z *= length / sideSize.z;
    tile->Transform().SetLocalScale(scale);
}
