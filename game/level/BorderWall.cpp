/*
 * Shows a warning while a collider that belongs to a vehicle, directly or through a parent, keeps
 * touching the wall.
 */
#include "game/level/BorderWall.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/Vehicle.h"

void BorderWall::OnCollisionStay(const engine::Collision& collision)
{
    if (collision.collider != nullptr &&
        collision.collider->GetComponentInParent<Vehicle>() != nullptr)
    {
        warning.Show("The way ends here.\nTurn back!");
    }
}
