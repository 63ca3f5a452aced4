/*
 * Turns a load and the wheel's speeds into road forces. CalcForces looks up the slips at which the
 * tyre grips best under that load, lets the real slips follow the speeds, and reads the force
 * curves at their common size. The curves also store their relaxation lengths in the object for
 * the next FollowSlip, so a step depends on the one before. The ideal slips come from tables,
 * built by running the same curves over many slips once the coefficients are set.
 */
#include "game/motorbike/BikeTyre.h"

#include "engine/core/Maths.h"

namespace
{

/// A peak factor D, shape C, slope B and curvature E make a curve of the Magic Formula.
float MagicFormula(float C, float D, float BCD, float E, float slip)
{
    // BCD is the slope at no slip, so dividing by C and D leaves B. Less grip lowers D but not
    // BCD, which moves the peak to a smaller slip.
    const float x = BCD / (C * D) * slip;
    return D * std::sin(C * BikeTyre::PseudoAtan(x - E * (x - BikeTyre::PseudoAtan(x))));
}

/// The slip among evenly spread ones at which a force is highest; the old value when none is above
/// 0.
template <class Force>
float FindPeak(float farthest, int iterations, float old, Force force)
{
    // 400 steps over -2 to 2 lie 0.01 apart. A force that is not a number compares as false below,
    // so it cannot become the peak.
    const float step = 2.0f * farthest / static_cast<float>(iterations);
    float highest = 0.0f;
    float peak = old;
    for (float slip = -farthest; slip < farthest; slip += step)
    {
        const float value = force(slip);
        if (value > highest)
        {
            highest = value;
            peak = slip;
        }
    }
    return peak;
}

float FiniteOrZero(float value)
{
    return std::isfinite(value) ? value : 0.0f;
}

} // namespace

float BikeTyre::PseudoAtan(float x)
{
    const float size = std::abs(x);
    return x * (1.0f + 1.1f * size) / (1.0f + 2.0f / engine::pi * (1.6f * size + 1.1f * x * x));
}

BikeTyreForces BikeTyre::CalcForces(float Fz, const Step& step)
{
    // The curves hold up to 20 kN; beyond that the grip grows with the load, up to twice.
    constexpr float newtonsToKilo = 0.001f;
    constexpr float highestLoad = 20.0f;
    // A load of 30 kN is read from the curves as 20 kN, and gripOfLoad makes up for it with 1.5.
    const float load = std::min(Fz * newtonsToKilo, highestLoad);
    const float gripOfLoad = std::clamp(Fz * newtonsToKilo / highestLoad, 1.0f, 2.0f);

    LookupIdealSlipRatioIdealSlipAngle(load);
    FollowSlip(step);
    m_gripMaterial = (gripMaterial + gripSlip + gripVelo) * gripPressure * gripOfLoad;

    // Both slips share the tyre's grip: each takes its part of a curve at their common size.
    constexpr float smallestSlip = 0.0001f;
    longitudinalSlip = slipRatio / idealSlipRatio;
    lateralSlip = slipAngle / idealSlipAngle;
    // Slips of 0.6 and 0.8 of their ideal make a common 1.0: both curves are read at their peak,
    // and Fx gets 0.6 of its own, Fy 0.8. The lower bound avoids dividing 0 by 0 when the tyre
    // rolls freely.
    const float slip = std::max(
        std::sqrt(longitudinalSlip * longitudinalSlip + lateralSlip * lateralSlip), smallestSlip);

    BikeTyreForces forces;
    // While the ideal slips are still 0, the divisions give no finite number, and the tyre then
    // gives no force.
    forces.Fx =
        FiniteOrZero(longitudinalSlip / slip * CalcLongitudinalForce(load, idealSlipRatio * slip));
    forces.Fy = FiniteOrZero(lateralSlip / slip *
                             CalcLateralForce(load, idealSlipAngle * slip, inclination));
    if (step.enableForceFeedback && maxSteeringAngle != 0.0f)
    {
        forces.Mz = CalcAligningForce(load, slipAngle, inclination);
    }
    Fx = forces.Fx;
    Fy = forces.Fy;
    return forces;
}

