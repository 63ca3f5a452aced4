#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>

/// Takes the loading window away once the menu stands. While it exists the player is in the menu.
class CloseMenuAtStart final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CloseMenuAtStart>& type);

    static bool IsInMenu() { return isInMenu; }

    static inline engine::Event<> BeforeLoadingScreenHide;
    static inline engine::Event<> MenuLoaded;

    void OnCreate() override { isInMenu = true; }
    void OnFirstFrame() override;
    void OnDestroy() override { isInMenu = false; }

    std::string menuName = "Loading";

private:
    engine::Routine CloseMenu();

    static inline bool isInMenu = false;
};
