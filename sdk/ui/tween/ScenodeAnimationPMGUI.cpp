/*
 * Fits the shared animation to the SDK's own screens. On creation it does the one action chosen in
 * its data; the runs themselves belong to the base class, which is let through to start one when
 * the object is active. The end or stop of a run goes out as an event.
 */
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/placement/PlacementManagerPMGUI.h"

void Describe(engine::TypeBuilder<ScenodeAnimationPMGUI::ActionOnAwake>& type)
{
    using ActionOnAwake = ScenodeAnimationPMGUI::ActionOnAwake;
    type.Value("None", ActionOnAwake::None)
        .Value("Play", ActionOnAwake::Play)
        .Value("Rewind", ActionOnAwake::Rewind)
        .Value("Hide", ActionOnAwake::Hide);
}

void ScenodeAnimationPMGUI::Describe(engine::TypeBuilder<ScenodeAnimationPMGUI>& type)
{
    type.Base<BaseScenodeAnimation>()
        .Field("sceneIconId", &ScenodeAnimationPMGUI::sceneIconId)
        .Field("actionOnAwake", &ScenodeAnimationPMGUI::actionOnAwake);
}

void ScenodeAnimationPMGUI::OnCreate()
{
    // Before the action, because Play and Rewind come from the base.
    BaseScenodeAnimation::OnCreate();
    switch (actionOnAwake)
    {
    case ActionOnAwake::Play:
        Play();
        break;
    case ActionOnAwake::Rewind:
        Rewind();
        break;
    case ActionOnAwake::Hide:
        Hide();
        break;
    case ActionOnAwake::None:
        break;
    }
}

void ScenodeAnimationPMGUI::StartRun(float startTime)
{
    // A start on an inactive object is dropped, not put off until it becomes active.
    if (Object().IsActiveInHierarchy())
    {
        BaseScenodeAnimation::StartRun(startTime);
    }
}

void ScenodeAnimationPMGUI::Hide()
{
    // The old scale is not kept here. Without a Scale entry, GetScaleTo gives the hidden size from
    // now on.
    Transform().SetLocalScale({});
}

engine::Vector3 ScenodeAnimationPMGUI::GetScaleTo()
{
    const AnimationData* scale = GetDataOfType(AnimationData::AnimationType::Scale);
    return scale != nullptr ? scale->scaleTo : Transform().LocalScale();
}

void ScenodeAnimationPMGUI::TellFinished()
{
    // Cleared before the event, so that a handler which starts a new run does not have its
    // direction wiped afterwards.
    isReversed = false; // the way back is over
    AnimationFinished(*this);
}

void ScenodeAnimationPMGUI::TellStopped()
{
    isReversed = false;
    AnimationStopped(*this);
}

const BasePlacementManager& ScenodeAnimationPMGUI::Placement() const
{
    return PlacementManagerPMGUI::Instance();
}
