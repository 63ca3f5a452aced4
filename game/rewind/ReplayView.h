#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>

class Button;
class MenuWindow;
class ObserverTouch;

// Watching a recording without the interface, for those who make films of the game. The publisher
// switches it on.

/// Whether these controls are shown on this device.
bool CanDisableInterface();

/// The ways in which the outside camera's target can be moved.
enum class CameraDirectionAxis : std::int32_t
{
    none = 0, ///< back to the vehicle
    Plus_X_Axis = 1,
    Plus_Y_Axis = 2,
    Plus_Z_Axis = 3,
    Minus_X_Axis = 4,
    Minus_Y_Axis = 5,
    Minus_Z_Axis = 6
};
void Describe(engine::TypeBuilder<CameraDirectionAxis>& type);

/// Hides the whole interface. The pause menu brings it back.
class DisableGuiCameraButton final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableGuiCameraButton>&) {}

    void OnFirstFrame() override;

private:
    void HandleTouchUp(ObserverTouch& touch);
    void HandleMenuOpen(MenuWindow& window);
};

/// Moves what the outside camera looks at, for as long as its button is held.
class MoveCameraTargetCommand final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MoveCameraTargetCommand>& type);

    /// Moves the camera's target as far as in some frames, of 60 a second.
    void PosOffset(CameraDirectionAxis axis, float frames = 1.0f);

    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<Button> button; ///< its object's own unless it is set
    CameraDirectionAxis ButtonAxis = CameraDirectionAxis::none;

private:
    void HandlePress(Button&) { running = true; }
    void HandleRelease(Button&) { running = false; }

    bool running = false;
};
