#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

/// Swings its object about the upright axis while the vehicle's doors are open at a stop.
class VehicleDoor final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VehicleDoor>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    float openAngle = 100.0f; ///< degrees, to the right above 0
    float time = 0.7f;        ///< that it takes to open or close, s
    float angle = 0.0f;       ///< now, degrees
    engine::Quaternion shut;  ///< how it stands then
};
