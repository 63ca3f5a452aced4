#pragma once

#include "sdk/ui/menu/BaseMenuWindow.h"

/// A window of the SDK. While it is closed it waits outside of the screen.
class MenuWindowPMGUI final : public BaseMenuWindow
{
public:
    static void Describe(engine::TypeBuilder<MenuWindowPMGUI>& type);

    /// Puts it outside of the screen, where it waits.
    void ResetPlacementDisabled() { PlaceOffScreen(); }

    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    BasePlacementManager& Placement() const override;
    void TellState() override;
    void BlockTouches(bool block) override;
    void HandleSceneLoaded(const std::string& sceneName);
};
