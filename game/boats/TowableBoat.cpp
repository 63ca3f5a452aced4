/*
 * Ties a boat to the player's vehicle and reports its collisions as crashes. On the first frame it
 * signs up for the level's vehicle event, and when that comes it hands its body and anchor to the
 * vehicle's BoatTowing. Collisions take a separate path, straight to the level's crash handling.
 */
#include "game/boats/TowableBoat.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/BoatTowing.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void TowableBoat::Describe(engine::TypeBuilder<TowableBoat>& type)
{
    type.Base<Obstacle>()
        .Field("rigidBody", &TowableBoat::rigidBody)
        .Field("connectionAnchor", &TowableBoat::connectionAnchor)
        .Field("collisionMask", &TowableBoat::collisionMask);
}

void TowableBoat::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &TowableBoat::HandleVehicleLoaded);
    }
}

void TowableBoat::HandleVehicleLoaded()
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    // The towing part may sit anywhere below the vehicle. A vehicle that has none leaves the boat
    // untied, and that is no error.
    const engine::Ref<BoatTowing> towing = vehicle != nullptr
                                               ? vehicle->GetComponentInChildren<BoatTowing>()
                                               : engine::Ref<BoatTowing>();
    if (towing != nullptr)
    {
        towing->ConnectBoat(*rigidBody, *connectionAnchor);
    }
}

void TowableBoat::OnCollisionEnter(const engine::Collision& collision)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Layers outside the mask are ignored, so whatever the boat may touch without ending in a
    // crash must be kept out of collisionMask.
    if (level != nullptr && collision.collider != nullptr &&
        collisionMask.Contains(collision.collider->Object().Layer()))
    {
        level->CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
    }
}
