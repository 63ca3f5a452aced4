/*
 * Adds sound, horn and wipers to the common vehicle. Sounds looks its part up on demand, and both
 * Horn and StopEngine go through it, so a vehicle without sound needs no special case elsewhere.
 */
#include "game/vehicles/RoadVehicle.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/VehicleSound.h"

void RoadVehicle::Describe(engine::TypeBuilder<RoadVehicle>& type)
{
    type.Base<Vehicle>()
        .Field("FrontLights", &RoadVehicle::FrontLights)
        .Field("insideWipers", &RoadVehicle::insideWipers)
        .Field("outsideWipers", &RoadVehicle::outsideWipers);
}

engine::Ref<VehicleSound> RoadVehicle::Sounds() const
{
    return FindPart(sounds);
}

engine::Ref<engine::AudioSource> RoadVehicle::Horn() const
{
    const engine::Ref<VehicleSound> heard = Sounds();
    return heard != nullptr ? heard->CarHornSource() : engine::Ref<engine::AudioSource>();
}

void RoadVehicle::StopEngine()
{
    Vehicle::StopEngine();
    if (const engine::Ref<VehicleSound> heard = Sounds())
    {
        heard->Finish();
    }
}

void RoadVehicle::OnVehicleCollision(const engine::Collision& collision)
{
    // Any collision that arrives here ends the held speed, before the base class deals with it.
    SetSpeedControl(false);
    Vehicle::OnVehicleCollision(collision);
}

void RoadVehicle::SetWipers(bool on)
{
    // The switch is remembered even where there is no animator, so Wipers still answers rightly.
    wipers = on;
    for (const engine::Ref<engine::Animator>& animator : {insideWipers, outsideWipers})
    {
        if (animator != nullptr)
        {
            animator->SetBool("IsOn", on);
        }
    }
}
