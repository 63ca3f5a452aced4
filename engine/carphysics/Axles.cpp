/*
 * Gathers a vehicle's wheels from its axles in a fixed order, front axle first and left before
 * right. Axle::Wheels leaves out empty places, Axles::All lists the axles, and OnCreate combines
 * both to fill allWheels and hand out the shared skid marks.
 */
#include "engine/carphysics/Axles.h"

#include "engine/carphysics/SkidMarks.h"
#include "engine/core/TypeBuilder.h"

namespace carphysics
{

void Axle::Describe(engine::TypeBuilder<Axle>& type)
{
    type.Field("leftWheel", &Axle::leftWheel)
        .Field("rightWheel", &Axle::rightWheel)
        .Field("suspensionTravel", &Axle::suspensionTravel)
        .Field("suspensionRate", &Axle::suspensionRate)
        .Field("bumpRate", &Axle::bumpRate)
        .Field("reboundRate", &Axle::reboundRate)
        .Field("antiRollBarRate", &Axle::antiRollBarRate)
        .Field("forwardGripFactor", &Axle::forwardGripFactor)
        .Field("sidewaysGripFactor", &Axle::sidewaysGripFactor)
        .Field("brakeFrictionTorque", &Axle::brakeFrictionTorque)
        .Field("handbrakeFrictionTorque", &Axle::handbrakeFrictionTorque)
        .Field("maxSteeringAngle", &Axle::maxSteeringAngle)
        .Field("powered", &Axle::powered);
}

// Without a left wheel the right one comes first, so a place in the result tells the side only
// when there are two.
std::vector<Wheel*> Axle::Wheels() const
{
    std::vector<Wheel*> wheels;
    for (const engine::Ref<Wheel>& wheel : {leftWheel, rightWheel})
    {
        if (wheel != nullptr)
        {
            wheels.push_back(wheel.Get());
        }
    }
    return wheels;
}

void Axles::Describe(engine::TypeBuilder<Axles>& type)
{
    type.Field("frontAxle", &Axles::frontAxle)
        .Field("rearAxle", &Axles::rearAxle)
        .Field("otherAxles", &Axles::otherAxles)
        .Field("skidMarks", &Axles::skidMarks);
}

// The pointers lead into this component, and those to otherAxles hold only until that vector grows
// or shrinks.
std::vector<Axle*> Axles::All()
{
    std::vector<Axle*> all{&frontAxle, &rearAxle};
    for (Axle& axle : otherAxles)
    {
        all.push_back(&axle);
    }
    return all;
}

void Axles::OnCreate()
{
    for (const Axle* axle : All())
    {
        for (Wheel* wheel : axle->Wheels())
        {
            // Wheels put on an axle after creation do not join this list.
            allWheels.emplace_back(wheel);
            if (!wheel->HasSkidmarks())
            {
                wheel->SetSkidmarks(skidMarks);
            }
        }
    }
}

} // namespace carphysics
