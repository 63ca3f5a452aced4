#pragma once

#include "framework/data/PropertyTree.h"

namespace engine
{
class Type;
}

namespace Stavix::Config
{

/// Changes an object, with all that it holds, where a patch says so, and tells those parts of it
/// that want to know. Whoever holds the object sees the new values.
void UpdateContents(const engine::Type& type, void* target, const PropertyTreePtr& patch);

/// Gives an object what a new one has, and tells it.
void ResetContents(const engine::Type& type, void* target);

} // namespace Stavix::Config
