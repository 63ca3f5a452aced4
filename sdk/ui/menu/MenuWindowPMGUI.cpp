/*
 * Connects a window to the menu manager of its world: it registers on its first frame, sends its
 * state changes out as the manager's events and leaves the manager when destroyed.
 */
#include "sdk/ui/menu/MenuWindowPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/World.h"
#include "sdk/ui/menu/MenuManagerPMGUI.h"
#include "sdk/ui/placement/PlacementManagerPMGUI.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"

void MenuWindowPMGUI::Describe(engine::TypeBuilder<MenuWindowPMGUI>& type)
{
    type.Base<BaseMenuWindow>();
}

void MenuWindowPMGUI::OnFirstFrame()
{
    engine::World::Current().Scenes().SceneLoaded.Add(this, &MenuWindowPMGUI::HandleSceneLoaded);
    SetUp();
    PlaceClosed();
    // Comes last because registering a default window opens it at once, which needs everything
    // that SetUp finds.
    MenuManagerPMGUI::Instance().RegisterElement(*this);
}

void MenuWindowPMGUI::OnDestroy()
{
    // Goes first, so that a window destroyed in mid-animation no longer counts in IsAnimating when
    // the base class releases its lock.
    MenuManagerPMGUI::Instance().RemoveElement(*this);
    BaseMenuWindow::OnDestroy();
}

void MenuWindowPMGUI::HandleSceneLoaded(const std::string&)
{
    if (CurrentMenuState() == MenuState::Open)
    {
        // Asks the window directly, since the manager ignores one that is open already. The
        // opening is played again.
        Open();
    }
}

BasePlacementManager& MenuWindowPMGUI::Placement() const
{
    return PlacementManagerPMGUI::Instance();
}

void MenuWindowPMGUI::TellState()
{
    MenuManagerPMGUI& menus = MenuManagerPMGUI::Instance();
    switch (CurrentMenuState())
    {
    case MenuState::Opening:
        menus.MenuOpen(*this);
        break;
    case MenuState::Open:
        menus.MenuOpened(*this);
        break;
    case MenuState::Closing:
        menus.MenuClose(*this);
        break;
    case MenuState::Closed:
        menus.MenuClosed(*this);
        break;
    }
}

void MenuWindowPMGUI::BlockTouches(bool block)
{
    if (const engine::Ref<DragObserverPMGUI> touches = DragObserverPMGUI::Instance())
    {
        // Another window may be on its way still.
        touches->SetBlockTouches(block || MenuManagerPMGUI::Instance().IsAnimating());
    }
}
