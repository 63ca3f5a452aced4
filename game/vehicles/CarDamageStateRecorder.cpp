/*
 * Hands the car's damage to the recorder as one tracked value, read from and put back into its
 * CarDamageBones.
 */
#include "game/vehicles/CarDamageStateRecorder.h"

#include "engine/scene/SceneObject.h"

void CarDamageStateRecorder::OnCreate()
{
    // Both lambdas below go through this member, so it has to be set before either runs.
    body = GetComponent<CarDamageBones>();
    values.Add(
        damageState.damage, [this] { return body->Damage(); },
        [this](const std::shared_ptr<const CarDamage>& damage) { body->SetDamage(damage); });
    RegisterIfAllowed();
}