void BikeTyre::FollowSlip(const Step& step)
{
    // So many metres the tyre rolls until its slip has followed; more above 50 km/h.
    const float byStep = step.invFixedTimeStepScalar;
    const float bySpeed = std::max(velo * 0.02f, 1.0f);
    // The floors keep a step from overshooting: at 108 km/h and 0.02 s the longitudinal slip
    // closes at most 30 * 0.02 / (0.35 * 2.16), about 0.79, of its gap.
    const float longWay = std::max(100.0f * relaxLong, 0.35f * byStep) * bySpeed;
    const float latWay = std::max(100.0f * relaxLat, 0.5f * byStep) * bySpeed;

    wheelTireVelo = angularVelocity * radiusLoaded;
    absRoadVelo = std::abs(wheelRoadVelo);
    const float speed = std::max(absRoadVelo, dampAbsRoadVelo);

    // Settles at the speed difference divided by speed. The lowest speed bounds it near
    // standstill: a tread at 4 m/s on a standing motorbike tends to 0.5 when dampAbsRoadVelo is 8.
    differentialSlipRatio +=
        (wheelTireVelo - wheelRoadVelo - differentialSlipRatio * speed) / longWay * step.seconds;
    slipRatio = std::clamp(differentialSlipRatio, -1.5f, 1.5f);

    const float answer = RearAnswer(step);
    tanSlipAngle += (wheelRoadVeloLat - speed * tanSlipAngle) / latWay * step.seconds;
    slipAngle =
        std::clamp(-engine::radiansToDegrees * PseudoAtan(tanSlipAngle) / answer, -90.0f, 90.0f);
}

/// Near straight running the rear tyre answers more sharply when it carries little.
float BikeTyre::RearAnswer(const Step& step) const
{
    const float range = 0.5f * idealSlipAngle;
    const float angle = std::abs(slipAngle);
    // With an ideal angle of 8 degrees, an angle of 1 and a factor of 0.6 this gives 0.7, and
    // FollowSlip divides by it. At half the ideal angle it reaches 1, so there is no jump.
    return isRear && angle < range ? (range * step.factor + angle * (1.0f - step.factor)) / range
                                   : 1.0f;
}

// At 0 the shortest ways in FollowSlip apply; BikeWheel::Compress brings this about by setting the
// stiffnesses to 0.
float BikeTyre::Relaxation(float stiffness, float tireStiffness) const
{
    return pressure != 0.0f && tirePressureEnabled && tireStiffness > 0.0f
               ? stiffness / tireStiffness
               : 0.0f;
}

float BikeTyre::CalcLongitudinalForce(float Fz, float atSlipRatio)
{
    constexpr float percent = 100.0f;
    maxFy = forwardGripFactor * m_gripMaterial * (b[1] * Fz * Fz + b[2] * Fz);
    const float BCD = (b[3] * Fz * Fz + b[4] * Fz) * std::exp(-b[5] * Fz);
    relaxLong = Relaxation(BCD, longitudinalTireStiffness);
    const float E = b[6] * Fz * Fz + b[7] * Fz + b[8];
    return MagicFormula(b[0], maxFy, BCD, E, percent * atSlipRatio);
}

float BikeTyre::CalcLateralForce(float Fz, float atSlipAngle, float atInclination)
{
    const float lean = std::abs(atInclination);
    maxFx = sidewaysGripFactor * m_gripMaterial * (a[1] * Fz * Fz + a[2] * Fz);
    const float BCD = a[3] * std::sin(2.0f * PseudoAtan(Fz / a[4])) * (1.0f - a[5] * lean);
    relaxLat = Relaxation(BCD, lateralTireStiffness);
    const float E = a[6] * Fz + a[7];
    // The part of the shift that comes from leaning grows from 0 at rest to full at 0.01 m/s, so a
    // standing tyre gets none of it.
    const float rolling = engine::Clamp01(100.0f * absRoadVelo);
    const float shift = a[13] + a[12] * Fz - a[11] * Fz * rolling * lean;
    return MagicFormula(a[0], maxFx, BCD, E, atSlipAngle) + shift;
}

