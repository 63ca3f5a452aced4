/*
 * Looks up the object's parts and stores them for derived classes; calling it again overwrites all
 * four references.
 */
#include "game/scenes/StoringTessel.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void StoringTessel::InitTesselVariables()
{
    transform = &Transform();
    collider = GetComponent<engine::Collider>();
    renderer = GetComponent<engine::Renderer>();
    rigidbody = GetComponent<engine::Rigidbody>();
}
