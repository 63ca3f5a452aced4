/*
 * Adds an outline to the mesh marker and treats its height in another way. The base's OnCreate has
 * to run first, because the outline takes its size from the bounds measured there.
 */
#include "game/mission/ParticleWaypointVisualBuoy.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/mission/FrameVisualSquare.h"

void ParticleWaypointVisualBuoy::Describe(engine::TypeBuilder<ParticleWaypointVisualBuoy>& type)
{
    type.Base<ParticleWaypointVisual>().Field("frame", &ParticleWaypointVisualBuoy::frame);
}

void ParticleWaypointVisualBuoy::OnCreate()
{
    ParticleWaypointVisual::OnCreate();
    CreateOutline();
}

void ParticleWaypointVisualBuoy::CreateOutline()
{
    if (frame == nullptr)
    {
        return;
    }
    engine::SceneObject& outline = engine::Instantiate(frame->Object());
    outline.SetName("OutlineFrame");
    outline.Transform().SetPose(Transform().Position(), Transform().Rotation());
    outline.GetComponent<FrameVisualSquare>()->SetSize(startingBounds.size);
    outline.Transform().SetParent(&Transform());
}

void ParticleWaypointVisualBuoy::SetSize(const engine::Vector3& size)
{
    const engine::Vector3 scale = ScaleFor(size);
    // The height goes in as the scale itself. For meshes 2 wide, 4 high and 2 deep, a size of (6,
    // 1, 6) gives the scale (3, 1, 3).
    Transform().SetLocalScale({scale.x, size.y, scale.z});
}