float BikeTyre::CalcAligningForce(float Fz, float atSlipAngle, float atInclination)
{
    const float lean = std::abs(atInclination);
    maxMz = sidewaysGripFactor * m_gripMaterial * (c[1] * Fz * Fz + c[2] * Fz);
    const float BCD = (c[3] * Fz * Fz + c[4] * Fz) * (1.0f - c[6] * lean) * std::exp(-c[5] * Fz);
    const float E = (c[7] * Fz * Fz + c[8] * Fz + c[9]) * (1.0f - c[10] * lean);
    return MagicFormula(c[0], maxMz, BCD, E, atSlipAngle) +
           (c[14] * Fz * Fz + c[15] * Fz) * atInclination + c[16] * Fz + c[17];
}

void BikeTyre::LoadTables(const carphysics::TyreTables& tables)
{
    a = tables.lateral;
    b = tables.longitudinal;
    c = tables.aligning;
}

void BikeTyre::CalculateIdealSlipRatioIdealSlipAngle(int tablesize)
{
    constexpr float loadStep = 0.5f; // kN
    constexpr int iterations = 400;
    const std::size_t size = static_cast<std::size_t>(tablesize);
    slipRatio_hat.resize(size);
    slipAngle_hat.resize(size);
    for (std::size_t entry = 0; entry < size; ++entry)
    {
        // 40 entries reach the 20 kN at which CalcForces stops.
        FindIdealSlipRatioIdealSlipAngle(static_cast<float>(entry + 1) * loadStep, entry,
                                         iterations);
    }
}

void BikeTyre::FindIdealSlipRatioIdealSlipAngle(float load, std::size_t entry, int iterations)
{
    constexpr float farthestRatio = 2.0f;
    constexpr float farthestAngle = 20.0f; // degrees
    slipRatio_hat[entry] =
        FindPeak(farthestRatio, iterations, slipRatio_hat[entry],
                 [&](float ratio) { return CalcLongitudinalForce(load, ratio); });
    slipAngle_hat[entry] =
        FindPeak(farthestAngle, iterations, slipAngle_hat[entry],
                 [&](float angle) { return CalcLateralForce(load, angle, 0.0f); });
}

void BikeTyre::LookupIdealSlipRatioIdealSlipAngle(float load)
{
    if (slipRatio_hat.empty())
    {
        return;
    }
    // Entry n is for a load of (n + 1) / 2 kN.
    const float last = static_cast<float>(slipRatio_hat.size() - 1);
    // A load of 1.25 kN gives position 1.5, halfway between the entries for 1 and 1.5 kN; loads
    // outside the table take its end entries.
    const float position = std::clamp(2.0f * load - 1.0f, 0.0f, last);
    const std::size_t entry = static_cast<std::size_t>(position);
    const std::size_t next = std::min(entry + 1, slipRatio_hat.size() - 1);
    const float blend = position - static_cast<float>(entry);
    idealSlipRatio = engine::Lerp(slipRatio_hat[entry], slipRatio_hat[next], blend);
    idealSlipAngle = engine::Lerp(slipAngle_hat[entry], slipAngle_hat[next], blend);
}

void BikeTyre::SetTireStiffness()
{
    constexpr float pascalsPerKilo = 1000.0f;
    const float sidewall = radius - rimRadius;
    verticalTireStiffness =
        radius / rimRadius * 0.25f * width * pressure * pascalsPerKilo / sidewall;
    lateralTireStiffness = longitudinalTireStiffness = 0.0f;
    if (pressure == 0.0f)
    {
        return;
    }
    constexpr float softest = 20000.0f;
    const float stiffness = (1.0f - sidewall / radius * (radius / width)) * 4.0f * width *
                            (pressure + 0.24f * optimalPressure) * pascalsPerKilo;
    // A sidewall higher than the tyre is wide makes the stiffness negative, which the lowest value
    // catches; exactly 0 stays 0.
    lateralTireStiffness = stiffness != 0.0f && stiffness < softest ? softest : stiffness;
    longitudinalTireStiffness = 4.0f * lateralTireStiffness;
}
