#include "engine/core/Application.h"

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
    static Application application;
    return application;
}

} // namespace engine
