#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace VorurazIvoz::Cameras
{

/// Where the outside camera stands, and which side of a vehicle a marker stands for. Sides combine.
enum class RelativeCameraPosition : std::int32_t
{
    Back = 1,
    Front = 2,
    Right = 4,
    Left = 8,
    Center = 16, ///< from above
    Free = 32,   ///< where the player moves it
    Bonnet = 64
};
void Describe(engine::TypeBuilder<RelativeCameraPosition>& type);

constexpr bool HasSide(RelativeCameraPosition position, RelativeCameraPosition side)
{
    return (static_cast<std::int32_t>(position) & static_cast<std::int32_t>(side)) != 0;
}

} // namespace VorurazIvoz::Cameras
