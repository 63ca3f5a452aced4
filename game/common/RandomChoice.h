#pragma once

#include "engine/core/Random.h"
#include "engine/scene/World.h"

#include <vector>

/// The world's source of random numbers.
inline engine::Random& Chance()
{
    return *engine::World::Current().Outside().random;
}

/// One of several things, each as likely as the others. There has to be one.
template <class T>
const T& OneOf(const std::vector<T>& things)
{
    return things[static_cast<std::size_t>(Chance().Int(0, static_cast<int>(things.size())))];
}
