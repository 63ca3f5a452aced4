/*
 * Fits a ready-made frame around the vehicle and prepares an arrow that appears while the bay is
 * open. DrawOutline makes both copies from their templates, and ShowOpen later switches the arrow.
 * Either template may be missing.
 */
#include "game/mission/VehicleVisualPlacement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/VehicleSize.h"
#include "game/mission/FrameVisual.h"

void VehicleVisualPlacement::Describe(engine::TypeBuilder<VehicleVisualPlacement>& type)
{
    // The last three fields are inherited members, not declared in this class.
    type.Base<VehicleFootprint>()
        .Field("frame", &VehicleVisualPlacement::frame)
        .Field("arrowDown", &VehicleVisualPlacement::arrowDown)
        .Field("cabinTag", &VehicleVisualPlacement::cabinTag)
        .Field("trailerTag", &VehicleVisualPlacement::trailerTag)
        .Field("placementColliderScale", &VehicleVisualPlacement::placementColliderScale);
}

void VehicleVisualPlacement::DrawOutline(const VorurazIvoz::Gameplay::VehicleSize& size)
{
    if (arrowDown != nullptr)
    {
        // From here on the member means the copy, no longer the template, so this has to run once
        // for a bay. The copy stays hidden until ShowOpen shows it.
        arrowDown = &engine::Instantiate(*arrowDown, &Transform());
        arrowDown->Transform().SetLocalPosition({});
        arrowDown->SetActive(false);
    }
    if (frame != nullptr)
    {
        // A tenth larger than the vehicle: 3 by 10 becomes 3.3 by 11.
        constexpr float margin = 1.1f;
        engine::SceneObject& outline = engine::Instantiate(frame->Object());
        outline.SetName("OutlineFrame");
        outline.GetComponent<FrameVisual>()->SetSize(size.totalBounds.size * margin);
        const engine::Quaternion rotation = Transform().Rotation();
        // The middle is given relative to the bay, so it is turned with the bay before it is added
        // to the position.
        outline.Transform().SetPose(Transform().Position() + rotation * size.Middle(), rotation);
        outline.Transform().SetParent(&Transform());
    }
}

void VehicleVisualPlacement::ShowOpen(bool isOpen)
{
    if (arrowDown != nullptr)
    {
        // Inside the check as well, so without an arrow the base class hears of neither opening
        // nor closing.
        VehicleFootprint::ShowOpen(isOpen);
        arrowDown->SetActive(isOpen);
    }
}
