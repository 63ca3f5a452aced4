/*
 * Turns fingers on five on-screen pictures and the phone's tilt into the input of a motorbike.
 * GetInput asks Press about each button; Press goes through the current touches, has IsOn test
 * them against the picture's bounds in the world, and repaints the picture. Pedals count for as
 * long as a finger rests on them, gears only at the moment it comes down.
 */
#include "game/motorbike/MobileBikeController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/ui/touch/DragObserver.h"

namespace
{

using TouchButton = MobileBikeController::TouchButton;

bool IsOn(const engine::Touch& touch, const engine::Sprite& picture)
{
    const engine::Ref<DragObserver> interface = DragObserver::Instance();
    const engine::Ref<engine::Camera> camera =
        interface != nullptr ? interface->Cam : engine::Camera::Main();
    if (camera == nullptr)
    {
        return false;
    }
    engine::Vector3 point = camera->ScreenToWorld({touch.position.x, touch.position.y, 0.0f});
    const engine::Bounds bounds = picture.Bounds();
    // The world point takes the picture's depth, as the box test covers all three axes and would
    // otherwise fail for a picture at another depth.
    point.z = bounds.centre.z;
    return bounds.Contains(point);
}

/// Shows whether a finger is on a button, and says so.
/// @param onlyNew counts fingers that have just come down
bool Press(const TouchButton& button, bool onlyNew)
{
    // A button without a picture is never pressed, so a layout may leave some out.
    if (button.texture == nullptr)
    {
        return false;
    }
    bool isPressed = false;
    for (const engine::Touch& touch : engine::Input::Touches())
    {
        // Relies on the enum's order: whatever stands before Ended counts as a finger still down.
        const bool counts = onlyNew ? touch.phase == engine::TouchPhase::Began
                                    : touch.phase < engine::TouchPhase::Ended;
        isPressed = isPressed || (counts && IsOn(touch, *button.texture));
    }
    engine::Colour colour = button.texture->Colour();
    colour.a = isPressed ? button.alphaButtonDown : button.alphaButtonReleased;
    button.texture->SetColour(colour);
    return isPressed;
}

} // namespace

void TouchButton::Describe(engine::TypeBuilder<TouchButton>& type)
{
    type.Field("texture", &TouchButton::texture)
        .Field("alphaButtonDown", &TouchButton::alphaButtonDown)
        .Field("alphaButtonReleased", &TouchButton::alphaButtonReleased);
}

void MobileBikeController::Describe(engine::TypeBuilder<MobileBikeController>& type)
{
    type.Base<BikeController>()
        .Field("throttleButton", &MobileBikeController::throttleButton)
        .Field("brakeButton", &MobileBikeController::brakeButton)
        .Field("handbrakeButton", &MobileBikeController::handbrakeButton)
        .Field("gearUpButton", &MobileBikeController::gearUpButton)
        .Field("gearDownButton", &MobileBikeController::gearDownButton);
}

BikeInput MobileBikeController::GetInput()
{
    // Both gear buttons in one frame cancel out: in gear 3, up alone asks for 4, down alone for 2,
    // both for 3.
    const bool up = Press(gearUpButton, true);
    const bool down = Press(gearDownButton, true);
    return {.throttle = Press(throttleButton, false) ? 1.0f : 0.0f,
            .brake = Press(brakeButton, false) ? 1.0f : 0.0f,
            .steer = std::clamp(engine::Input::Acceleration().x, -1.0f, 1.0f),
            .handbrake = Press(handbrakeButton, false) ? 1.0f : 0.0f,
            .targetGear = drivetrain->gear + (up ? 1 : 0) - (down ? 1 : 0)};
}
