#pragma once

#include "engine/input/InputSource.h"
#include "game/motorbike/BikeController.h"

namespace engine
{
class Sprite;
}

/// Rides a motorbike by tilting the phone, with buttons of its own on the screen.
class MobileBikeController final : public BikeController
{
public:
    struct TouchButton
    {
        engine::Ref<engine::Sprite> texture; ///< the button's picture
        float alphaButtonDown = 0.2f;
        float alphaButtonReleased = 0.3f;

        static void Describe(engine::TypeBuilder<TouchButton>& type);
    };

    static void Describe(engine::TypeBuilder<MobileBikeController>& type);

    TouchButton throttleButton;
    TouchButton brakeButton;
    TouchButton handbrakeButton;
    TouchButton gearUpButton;
    TouchButton gearDownButton;

protected:
    BikeInput GetInput() override;
};
