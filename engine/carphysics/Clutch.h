#pragma once

namespace carphysics
{

/// What turns on both sides of a clutch.
struct ClutchSides
{
    float engineVelo = 0.0f;     ///< rad/s
    float gearboxVelo = 0.0f;    ///< rad/s, on the side of the engine
    float engineInertia = 0.0f;  ///< kg m²
    float gearboxInertia = 0.0f; ///< kg m², on the side of the wheels
    float ratio = 0.0f;          ///< from the engine to the wheels; not 0
    float wheelImpulse = 0.0f;   ///< that the road gives the wheels in this moment, Nms
    float engineImpulse = 0.0f;  ///< that the engine gives in this moment, Nms
};

/// Passes torque between engine and gearbox, and slips when it is asked for too much.
struct Clutch
{
    float position = 0.0f;        ///< 0 open, 1 closed
    float maxTorque = 0.0f;       ///< when closed, Nm
    float speedDifference = 0.0f; ///< engine less gearbox, rad/s, as last seen

    /// What passes in a moment: as much as brings both sides to one speed, if the clutch can hold
    /// it, Nms.
    float DragImpulse(const ClutchSides& sides, float seconds);
};

} // namespace carphysics
