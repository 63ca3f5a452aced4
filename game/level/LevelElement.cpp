/*
 * Carries an element between a level file's placement and the living object. On creation it
 * collects its colliders and clip names and registers with LevelElementManager; on destruction it
 * leaves that list again. SetElementSerializable applies a placement and ElementSerializable
 * builds one from the present state. The last applied placement is kept, and
 * ResetTransformToDefault returns to it.
 */
#include "game/level/LevelElement.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/level/LevelElementManager.h"

using Performance::DevicePerformanceClass;
using VorurazIvoz::Levels::LevelElementParameters;

void LevelElement::Describe(engine::TypeBuilder<LevelElement>& type)
{
    type.Field("disabledPerformanceClass", &LevelElement::disabledPerformanceClass);
}

void LevelElement::OnCreate()
{
    colliders = GetComponentsInChildren<engine::Collider>();
    if (const engine::Ref<engine::Animation> animation = GetComponent<engine::Animation>())
    {
        for (const engine::Ref<engine::ClipState>& state : animation->States())
        {
            animStates.push_back(state->Name());
        }
    }
    LevelElementManager::Instance().RegisterClient(*this);
}

void LevelElement::OnDestroy()
{
    LevelElementManager::Instance().RemoveClient(*this);
}

std::shared_ptr<LevelElement::Placement> LevelElement::ElementSerializable()
{
    auto placement = std::make_shared<Placement>();
    *placement->TransformValue = TransformValue();
    // An element that never got parameters has no map yet. One is made and kept here, so that the
    // lines below can write into it.
    if (elementParameters == nullptr)
    {
        elementParameters = std::make_shared<ParameterMap>();
    }
    elementParameters->Set(LevelElementParameters::MinimumPerformanceClass,
                           disabledPerformanceClass);
    ElementParametersSaving();
    // The placement gets the element's own map, not a copy, so a later change to the parameters
    // shows in both.
    placement->ElementParameters = elementParameters;
    return placement;
}

// The placement must not be null, as its parameters are read without a check. A placement without
// parameters still moves the element, but leaves disabledPerformanceClass as it is and skips
// ElementParametersLoaded.
void LevelElement::SetElementSerializable(std::shared_ptr<Placement> placement)
{
    elementSerializable = std::move(placement);
    ResetTransformToDefault();
    elementParameters = elementSerializable->ElementParameters;
    if (elementParameters == nullptr || elementParameters->IsEmpty())
    {
        return;
    }
    if (const engine::Value* value =
            elementParameters->Find(LevelElementParameters::MinimumPerformanceClass))
    {
        disabledPerformanceClass = value->Or(DevicePerformanceClass::None);
    }
    ElementParametersLoaded();
}

void LevelElement::ResetTransformToDefault()
{
    if (elementSerializable != nullptr && elementSerializable->TransformValue != nullptr)
    {
        SetTransformValue(*elementSerializable->TransformValue);
    }
}

void LevelElement::SetCollidersState(bool state)
{
    for (const engine::Ref<engine::Collider>& collider : colliders)
    {
        // A child may have been destroyed since OnCreate filled the list; its entry is null then.
        if (collider != nullptr)
        {
            collider->SetEnabled(state);
        }
    }
}

void LevelElement::ResetObjectState()
{
    const engine::Ref<engine::Animation> animation = GetComponent<engine::Animation>();
    if (animation == nullptr)
    {
        return;
    }
    if (animation->IsPlaying())
    {
        animation->Stop();
        animation->Sample();
    }
    // The clips are played, sampled and stopped one after another, so where two of them move the
    // same part, the later one in animStates decides how it ends up.
    for (const std::string& state : animStates)
    {
        animation->Play(state);
        animation->Sample();
        animation->Stop(state);
        animation->Sample();
    }
}
