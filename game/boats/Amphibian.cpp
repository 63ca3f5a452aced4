#include "game/boats/Amphibian.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "game/boats/BoatController.h"

void Amphibian::Describe(engine::TypeBuilder<Amphibian>& type)
{
    type.Base<Car>().Needs<::BoatController>();
}

void Amphibian::OnPhysicsStep()
{
    Car::OnPhysicsStep();

    // Only the water holds the body back: on land the tyres and the wind do.
    constexpr float dragInWater = 0.1f;
    constexpr float angularDragInWater = 0.8f;
    constexpr float angularDragOnLand = 0.05f;
    ::BoatController& boat = *BoatController();
    const bool swims = boat.IsAfloat();
    Rigidbody()->SetDrag(swims ? dragInWater : 0.0f);
    Rigidbody()->SetAngularDrag(swims ? angularDragInWater : angularDragOnLand);

    boat.canControl = CanDrive() && swims; // the propeller rests on land
    boat.hasLever = !Drivetrain()->autoReverse;
    boat.isInReverse = Drivetrain()->gear == carphysics::Drivetrain::firstReverse;
}
