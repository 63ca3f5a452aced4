#pragma once

#include "engine/core/Component.h"

#include <string>

class MenuWindow;

/// Opens its window, the credits, after another one at the end of a level, and lets time go on
/// meanwhile: they roll in game time.
class CreditsInLevel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CreditsInLevel>& type);

    void OnFirstFrame() override;

private:
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);

    engine::Routine Open();

    std::string after; ///< the name of that other window
};
