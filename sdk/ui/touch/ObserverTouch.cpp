/*
 * Takes one finger through its states, from down over moving to ended or canceled, and tells
 * whoever is concerned. A touch that came down on a collider reports to that collider; without
 * one, or while messages are held back, a press or a move goes to the NC methods of the observer
 * instead. BeginTouch, MoveTouch and EndTouch bring the position up to date first and tell the
 * group, if there is one, last.
 */
#include "sdk/ui/touch/ObserverTouch.h"

#include "engine/render/Camera.h"
#include "sdk/ui/touch/BaseDragObserver.h"
#include "sdk/ui/touch/BaseObserverCollider.h"
#include "sdk/ui/touch/ObserverMultiTouch.h"

using engine::Vector2;
using engine::Vector3;

bool ObserverTouch::SendMessage() const
{
    return !observer.IsSilent() && (!multiTouch || sendMessagesWhileMultiTouch);
}

void ObserverTouch::MoveWorldPosition(const Vector3& pos)
{
    position = pos;
    const Vector3 world = observer.Cam->ScreenToWorld(pos);
    const Vector2 newPosition{world.x, world.y};
    // Needs the old worldPosition, so it comes before that is overwritten: from x 10 to x 14 the
    // delta is 4.
    deltaWorldPosition = newPosition - worldPosition;
    worldPosition = newPosition;
}

void ObserverTouch::TellGroup()
{
    if (multiTouch)
    {
        observer.MultiTouches[static_cast<std::size_t>(multiTouchId)].MultiTouch(touchId);
    }
}

void ObserverTouch::BeginTouch(int newFingerId, int newSystemTouchId, const Vector3& startPos,
                               engine::Ref<BaseObserverCollider> collider,
                               const engine::RayHit& newHit)
{
    running = true;
    fingerId = newFingerId;
    systemTouchId = newSystemTouchId;
    currentState = FingerState::FingerDown;
    touchCollider = collider;
    hit = newHit;
    // The object is used anew for each finger, so a mark left from an earlier group has to go, or
    // this finger would report to that group.
    multiTouch = false;
    sendMessagesWhileMultiTouch = true;
    isWithinCollider = true;
    startPosition = startPos;
    MoveWorldPosition(startPos);
    startWorldPosition = worldPosition;
    // MoveWorldPosition has measured from where the previous finger left off, which means nothing
    // for this one.
    deltaWorldPosition = {};

    // Comes before anybody is told: if a group is created in here, multiTouch is set, and both
    // SendMessage and the check at the end see it.
    if (observer.DispatchDelegate)
    {
        observer.DispatchDelegate();
    }
    if (touchCollider != nullptr && SendMessage())
    {
        touchCollider->OnTouchDown(*this);
    }
    else
    {
        observer.NCTouchDown(*this);
    }
    if (multiTouch)
    {
        observer.MultiTouches[static_cast<std::size_t>(multiTouchId)].BeginMultiTouch(touchId);
    }
}

void ObserverTouch::MoveTouch(int newSystemTouchId, const Vector3& pos)
{
    systemTouchId = newSystemTouchId;
    MoveWorldPosition(pos);
    const bool isForCollider = touchCollider != nullptr && SendMessage();
    if (currentState == FingerState::FingerMove)
    {
        isForCollider ? touchCollider->OnMoving(*this) : observer.NCMoving(*this);
    }
    else
    {
        // Set before the call, so that the listener already reads FingerMove and the next move
        // counts as a further one.
        currentState = FingerState::FingerMove;
        isForCollider ? touchCollider->OnBeginMove(*this) : observer.NCBeginMove(*this);
    }
    TellGroup();
}

void ObserverTouch::EndTouch(int newSystemTouchId, const Vector3& pos, bool newIsWithinCollider)
{
    running = false; // first, for whoever hears of it may end all touches
    systemTouchId = newSystemTouchId;
    isWithinCollider = newIsWithinCollider;
    MoveWorldPosition(pos);

    const bool isSent = SendMessage();
    const bool hasMoved = currentState == FingerState::FingerMove;
    if (touchCollider == nullptr)
    {
        if (isSent && hasMoved)
        {
            observer.NCEndMove(*this);
        }
        if (isSent)
        {
            observer.NCTouchUp(*this);
        }
        currentState = FingerState::Ended;
    }
    else if (!isSent)
    {
        observer.HandleUnheardEnd(*this);
    }
    else
    {
        // What was hidden below a resting finger is let go, too, not pressed.
        const bool isLetGo =
            !touchCollider->HitTest() || (!isWithinCollider && touchCollider->cancelOnExitCollider);
        // Whether the touch is let go was settled before this call, so what OnEndMove does to the
        // collider no longer changes it.
        if (hasMoved)
        {
            touchCollider->OnEndMove(*this);
        }
        isLetGo ? Cancel() : LetUp();
    }
    TellGroup();
}

void ObserverTouch::Cancel()
{
    currentState = FingerState::Canceled;
    if (touchCollider != nullptr)
    {
        touchCollider->OnTouchCancel(*this);
    }
}

void ObserverTouch::LetUp()
{
    // Asked again, since OnEndMove has run in between and the collider may be gone by now. During
    // OnTouchUp the state is still FingerDown or FingerMove, which tells a resting finger from one
    // that moved; Cancel sets its state before the call.
    if (touchCollider != nullptr)
    {
        touchCollider->OnTouchUp(*this);
    }
    currentState = FingerState::Ended;
}

// Does not ask SendMessage and does not tell the group: the collider hears of it even while the
// observer is silent.
void ObserverTouch::CancelTouch(int newSystemTouchId, const Vector3& pos)
{
    running = false;
    systemTouchId = newSystemTouchId;
    isWithinCollider = true;
    MoveWorldPosition(pos);
    Cancel();
}
