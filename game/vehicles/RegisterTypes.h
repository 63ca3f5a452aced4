/*
 * Declares the registration of the vehicle types; the registry needs only a forward declaration.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterVehicleTypes(engine::TypeRegistry& types);
