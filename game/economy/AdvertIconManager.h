#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The screens for which the places of promotion icons are laid out.
enum class AdIconScreenVariant : std::int32_t
{
    Aspect_Any = 0,
    Aspect_16x9 = 1,
    Aspect_4x3 = 2,
    Aspect_21x9 = 3
};
void Describe(engine::TypeBuilder<AdIconScreenVariant>& type);

/// Knows whether there are icons that promote other games, and which places suit this screen.
class AdvertIconManager
{
public:
    static bool IconsAvailable();
    static bool ScreenVariantMatch(AdIconScreenVariant iconScreenVariant);
};
