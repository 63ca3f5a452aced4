#pragma once

#include "engine/files/Resources.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// What the surface of colliders is made of. Colliders share it, and it is told apart by identity:
/// the wheels of motorbikes look up their grip by it.
class SurfaceMaterial final : public Asset
{
public:
    static void Describe(TypeBuilder<SurfaceMaterial>& type);

    float friction = 0.6f;   ///< sideways force per normal force; two surfaces take the mean
    float bounciness = 0.0f; ///< part of the speed that is left after an impact, 0 to 1
};

} // namespace engine
