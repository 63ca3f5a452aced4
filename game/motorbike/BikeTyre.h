#pragma once

#include "engine/carphysics/TyreTables.h"

#include <array>
#include <vector>

/// What the road does to a tyre.
struct BikeTyreForces
{
    float Fx = 0.0f; ///< forward, N
    float Fy = 0.0f; ///< to the right, N
    float Mz = 0.0f; ///< turns the wheel back to straight, Nm
};

/// The tyre of a motorbike's wheel: turns load, speeds and spin into forces. The force curves are
/// the Magic Formula; the slip follows the speeds with some delay, as rubber does. It knows nothing
/// of the engine, and the wheel hands it what it needs.
class BikeTyre
{
public:
    /// What the chassis says about a physics step.
    struct Step
    {
        float seconds = 0.02f;
        float invFixedTimeStepScalar = 1.0f; ///< the step's length compared to 0.02 s
        float factor = 1.0f;                 ///< by which the rear tyre answers, from the loads
        bool enableForceFeedback = false;    ///< works out the aligning moment too
    };

    // --- Coefficients, and grip as factors

    std::array<float, 15> a = carphysics::TyreTables().lateral;
    std::array<float, 11> b = carphysics::TyreTables().longitudinal;
    std::array<float, 18> c = carphysics::TyreTables().aligning;

    float gripMaterial = 1.0f; ///< of the ground
    float gripSlip = 0.0f;     ///< added to it
    float gripVelo = 0.0f;     ///< added to it
    float gripPressure = 1.0f;
    float sidewaysGripFactor = 1.0f;
    float forwardGripFactor = 1.0f;

    // --- Size

    float mass = 50.0f;             ///< of the wheel, kg
    float radius = 0.34f;           ///< m
    float rimRadius = 0.0f;         ///< m
    float width = 0.2f;             ///< m
    float maxSteeringAngle = 33.0f; ///< degrees

    float pressure = 200.0f;        ///< kPa; 0 takes the tyre as rigid
    float optimalPressure = 200.0f; ///< kPa
    bool tirePressureEnabled = true;

    // --- Given by the wheel before each evaluation

    bool isRear = false;
    float wheelRoadVelo = 0.0f;    ///< along the road, m/s
    float wheelRoadVeloLat = 0.0f; ///< across it, m/s
    float angularVelocity = 0.0f;  ///< rad/s
    float radiusLoaded = 0.34f;    ///< m
    float inclination = 0.0f;      ///< to the ground, degrees
    float velo = 0.0f;             ///< of the motorbike, km/h
    float dampAbsRoadVelo = 8.0f;  ///< the lowest road speed that slips are worked out with, m/s

    // --- State

    float m_gripMaterial = 1.0f; ///< all grip together
    float wheelTireVelo = 0.0f;  ///< speed of the tread, m/s
    float absRoadVelo = 0.0f;    ///< m/s
    float differentialSlipRatio = 0.0f;
    float slipRatio = 0.0f;
    float tanSlipAngle = 0.0f;
    float slipAngle = 0.0f;        ///< degrees
    float Fx = 0.0f;               ///< of the last evaluation, forward, N
    float Fy = 0.0f;               ///< likewise, to the right
    float longitudinalSlip = 0.0f; ///< 1 where the tyre grips best
    float lateralSlip = 0.0f;      ///< likewise
    float idealSlipRatio = 0.0f;   ///< for the present load
    float idealSlipAngle = 0.0f;   ///< degrees
    float maxFx = 0.0f;            ///< highest lateral force at the last evaluation, N
    float maxFy = 0.0f;            ///< highest longitudinal one, N
    float maxMz = 0.0f;

    float lateralTireStiffness = 0.0f;      ///< N/m
    float longitudinalTireStiffness = 0.0f; ///< N/m
    float verticalTireStiffness = 0.0f;     ///< N/m
    float relaxLong = 0.0f;                 ///< m/100
    float relaxLat = 0.0f;                  ///< m/100

    /// Where the curves peak, for loads of 0.5 kN, 1 kN and so on.
    std::vector<float> slipRatio_hat;
    std::vector<float> slipAngle_hat;

    /// Stands in for the arctangent.
    static float PseudoAtan(float x);

    /// @param Fz the load, N
    BikeTyreForces CalcForces(float Fz, const Step& step);

    /// The curves; here loads are kN.
    float CalcLongitudinalForce(float Fz, float atSlipRatio);
    float CalcLateralForce(float Fz, float atSlipAngle, float atInclination);
    float CalcAligningForce(float Fz, float atSlipAngle, float atInclination);

    /// Takes over the coefficients of a type of tyre.
    void LoadTables(const carphysics::TyreTables& tables);

    /// Builds the tables of ideal slips; to be called after any change of coefficients.
    void CalculateIdealSlipRatioIdealSlipAngle(int tablesize);
    void FindIdealSlipRatioIdealSlipAngle(float load, std::size_t entry, int iterations);
    void LookupIdealSlipRatioIdealSlipAngle(float load);

    /// Works out how far the rubber gives way from pressure and size.
    void SetTireStiffness();

private:
    void FollowSlip(const Step& step);
    float RearAnswer(const Step& step) const;
    float Relaxation(float stiffness, float tireStiffness) const;
};
