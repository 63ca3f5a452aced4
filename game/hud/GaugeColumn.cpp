/*
 * Stacks three groups down the screen on every late frame: the plates in above, the message at the
 * default place, and the gauges. The offset top starts at zero and sinks by each shown height plus
 * the gap, so a hidden entry takes no room and what follows moves up. The plates in above are only
 * measured, while the message and the gauges are moved.
 */
#include "game/hud/GaugeColumn.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteBorder.h"
#include "engine/sprites/SpriteFont.h"
#include "game/hud/MessageDisplayManager.h"

namespace
{

/// How much room a plate takes at the moment; it grows and shrinks when it comes and goes.
float ShownHeight(const engine::SpriteBorder& plate)
{
    constexpr float unitsPerPixel = 0.1f;
    const bool isShown = plate.Object().IsActiveInHierarchy() &&
                         plate.Object().Layer() != engine::Layers::Number("GUIInvisible");
    // A plate 40 pixels high at a scale of 0.5 takes 40 * 0.1 * 0.5 = 2 units; a hidden one takes
    // none.
    return isShown ? plate.Height() * unitsPerPixel * plate.Transform().LossyScale().y : 0.0f;
}

} // namespace

void GaugeColumn::Describe(engine::TypeBuilder<GaugeColumn>& type)
{
    type.Field("above", &GaugeColumn::above)
        .Field("gauges", &GaugeColumn::gauges)
        .Field("gap", &GaugeColumn::gap);
}

float GaugeColumn::PlaceMessage(float top) const
{
    const engine::Ref<MessageDisplayManager> messages = MessageDisplayManager::Instance();
    const auto label = messages != nullptr ? messages->DefaultLabel() : engine::Ref<MessageLabel>();
    if (label == nullptr)
    {
        // Zero makes leaveRoom reserve nothing, not even the gap.
        return 0.0f;
    }
    // At the end of a level the column slides away, and what is said then stays.
    const float resting = Transform().LocalPosition().y;
    const float height = label->GetComponent<engine::SpriteFont>()->BoundingHeight();
    engine::Vector3 position = label->Transform().Position();
    // The position is that of the centre, hence half the height: with resting 20, top -6 and
    // height 4 it is 12.
    position.y = resting + top - height / 2.0f;
    label->Transform().SetPosition(position);
    return height;
}

void GaugeColumn::OnLateFrame()
{
    float top = 0.0f;
    // The gap is added only below something that is shown: with a gap of 2, a height of 5 lowers
    // top by 7.
    const auto leaveRoom = [&](float height) { top -= height > 0.0f ? height + gap : 0.0f; };
    for (const engine::Ref<engine::SpriteBorder>& plate : above)
    {
        leaveRoom(ShownHeight(*plate));
    }
    leaveRoom(PlaceMessage(top));
    for (const engine::Ref<engine::SpriteBorder>& plate : gauges)
    {
        const float height = ShownHeight(*plate);
        // The parent of the plate is moved, so that the whole gauge goes with it; each plate
        // listed in gauges needs a parent.
        engine::Transform& gauge = *plate->Transform().Parent();
        engine::Vector3 position = gauge.LocalPosition();
        position.y = top - height / 2.0f;
        gauge.SetLocalPosition(position);
        leaveRoom(height);
    }
}
