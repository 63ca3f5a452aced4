/*
 * Declares the call that makes the car physics types known.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

namespace carphysics
{

void RegisterCarPhysicsTypes(engine::TypeRegistry& types);

} // namespace carphysics
