#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// An edge or a corner of the screen.
enum class ScreenEdgePosition : std::int32_t
{
    TopLeft = 0,
    TopRight = 1,
    BottomLeft = 2,
    BottomRight = 3,
    Top = 4,
    Bottom = 5,
    Left = 6,
    Right = 7,
    None = 999
};
void Describe(engine::TypeBuilder<ScreenEdgePosition>& type);
