/*
 * Ties scenery elements to the LevelElementManager for as long as they exist, and converts them to
 * and from a stored placement. Derived classes add their own values through the saving and loading
 * hooks.
 */
#include "game/level/NestedLevelElement.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/LevelElementManager.h"

void NestedLevelElement::Describe(engine::TypeBuilder<NestedLevelElement>&) {}

void NestedLevelElement::OnCreate()
{
    LevelElementManager::Instance().RegisterClient(*this);
}

void NestedLevelElement::OnDestroy()
{
    LevelElementManager::Instance().RemoveClient(*this);
}

std::shared_ptr<NestedLevelElement::Placement> NestedLevelElement::ElementSerializable()
{
    // The saving hooks write into this map, so it must exist before they run.
    if (elementParameters == nullptr)
    {
        elementParameters = std::make_shared<ParameterMap>();
    }
    ElementParametersSaving();
    auto placement = std::make_shared<Placement>();
    *placement->TransformValue = TransformValue();
    placement->ElementParameters = elementParameters;
    return placement;
}

void NestedLevelElement::SetElementSerializable(const std::shared_ptr<Placement>& placement)
{
    if (placement->TransformValue != nullptr)
    {
        SetTransformValue(*placement->TransformValue);
    }
    // The map is shared with the placement, not copied. It must be set before the hook, which
    // reads from it.
    elementParameters = placement->ElementParameters;
    ElementParametersLoaded();
}
