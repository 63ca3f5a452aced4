/*
 * Answers what Vehicle asks about driving, reversing and steering by passing it on to the
 * BoatController of the same object.
 */
#include "game/boats/Boat.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/boats/BoatController.h"
#include "game/mission/finishes/BoatZoneFinish.h"

void Boat::Describe(engine::TypeBuilder<Boat>& type)
{
    type.Base<Vehicle>().Field("horn", &Boat::horn);
}

engine::Ref<BoatController> Boat::BoatController() const
{
    // Looked up on first use and then kept. A failed search is repeated at the next call, so a
    // controller added later is still found.
    if (boatController == nullptr)
    {
        boatController = GetComponent<::BoatController>();
    }
    return boatController;
}

void Boat::SetCanDrive(bool can)
{
    Vehicle::SetCanDrive(can);
    BoatController()->canControl = can;
}

bool Boat::ManualReverse() const
{
    return BoatController()->autoReverse;
}

void Boat::SetManualReverse(bool manual)
{
    BoatController()->autoReverse = manual;
}

float Boat::SteeringSensitivity() const
{
    const engine::Ref<::BoatController> controller = BoatController();
    return controller != nullptr ? controller->steerSensivity : Vehicle::SteeringSensitivity();
}

void Boat::SetSteeringSensitivity(float value)
{
    // Both copies are written, because the getter reads the controller's and falls back on
    // Vehicle's when there is no controller.
    Vehicle::SetSteeringSensitivity(value);
    if (const engine::Ref<::BoatController> controller = BoatController())
    {
        controller->steerSensivity = value;
    }
}

bool Boat::CorrectApproachAngle() const
{
    // The angle is waived only in levels that have a BoatZoneFinish; elsewhere Vehicle decides.
    return VorurazIvoz::Levels::BoatZoneFinish::Instance() != nullptr ||
           Vehicle::CorrectApproachAngle();
}
