#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine
{

template <class T>
class TypeBuilder;

/// The 32 layers that objects are sorted into, for cameras, physics and queries. Their names come
/// from the project's settings.
class Layers
{
public:
    static constexpr int count = 32;

    /// -1 when no layer has the name.
    static int Number(std::string_view name);
    static const std::string& Name(int number);
    static void SetName(int number, std::string name);
};

/// A choice of layers.
struct LayerMask
{
    std::uint32_t bits = 0;

    static constexpr LayerMask All() { return {0xFFFFFFFFu}; }
    static LayerMask Of(std::initializer_list<std::string_view> names);

    constexpr bool Contains(int layer) const { return (bits >> layer & 1u) != 0; }
    constexpr bool operator==(const LayerMask&) const = default;

    static void Describe(TypeBuilder<LayerMask>& type);
};

} // namespace engine
