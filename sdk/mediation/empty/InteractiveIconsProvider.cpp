/*
 * Works out a row of square places along the top or bottom edge and registers them with
 * PluginManager. The centres kept in icons serve to unregister the same places later, and also
 * tell whether a row is shown.
 */
#include "sdk/mediation/empty/InteractiveIconsProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Screen.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>
#include <utility>

using namespace engine;

void InteractiveIconsProvider::Describe(TypeBuilder<InteractiveIconsProvider>& type)
{
    type.Base<IProvider>();
}

bool InteractiveIconsProvider::ShowBanner(BannerPosition position)
{
    constexpr int largeScreen = 1500; // pixels

    const int width = Screen::Width();
    const int height = Screen::Height();
    const bool isLarge = std::max(width, height) > largeScreen;
    const int size = isLarge ? 180 : 90;
    const int gap = isLarge ? 8 : 4;
    const int step = size + gap;
    // The shorter side sets the number, so the row fits either way up. At 1920 by 1080 the step is
    // 188, which gives 5 places and a margin of 94; a centred row starts at 490, its first centre
    // at 584.
    const int count = std::min(width, height) / step;
    const int margin = size / 2 + gap / 2; // from an end of the row to the first centre

    int left = width / 2 - count * step / 2;
    if (position == BannerPosition::bottom_left)
    {
        left = 0;
    }
    else if (position == BannerPosition::bottom_right)
    {
        left = width - count * step;
    }
    // y counts from the bottom edge. The test relies on the enum listing the top positions from
    // up_left on.
    const bool isAtTop = position >= BannerPosition::up_left;
    const int y = isAtTop ? height - margin : margin;

    HideBanner(); // an earlier row
    for (int index = 0; index < count; ++index)
    {
        const int x = left + margin + index * step;
        icons.emplace_back(static_cast<float>(x), static_cast<float>(y));
        PluginManager::RegisterInteractiveIconPlace(x, y, size);
    }
    return true;
}

bool InteractiveIconsProvider::HideBanner()
{
    // Without a row there is no event, so a first ShowBanner does not report a hidden one.
    if (icons.empty())
    {
        return true;
    }
    // The list is emptied first, so IsBannerShowed is already false when the event is raised.
    for (const Vector2& place : std::exchange(icons, {}))
    {
        PluginManager::UnregisterInteractiveIconPlace(static_cast<int>(place.x),
                                                      static_cast<int>(place.y), 0);
    }
    BannerHideEvent();
    return true;
}
