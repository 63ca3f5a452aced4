/*
 * Declares the function that registers the cross promotion types.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterSdkCrossPromoTypes(engine::TypeRegistry& registry);
