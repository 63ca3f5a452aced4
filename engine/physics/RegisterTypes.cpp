/*
 * Makes the physics types known to the registry under "Engine", and gives the resources a reader
 * for surface materials.
 */
#include "engine/physics/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/ValueReader.h"

namespace engine
{

void RegisterPhysicsTypes(TypeRegistry& types)
{
    types.Add<CapsuleAxis>("Engine");
    types.Add<Rigidbody>("Engine");
    types.Add<BoxCollider>("Engine");
    types.Add<SphereCollider>("Engine");
    types.Add<CapsuleCollider>("Engine");
    types.Add<MeshCollider>("Engine");
    types.Add<WheelCollider>("Engine");
    types.Add<ConfigurableJoint>("Engine");
    types.Add<CharacterJoint>("Engine");

    Resources::AddReader<SurfaceMaterial>({".surface.json"}, [](const std::string& file) {
        auto surface = std::make_unique<SurfaceMaterial>();
        // Fills the new material from the JSON by way of its type description. Should reading
        // throw, the pointer still frees the material, and nothing half read is returned.
        ValueReader().Read(ReadJsonFile(file), TypeOf<SurfaceMaterial>(), surface.get());
        return surface;
    });
}

} // namespace engine
