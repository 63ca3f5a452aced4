#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <span>
#include <vector>

class BaseDragObserver;
class ObserverTouch;

/// Several fingers that somebody wants to hear of together.
class ObserverMultiTouch
{
public:
    using MultiTouchDelegate = std::function<void(ObserverMultiTouch&)>;

    ObserverMultiTouch(BaseDragObserver& newObserver, int newMultiTouchId)
        : MultiTouchId(newMultiTouchId),
          Observer(newObserver)
    {
    }

    // For the dispatcher.
    void CreateMultiTouch(std::span<const int> touchesIdxs);
    void BeginMultiTouch(int touchId);
    void MultiTouch(int touchId);
    void EndMultiTouch();

    /// The finger that did something last.
    ObserverTouch& ModifiedTouch() const;

    bool Running = false;
    bool Start = false; ///< a finger has just come
    int ModifiedTouchIdx = 0;
    const int MultiTouchId;
    std::vector<ObserverTouch*> Touches;
    engine::Ref<engine::Referable> UserData; ///< for whoever made the group
    MultiTouchDelegate TouchDelegate;        ///< told whatever a finger of the group does
    BaseDragObserver& Observer;
};

/// Its name in the SDK.
using ObserverMultiTouchPMGUI = ObserverMultiTouch;
