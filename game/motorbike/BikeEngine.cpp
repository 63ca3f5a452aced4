/*
 * Models the engine as curves of torque and friction over rpm and derives its peaks and idle
 * throttle from them. CalcValues has to run before the other results are used: it sets
 * maxPowerAngVel, which the falling part of the torque curve divides by, and maxPowerEngineTorque,
 * which scales the friction. CalcIdleThrottle then balances both curves at minRPM.
 */
#include "game/motorbike/BikeEngine.h"

#include "engine/core/Maths.h"

namespace
{

// Interpolates between neighbouring rows, which have to be sorted by rising rpm: 1000 with 50 and
// 3000 with 90 give 70 at 2000. Below the first row, and from the last one on, there is no torque.
float TorqueFromRows(const std::vector<engine::Vector2>& rows, float rpm)
{
    const auto above = std::find_if(rows.begin(), rows.end(),
                                    [rpm](const engine::Vector2& row) { return row.x > rpm; });
    if (above == rows.begin() || above == rows.end())
    {
        return 0.0f;
    }
    const engine::Vector2& below = *std::prev(above);
    return below.y + (above->y - below.y) * (rpm - below.x) / (above->x - below.x);
}

float Square(float value)
{
    return value * value;
}

} // namespace

float BikeEngine::CalcEngineTorque(float factor, float rpm) const
{
    if (engineTorqueFromFile)
    {
        return TorqueFromRows(torqueRPMValues, rpm) * factor;
    }
    if (rpm < 0.0f)
    {
        return 0.0f;
    }
    float torque = 0.0f;
    if (rpm < maxTorqueRPM)
    {
        // A parabola from 0 at standstill to maxTorque; at half of maxTorqueRPM it gives three
        // quarters.
        torque = maxTorque * (1.0f - Square(rpm / maxTorqueRPM - 1.0f));
    }
    else
    {
        // Falls so that it gives the highest power where that is to be.
        const float torqueAtMaxPower = maxPower * CV2KW * 1000.0f / maxPowerAngVel;
        torque = maxTorque - Square(rpm - maxTorqueRPM) * (maxTorque - torqueAtMaxPower) /
                                 Square(maxPowerRPM - maxTorqueRPM);
    }
    return std::max(torque, 0.0f) * factor;
}

float BikeEngine::CalcEngineFrictionTorque(float factor, float rpm) const
{
    constexpr float least = 0.1f;
    // Falls from 1 at standstill to 0.1 at minRPM, where it meets the constant without a jump.
    // With minRPM 1000 and maxRPM 8000 the bracket below is 1 at 0, 0.2125 at 1000, 0.55 at 4000
    // and 1 again at 8000.
    const float base = rpm < minRPM ? 1.0f - 0.9f * rpm / minRPM : least;
    return maxPowerEngineTorque * factor * engineFrictionFactor *
           (base + (1.0f - base) * rpm / maxRPM);
}

void BikeEngine::CalcValues(float externalFactor, bool setMaxPower)
{
    maxPowerAngVel = maxPowerRPM * RPM2angularVelo;
    maxPowerEngineTorque = CalcEngineTorque(1.0f, maxPowerRPM);

    const auto torque = [&](float rpm) { return CalcEngineTorque(externalFactor, rpm); };
    const auto netTorque = [&](float rpm) {
        return torque(rpm) - CalcEngineFrictionTorque(externalFactor, rpm);
    };
    const auto power = [](float ofTorque, float rpm) {
        return KW2CV * ofTorque * rpm * RPM2angularVelo / 1000.0f;
    };
    // Where a curve rises, its next value is the highest so far.
    const auto findPeak = [&](auto curve, float& peak, float& peakRPM) {
        for (float rpm = minRPM; rpm < maxRPM; rpm += 1.0f)
        {
            const float next = curve(rpm + 1.0f);
            if (next > curve(rpm))
            {
                peak = next;
                peakRPM = rpm + 1.0f;
            }
        }
    };
    findPeak(netTorque, maxNetTorque, maxNetTorqueRPM);
    findPeak([&](float rpm) { return power(netTorque(rpm), rpm); }, maxNetPower, maxNetPowerRPM);
    if (setMaxPower)
    {
        findPeak(torque, maxTorque, maxTorqueRPM);
        findPeak([&](float rpm) { return power(torque(rpm), rpm); }, maxPower, maxPowerRPM);
    }
}

void BikeEngine::CalcIdleThrottle()
{
    constexpr int steps = 10000;
    const float torque = CalcEngineTorque(1.0f, minRPM);
    const float friction = CalcEngineFrictionTorque(1.0f, minRPM);
    idleNetTorque = torque - friction;
    idlethrottle = 0.0f;
    // Tries throttles in steps of 0.0001 until the torque covers the friction: 40 against 5 gives
    // 0.125. An engine too weak for that ends at full throttle, and without friction the result is
    // 0.
    for (int step = 1; friction > 0.0f && step <= steps; ++step)
    {
        idlethrottle = static_cast<float>(step) / static_cast<float>(steps);
        if (torque * idlethrottle >= friction)
        {
            break;
        }
    }
    idlethrottleMinRPMDown = idlethrottle;
}
