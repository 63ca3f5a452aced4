/*
 * Binds several touches of one dispatcher into a group and passes whatever any of them does on to
 * a single delegate. CreateMultiTouch marks the touches with the group's number, by which they
 * find their way back here, and EndMultiTouch takes the marks off again.
 */
#include "sdk/ui/touch/ObserverMultiTouch.h"

#include "sdk/ui/touch/BaseDragObserver.h"

void ObserverMultiTouch::CreateMultiTouch(std::span<const int> touchesIdxs)
{
    Running = true;
    Touches.clear();
    for (const int index : touchesIdxs)
    {
        ObserverTouch& touch = Observer.Touches.at(static_cast<std::size_t>(index));
        touch.multiTouch = true;
        touch.multiTouchId = MultiTouchId;
        Touches.push_back(&touch);
    }
}

void ObserverMultiTouch::BeginMultiTouch(int touchId)
{
    // True only during this call, so that the delegate can tell a new finger from a move or an
    // end.
    Start = true;
    MultiTouch(touchId);
    Start = false;
}

void ObserverMultiTouch::MultiTouch(int touchId)
{
    ModifiedTouchIdx = touchId;
    if (TouchDelegate)
    {
        const MultiTouchDelegate called = TouchDelegate; // it may end the group
        called(*this);
    }
}

void ObserverMultiTouch::EndMultiTouch()
{
    // Touches keeps its pointers until the next CreateMultiTouch, so a delegate that ends the
    // group can still read them.
    TouchDelegate = nullptr;
    Running = false;
    for (ObserverTouch* touch : Touches)
    {
        touch->multiTouch = false;
    }
}

ObserverTouch& ObserverMultiTouch::ModifiedTouch() const
{
    return Observer.Touches.at(static_cast<std::size_t>(ModifiedTouchIdx));
}
