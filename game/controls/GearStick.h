#pragma once

#include "game/ui/buttons/StateControll.h"

namespace engine
{
class Sprite;
}

/// The lever between forward and reverse: each tap moves it to the other end. All levers of the
/// game stand alike.
class GearStick final : public StateControll
{
public:
    static void Describe(engine::TypeBuilder<GearStick>& type);

    void SetStateWithoutEvent(int newState) override;
    void OnStateChange() override;

    /// Changes gear, unless the vehicle is too fast, being rewound, or chooses reverse by itself.
    void Toggle();

    /// Puts the lever and the vehicle into the gear that a level begins with.
    void Reset();

    /// Moves to the other end, and lets the player look there.
    void Shift(bool isForward);

    /// Puts the knob where it belongs for the state.
    void PutStickInPosition();

    void HandleColliderTouchUp(ObserverTouch&) override { Toggle(); }
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch&) override {}

    void OnEnable() override;
    void OnFirstFrame() override;

private:
    void HandleLevelLoaded();
    void MeasureSlot();
    void TakeSharedState();
    float LowestPlace() const;
    float KnobPlace() const;
    void MoveKnob(float place);
    bool MayShift() const;

    engine::Ref<engine::Sprite> stickModel;      ///< the knob; may be absent
    engine::Ref<engine::Sprite> backgroundModel; ///< the slot that it moves in
    bool lockWhileCarMoving = false;
    float maximumVelocityForShift = 7.0f;  ///< m/s
    float rendererSizeNultiplier = 0.925f; ///< share of the slot that the knob may use

    float inclination = 0.0f;  ///< length of the knob's way, in the interface's units
    float basePosition = 0.0f; ///< where it stands in the lowest state, from the slot's place
    bool isStarted = false;

    static inline int gearState = 0; ///< of the lever that moved last
};
