/*
 * Gives the watcher component a description that adds nothing to it.
 */
#include "framework/host/TesselWatcher.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix
{

void TesselWatcher::Describe(engine::TypeBuilder<TesselWatcher>&) {}

} // namespace Stavix
