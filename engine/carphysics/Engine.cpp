#include "engine/carphysics/Engine.h"

#include "engine/core/Maths.h"

namespace carphysics
{

float FullTorque(const EngineFigures& figures, float rpm)
{
    if (rpm > figures.maxRPM)
    {
        return 0.0f;
    }
    // Even at standstill an engine gives a good part of its torque: the clutch slips meanwhile.
    constexpr float lowestShare = 0.55f;
    if (rpm <= figures.maxTorqueRPM)
    {
        const float missing = 1.0f - std::max(rpm, 0.0f) / figures.maxTorqueRPM;
        return figures.maxTorque * (1.0f - (1.0f - lowestShare) * missing * missing);
    }
    const float torqueAtMaxPower =
        figures.maxPower * 1000.0f * radiansPerSecondToRpm / figures.maxPowerRPM;
    const float way = (rpm - figures.maxTorqueRPM) / (figures.maxPowerRPM - figures.maxTorqueRPM);
    // Beyond the power peak the curve falls on, so that power falls as well.
    return std::max(0.0f, figures.maxTorque + (torqueAtMaxPower - figures.maxTorque) * way * way);
}

float DragTorque(const EngineFigures& figures, float rpm)
{
    constexpr float shareAtStandstill = 0.05f;
    constexpr float shareAtMaxRPM = 0.25f;
    return figures.maxTorque *
           engine::Lerp(shareAtStandstill, shareAtMaxRPM, std::abs(rpm) / figures.maxRPM);
}

} // namespace carphysics
