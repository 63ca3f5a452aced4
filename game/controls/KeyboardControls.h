#pragma once

#include "engine/core/Component.h"

class BinocularsCameraCollider;
class GearStick;

/// Drives with the keys: the arrows or W, A, S and D, and the space bar for the hand brake. Who
/// stands still and drives the other way shifts the lever, too. A key that is held while a window
/// closes or a level has loaded counts from then on. R takes the offer to rewind, H sounds the
/// horn, E switches the siren, and C shows the next view. Return ticks off a hint, and opens and
/// closes the doors. In an aeroplane the arrows are the stick, and W and S the throttle; so are the
/// left stick and the triggers of a game pad. Binoculars turn with the arrows, and Return taps on
/// what is in their middle.
class KeyboardControls final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<KeyboardControls>&) {}

    void OnFrame() override;
    void OnDisable() override { LetGo(); }

private:
    void Drive();
    static void Look(BinocularsCameraCollider& view);

    /// Moves the lever for who stands and wants to drive the other way.
    /// @param wanted 1 ahead, -1 back
    void Shift(GearStick& lever, float wanted);

    static void Fly();
    static void LetGo();
    static void PressButtons();

    bool hasBraked = false;    ///< with the key that is held; it doesn't shift as well
    float standingTime = 0.0f; ///< s
};
