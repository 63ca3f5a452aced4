#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <string>

class MenuWindow;

// Commands that move between windows.

class OpenMenuCommand : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenMenuCommand>& type);

    void HandlePressed(Button& pressed) override;

    std::string menuName;
};

/// Closes a window that is open.
class CloseMenuCommand : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<CloseMenuCommand>& type);

    void HandlePressed(Button& pressed) override;

    std::string menuName;

protected:
    engine::Ref<MenuWindow> Menu();

private:
    engine::Ref<MenuWindow> menu;
};

/// The same; inside a level it leaves for the menu.
class CloseMenuOrOpenScene final : public CloseMenuCommand
{
public:
    static void Describe(engine::TypeBuilder<CloseMenuOrOpenScene>& type);

    void HandlePressed(Button& pressed) override;
};

class MenuBackCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<MenuBackCommand>& type);

    void HandlePressed(Button& pressed) override;
};
