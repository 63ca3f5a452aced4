#pragma once

#include "sdk/ui/touch/BaseObserverCollider.h"
#include "sdk/ui/touch/PreciseTap.h"

/// Something on the SDK's own screens that can be touched: `TouchUp` is the click.
class ObserverColliderPMGUI : public BaseObserverCollider
{
public:
    static void Describe(engine::TypeBuilder<ObserverColliderPMGUI>& type);

    // Raised only by whoever owns it.
    engine::Event<ObserverTouch&> Click;
    engine::Event<ObserverTouch&> DoubleClick;
    engine::Event<ObserverTouch&> LongClick;
    engine::Event<ObserverTouch&> FocusOn;
    engine::Event<ObserverTouch&> FocusOff;

    virtual void OnClick(ObserverTouch& touch) { Click(touch); }
    virtual void OnLongClick(ObserverTouch& touch) { LongClick(touch); }
    virtual void OnDoubleClick(ObserverTouch& touch) { DoubleClick(touch); }
    virtual void OnFocusOn(ObserverTouch& touch);
    virtual void OnFocusOff(ObserverTouch& touch);

    bool HasFocus() const { return hasFocus; }

    void OnFirstFrame() override;
    void OnDestroy() override;

    /// The finger must stay on it: the name in the SDK of what the base calls so.
    bool& registerInAreaOnly = cancelOnExitCollider;

    // For its owner; the toolkit reads none of these.
    bool isDraggable = false;
    bool isDragging = false;
    engine::Vector3 colliderSize;
    engine::Vector3 colliderPos;
    engine::Ref<engine::Referable> userData;

private:
    bool hasFocus = false;
};

/// One that tells a tap from a finger that moves on.
class ExtendedObserverColliderPMGUI final : public PreciseTap<ObserverColliderPMGUI>
{
public:
    static void Describe(engine::TypeBuilder<ExtendedObserverColliderPMGUI>& type);
};
