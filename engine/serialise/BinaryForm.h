#pragma once

#include "engine/serialise/Document.h"

#include <cstdint>

/// What the binary writer and reader have in common. A document is a table of names, a table of
/// types, then the root element; numbers have their low byte first.
namespace engine
{

/// How the first byte of an element tells its kind. Kinds "with id" carry the number by which
/// references name them.
struct BinaryKind
{
    ElementKind kind;
    std::uint8_t plain;
    std::uint8_t withId; ///< 0: the kind has none
};

/// In the order of ElementKind.
inline constexpr BinaryKind binaryKinds[] = {
    {ElementKind::Collection, 1, 10},  {ElementKind::Complex, 2, 8},
    {ElementKind::Dictionary, 3, 11},  {ElementKind::MultiArray, 4, 13},
    {ElementKind::Null, 5, 0},         {ElementKind::Simple, 6, 0},
    {ElementKind::SingleArray, 7, 12}, {ElementKind::Reference, 9, 9},
};

} // namespace engine
