#pragma once

#include "engine/core/Component.h"

/// Drives with the keys: the arrows or W, A, S and D, and the space bar for the hand brake. Who
/// stands still and drives the other way shifts the lever, too. R takes the offer to
/// rewind, H sounds the horn, and C shows the next view. In an aeroplane the arrows are the stick,
/// and W and S the throttle; so are the left stick and the triggers of a game pad.
class KeyboardControls final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<KeyboardControls>&) {}

    /// Nothing else wants them: no window, dialog, map or pause.
    static bool AreKeysForDriving();

    void OnFrame() override;
    void OnDisable() override { LetGo(); }

private:
    static void Drive();
    static void Fly();
    static void LetGo();
    static void PressButtons();
};
