/*
 * Estimates in each physics step how strongly the vehicle accelerates, smooths that value, and
 * takes a comfort point when it exceeds the gentle limit, with a pause between complaints.
 */
#include "game/level/Patient.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Scoring::ComfortPoints;

void Patient::Describe(engine::TypeBuilder<Patient>& type)
{
    type.Field("gentle", &Patient::gentle).Field("interval", &Patient::interval);
}

void Patient::OnPhysicsStep()
{
    const GameManager& level = *GameManager::Instance();
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    const engine::Ref<Vehicle> vehicle = level.Vehicle();
    if (vehicle == nullptr || comfort == nullptr)
    {
        return;
    }
    constexpr float settling = 0.4f; // s
    constexpr float shock = 30.0f;   // more is no driving but a rewind or a crash, m/s²
    const float step = engine::Time::StepLength();
    const Vector3 acceleration = (vehicle->Rigidbody()->Velocity() - lastVelocity) / step;
    // Updated before the early return below, so that the step after a pause or shock does not
    // measure a jump from an old velocity.
    lastVelocity = vehicle->Rigidbody()->Velocity();
    if (level.GameState() != VorurazIvoz::Gameplay::GameState::Playing ||
        acceleration.Length() > shock)
    {
        felt = {};
        return;
    }
    // With a step of 0.02 s each new value weighs 0.05, so a steady 10 m/s² passes the limit of 5
    // after 14 steps, or 0.28 s.
    felt = Lerp(felt, acceleration, step / settling);

    const float now = level.ElapsedTime();
    const bool isUndone = now < lastComplaint; // by a rewind
    if (felt.Length() > gentle && (isUndone || now >= lastComplaint + interval))
    {
        lastComplaint = now;
        comfort->DecreasePoints(ComfortPoints::ComfortPointsType::Ride, 1.0f);
    }
}
