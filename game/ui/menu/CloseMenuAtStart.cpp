/*
 * Closes the window called menuName ten frames after its routine starts. BeforeLoadingScreenHide
 * is raised before that wait, and MenuLoaded once the closing has been asked for.
 */
#include "game/ui/menu/CloseMenuAtStart.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/menu/MenuManager.h"

void CloseMenuAtStart::Describe(engine::TypeBuilder<CloseMenuAtStart>& type)
{
    type.Field("menuName", &CloseMenuAtStart::menuName);
}

void CloseMenuAtStart::OnFirstFrame()
{
    StartRoutine(CloseMenu());
}

engine::Routine CloseMenuAtStart::CloseMenu()
{
    BeforeLoadingScreenHide();
    constexpr int framesToBuildTheMenu = 10;
    for (int frame = 0; frame < framesToBuildTheMenu; ++frame)
    {
        co_await engine::NextFrame();
    }
    MenuManager::Instance().CloseMenu(menuName);
    MenuLoaded();
}
