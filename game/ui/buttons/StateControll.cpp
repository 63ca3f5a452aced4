/*
 * Turns a finished touch into at most one step of the state. Touch down records where it began;
 * then the end of a move, or a lift without one, calls ChangeState, which picks the direction.
 * Steps go through StepTo, which keeps the former state in lastState before the change is
 * announced.
 */
#include "game/ui/buttons/StateControll.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/ui/touch/DragObserver.h"

#include <cmath>

void Describe(engine::TypeBuilder<StateControll::Axis>& type)
{
    type.Value("x", StateControll::Axis::x)
        .Value("y", StateControll::Axis::y)
        .Value("z", StateControll::Axis::z);
}

void StateControll::Describe(engine::TypeBuilder<StateControll>& type)
{
    type.Base<TouchSurface>()
        .Field("maxState", &StateControll::maxState)
        .Field("minState", &StateControll::minState)
        .Field("axis", &StateControll::axis)
        .Field("defaultState", &StateControll::defaultState)
        .Field("allowRotateState", &StateControll::allowRotateState)
        .Field("minimumSlideDistance", &StateControll::minimumSlideDistance);
}

void StateControll::OnFirstFrame()
{
    TouchSurface::OnFirstFrame();
    ResetState();
}

void StateControll::ResetState()
{
    // Both are set alike, so listeners get the default as new and as former state, even when
    // nothing changed.
    state = defaultState;
    lastState = defaultState;
    OnStateChange();
}

void StateControll::SetStateWithoutEvent(int newState)
{
    lastState = state;
    state = newState;
}

void StateControll::StepTo(int newState)
{
    // The qualified call skips overrides of SetStateWithoutEvent in derived classes.
    StateControll::SetStateWithoutEvent(newState);
    OnStateChange();
}

void StateControll::IncreaseState()
{
    if (state < maxState)
    {
        StepTo(state + 1);
    }
    else if (allowRotateState)
    {
        // With states 0 to 2, a step up from 2 leads to 0. Without rotation the state stays at 2
        // and no event is raised.
        StepTo(minState);
    }
}

void StateControll::DecreaseState()
{
    if (state > minState)
    {
        StepTo(state - 1);
    }
    else if (allowRotateState)
    {
        StepTo(maxState);
    }
}

void StateControll::HandleColliderTouchDown(ObserverTouch& touch)
{
    wasMoving = false;
    touchDownPosition = touch.position;
}

void StateControll::HandleColliderEndMove(ObserverTouch& touch)
{
    // Keeps the lift that follows from stepping a second time for the same touch.
    wasMoving = true;
    ChangeState(touch);
}

void StateControll::HandleColliderTouchUp(ObserverTouch& touch)
{
    if (!wasMoving)
    {
        ChangeState(touch);
    }
}

float StateControll::Along(const engine::Vector3& vector) const
{
    return axis == Axis::x ? vector.x : axis == Axis::y ? vector.y : vector.z;
}

engine::Vector3 StateControll::GetRelativePosition() const
{
    return DragObserver::Instance()->Cam->WorldToScreen(Transform().Position());
}

void StateControll::ChangeState(const ObserverTouch& touch)
{
    const float position = Along(touch.position);
    const float slide = position - Along(touchDownPosition);
    // With a minimum of 5, going from 100 to 108 is a slide of 8 and steps up. Going from 100 to
    // 97 is a tap, which steps up only if 97 lies beyond the control's middle.
    const bool isUp = std::abs(slide) >= minimumSlideDistance
                          ? slide > 0.0f
                          : position > Along(GetRelativePosition());
    if (isUp)
    {
        IncreaseState();
    }
    else
    {
        DecreaseState();
    }
}
