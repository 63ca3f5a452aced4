#pragma once

#include "engine/core/Random.h"
#include "engine/scene/World.h"

#include <vector>

/// One of several things, each as likely as the others. There has to be one.
template <class T>
const T& OneOf(const std::vector<T>& things)
{
    engine::Random& random = *engine::World::Current().Outside().random;
    return things[static_cast<std::size_t>(random.Int(0, static_cast<int>(things.size())))];
}
