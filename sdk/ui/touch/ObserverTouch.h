#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "engine/physics/Physics.h"

#include <cstdint>

class BaseDragObserver;
class BaseObserverCollider;

enum class FingerState : std::int32_t
{
    Disabled = -1,
    Idle = 0,
    FingerDown = 1,
    Ended = 2,
    FingerMove = 3,
    Canceled = 4
};

/// A finger on the interface, from touching it to letting go. What it touched first hears of it all
/// the while, wherever the finger moves. The dispatcher keeps eight of these and uses them anew.
class ObserverTouch
{
public:
    ObserverTouch(BaseDragObserver& newObserver, int newTouchId)
        : touchId(newTouchId),
          observer(newObserver)
    {
    }

    // For the dispatcher. The system's number is the finger's place in the device's list, -1 when
    // the touch ends without the finger.
    void BeginTouch(int newFingerId, int systemTouchId, const engine::Vector3& startPos,
                    engine::Ref<BaseObserverCollider> collider, const engine::RayHit& newHit);
    void MoveTouch(int systemTouchId, const engine::Vector3& pos);
    void EndTouch(int systemTouchId, const engine::Vector3& pos, bool newIsWithinCollider = true);
    void CancelTouch(int systemTouchId, const engine::Vector3& pos);

    /// Lets its collider go, when that is still there.
    void Cancel();

    /// Whether anybody is told of it now.
    bool SendMessage() const;

    bool running = false;
    int fingerId = 0;
    int systemTouchId = 0;
    int multiTouchId = 0;
    const int touchId; ///< its place with the dispatcher

    /// On the screen, in pixels.
    engine::Vector3 startPosition;
    engine::Vector3 position;

    /// In the world of the interface.
    engine::Vector2 startWorldPosition;
    engine::Vector2 worldPosition;
    engine::Vector2 deltaWorldPosition; ///< since the last change

    engine::Ref<BaseObserverCollider> touchCollider; ///< null: nothing touchable was there
    FingerState currentState = FingerState::Idle;
    bool multiTouch = false;                 ///< it belongs to a group
    bool sendMessagesWhileMultiTouch = true; ///< off: only its group hears of it
    engine::RayHit hit;
    bool isWithinCollider = true;            ///< where it ended
    engine::Ref<engine::Referable> userData; ///< for whoever it touches

private:
    void MoveWorldPosition(const engine::Vector3& pos);
    void TellGroup();
    void LetUp();

    BaseDragObserver& observer;
};

/// Its name in the SDK.
using ObserverTouchPMGUI = ObserverTouch;
