#pragma once

#include "engine/core/Ref.h"

#include <cstdint>

namespace engine
{
class SurfaceMaterial;
template <class T>
class TypeBuilder;
} // namespace engine

namespace carphysics
{

enum class SurfaceType : std::int32_t
{
    track = 0,
    grass = 1,
    sand = 2,
    offroad = 3,
    oil = 4
};
void Describe(engine::TypeBuilder<SurfaceType>& type);

/// How wheels do on one kind of ground.
struct GroundSurface
{
    engine::Ref<engine::SurfaceMaterial> physicMaterial; ///< that ground colliders are made of
    float grip = 1.0f;                                   ///< factor on the tyre's
    float rollingFriction = 0.018f;                      ///< share of the load
    float staticFriction = 1.0f;                         ///< share of the load that holds at rest
    bool isSkidSmoke = true;
    bool isSkidMark = true;
    bool isDirty = false; ///< what sticks to the tyre stays
    SurfaceType surfaceType = SurfaceType::track;

    static void Describe(engine::TypeBuilder<GroundSurface>& type);
};

} // namespace carphysics
