/*
 * Quitting is only a flag that others ask for: Quit() stops nothing itself, and nothing here
 * clears it.
 */
#include "engine/core/Application.h"

#include "engine/core/OnePerWorld.h"

namespace engine
{

void Application::Quit()
{
    isQuitting = true;
}

bool Application::IsQuitting() const
{
    return isQuitting;
}

Application& Application::Current()
{
    return OnePerWorld([] { return new Application; });
}

} // namespace engine
