#pragma once

#include "game/ui/touch/TouchBlock.h"
#include "sdk/ui/touch/BaseDragObserver.h"

/// Brings the fingers on the screen to what they touch of the game's interface. There is one in a
/// scene that has one; its camera is the interface's.
class DragObserver final : public BaseDragObserver
{
public:
    static void Describe(engine::TypeBuilder<DragObserver>& type);

    /// Null when no scene has one.
    static engine::Ref<DragObserver> Instance();

    /// While anybody blocks touches, new ones are ignored and others silent.
    static bool BlockTouches() { return TouchBlock::AreTouchesBlocked(); }

    /// Also while the interface is hidden.
    bool IgnoresNewTouches() const override;

    void EndAllTouches();

    /// Takes its finger away from all that cannot be held beside other things.
    void CancelAllSingleColliderTouches();

    static inline engine::Event<> InstanceLoaded;

    void OnCreate() override;
    void OnFrame() override;

private:
    void BecomeInstance();

    bool IsSilent() const override { return BlockTouches(); }
    void HandleUnheardEnd(ObserverTouch& touch) override { touch.Cancel(); }
    engine::Ref<BaseObserverCollider> TouchableOn(const engine::Collider& collider) const override;
    bool MayBeTouchedNow(BaseObserverCollider& touched) override;

    static inline engine::Ref<DragObserver> instance;

    bool isColliderHeld = false; ///< when this frame began, with several fingers
};
