#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/input/InputLayer.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"

#include <vector>

class AppBanner;
class AppIcon;

namespace engine
{
class Canvas;
class CanvasImage;
class EventSystem;
class LayoutElement;
class RectTransform;
} // namespace engine

/// The more-games window: the publisher's other applications, with banners of some of them above.
/// It opens with the first picture that arrives. Parameters of the configuration decide what it
/// shows.
class PellorMoreGamesWindowManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PellorMoreGamesWindowManager>& type);

    /// Made at first use; null where there is no template for it.
    static engine::Ref<PellorMoreGamesWindowManager> Instance();

    /// @param parent the object to live below; null: it stays where it is
    void Initialize(engine::Ref<engine::Transform> parent);

    /// Exactly one of `MoreGamesFailed` and `MoreGamesClosed` follows, the first maybe at once.
    void ShowMoreGames();
    void Exit();
    int CountMoreGamesAppsToShow() const;

    engine::Event<> MoreGamesOpened;
    engine::Event<> MoreGamesFailed; ///< there is nothing to show
    engine::Event<> MoreGamesClosed;

    // --- For the applications in it
    void AppIconLoaded() { ++loadedIcons; }
    void AppIconFailed(AppIcon& appIcon);

    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

    engine::Ref<engine::Canvas> QVMoreGamecCanvas;
    engine::Ref<engine::RectTransform> MoreGamesListTransform; ///< holds the applications
    engine::Ref<engine::CanvasImage> Dimmer;
    engine::Ref<engine::EventSystem> EventSystem; ///< active while the window is open
    engine::Ref<engine::LayoutElement> ScrollViewLayout;
    engine::Ref<AppBanner> banner;

private:
    static std::vector<PMMGAppInfo> FindBanners();
    static std::vector<PMMGAppInfo> FindApps();

    engine::Routine ShowMoreGamesWindow();
    engine::Routine CreateAppObjects(std::vector<PMMGAppInfo> apps);
    engine::Routine OnInstalledAppsUpdated();
    void UpdateAppWindowHeight();
    void SetDimness();
    void Leave(const engine::Event<>& outcome);

    bool isShown = false;            ///< or about to be
    engine::InputLayer keys{500.0f}; ///< in front of the game's own windows
    int loadedIcons = 0;
    std::size_t appsToCreate = 0;
    std::vector<engine::Ref<AppIcon>> appIconsCreated; ///< in the list's order
};
