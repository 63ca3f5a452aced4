#pragma once

#include "game/motorbike/BikeController.h"

#include <string>

/// Rides a motorbike by named axes of a game pad or keyboard. A button is an axis that is pressed
/// more than halfway.
class AxisBikeController final : public BikeController
{
public:
    static void Describe(engine::TypeBuilder<AxisBikeController>& type);

    std::string throttleAxis = "Throttle";
    std::string brakeAxis = "Brake";
    std::string steerAxis = "Horizontal";
    std::string handbrakeAxis = "Handbrake";
    std::string clutchAxis = "Clutch";
    std::string shiftUpButton = "ShiftUp";
    std::string shiftDownButton = "ShiftDown";
    std::string startEngineButton = "StartEngine";

protected:
    BikeInput GetInput() override;

private:
    int TargetGear();

    bool shiftedUp = false; ///< the button was down in the frame before
    bool shiftedDown = false;
};
