#include "game/mission/hints/HintSkipping.h"

#include "game/level/GameSettings.h"
#include "sdk/core/PluginManager.h"

namespace Hints
{

void ReportSkipping(const char* event)
{
    PluginManager::LogEvent(event + GameSettings::Instance().levelSettings.LevelName());
}

} // namespace Hints
