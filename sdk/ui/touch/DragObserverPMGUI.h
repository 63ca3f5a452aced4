#pragma once

#include "sdk/ui/touch/BaseDragObserver.h"

/// Brings the fingers to the SDK's own screens: adverts, icons, lists and windows.
class DragObserverPMGUI final : public BaseDragObserver
{
public:
    using FingerState = ::FingerState;

    static void Describe(engine::TypeBuilder<DragObserverPMGUI>& type);

    /// Null when no scene has one.
    static engine::Ref<DragObserverPMGUI> Instance();

    /// The one that is there; else a new one beside the given place, for the layer of the SDK.
    static DragObserverPMGUI& Ensure(engine::Ref<engine::Transform> parent, engine::Camera& camera);

    /// While it is set no touch begins. Those under way go on.
    bool BlockTouches() const { return blockTouches; }
    void SetBlockTouches(bool block) { blockTouches = block; }

    void OnCreate() override { Init(); }

private:
    bool IgnoresNewTouches() const override { return blockTouches; }
    engine::Ref<BaseObserverCollider> TouchableOn(const engine::Collider& collider) const override;

    static inline engine::Ref<DragObserverPMGUI> instance;

    bool blockTouches = false;
};

/// Its name in the SDK.
using IDragObserverHitTestPMGUI = IDragObserverHitTest;
