#pragma once

#include "engine/core/Component.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// Gives an echo to all sounds of its object, for as long as it is there and switched on.
class EchoFilter final : public Component
{
public:
    float delay = 350.0f;    ///< ms, up to 400
    float decayRatio = 0.5f; ///< how loud each echo is, compared with the one before it

    static void Describe(TypeBuilder<EchoFilter>& type);
};

} // namespace engine
