/*
 * Writes a skipped hint to the log and reports it as an event whose name is the event text joined
 * directly to the level name.
 */
#include "game/mission/hints/HintSkipping.h"

#include "engine/core/Log.h"
#include "game/level/GameSettings.h"
#include "sdk/core/PluginManager.h"

namespace Hints
{

void ReportSkipping(const char* event)
{
    const std::string level = GameSettings::Instance().levelSettings.LevelName();
    engine::LogInfo(std::string("****LOG EVENT ") + event + " " + level);
    PluginManager::LogEvent(event + level);
}

} // namespace Hints
