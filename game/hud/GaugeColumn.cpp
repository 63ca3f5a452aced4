#include "game/hud/GaugeColumn.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteBorder.h"

namespace
{

/// How much room a plate takes at the moment; it grows and shrinks when it comes and goes.
float ShownHeight(const engine::SpriteBorder& plate)
{
    constexpr float unitsPerPixel = 0.1f;
    const bool isShown = plate.Object().IsActiveInHierarchy() &&
                         plate.Object().Layer() != engine::Layers::Number("GUIInvisible");
    return isShown ? plate.Height() * unitsPerPixel * plate.Transform().LossyScale().y : 0.0f;
}

} // namespace

void GaugeColumn::Describe(engine::TypeBuilder<GaugeColumn>& type)
{
    type.Field("above", &GaugeColumn::above)
        .Field("gauges", &GaugeColumn::gauges)
        .Field("gap", &GaugeColumn::gap);
}

void GaugeColumn::OnLateFrame()
{
    float top = 0.0f;
    const auto leaveRoom = [&](float height) { top -= height > 0.0f ? height + gap : 0.0f; };
    for (const engine::Ref<engine::SpriteBorder>& plate : above)
    {
        leaveRoom(ShownHeight(*plate));
    }
    for (const engine::Ref<engine::SpriteBorder>& plate : gauges)
    {
        const float height = ShownHeight(*plate);
        engine::Transform& gauge = *plate->Transform().Parent();
        engine::Vector3 position = gauge.LocalPosition();
        position.y = top - height / 2.0f;
        gauge.SetLocalPosition(position);
        leaveRoom(height);
    }
}
