/*
 * Tells the SDK at which pixels interactive icons may appear. Each AdvertIconPlacement registers
 * under its iconVariant when the screen's proportions suit it, and the manager keeps the places
 * grouped by that variant. Menu events open or close a group and show or hide its places, while
 * covering windows and the rating prompt are counted in hidePopupCounter, which hides icons
 * without closing their group. Menu events have no effect before InitIcons, but places may
 * register earlier. The start of a scene load hides everything, closes the groups and resets the
 * count.
 */
#include "game/economy/AdvertIconManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/placement/PlacementManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/ui/placement/BoundsObject.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace
{

/// Windows with places for icons, and the scene in which they count; empty for any.
struct MenuVariantData
{
    std::string_view menuName;
    IconPlacementVariant variant;
    std::string sceneName;
};

const std::array<MenuVariantData, 4>& MenuVariants()
{
    static const std::array<MenuVariantData, 4> variants{{
        {"Play", IconPlacementVariant::MenuScenePlayMenu, VantorSceneManager::MenuSceneName()},
        {"Levels", IconPlacementVariant::CommonSceneLevelsMenu, ""},
        {"EndGameMenu", IconPlacementVariant::GameSceneEndGameMenu,
         VantorSceneManager::GameSceneName()},
        {"Garage", IconPlacementVariant::MenuSceneGarageMenu, VantorSceneManager::MenuSceneName()},
    }};
    return variants;
}

bool CoversIcons(const MenuWindow& menu)
{
    static constexpr std::array<std::string_view, 7> hideIconsMenus{"SkipLevel",
                                                                    "UnlockLevel",
                                                                    "Settings",
                                                                    "VideoAdCanceledMenu",
                                                                    "VideoAdNotAvailableMenu",
                                                                    "CongratulationsMenu",
                                                                    "CloudInfo"};
    return std::ranges::count(hideIconsMenus, menu.Name()) > 0;
}

} // namespace

void Describe(engine::TypeBuilder<AdIconScreenVariant>& type)
{
    type.Value("Aspect_Any", AdIconScreenVariant::Aspect_Any)
        .Value("Aspect_16x9", AdIconScreenVariant::Aspect_16x9)
        .Value("Aspect_4x3", AdIconScreenVariant::Aspect_4x3)
        .Value("Aspect_21x9", AdIconScreenVariant::Aspect_21x9);
}

void Describe(engine::TypeBuilder<IconPlacementVariant>& type)
{
    type.Value("CommonSceneLevelsMenu", IconPlacementVariant::CommonSceneLevelsMenu)
        .Value("MenuScenePlayMenu", IconPlacementVariant::MenuScenePlayMenu)
        .Value("GameSceneEndGameMenu", IconPlacementVariant::GameSceneEndGameMenu)
        .Value("MenuSceneGarageMenu", IconPlacementVariant::MenuSceneGarageMenu);
}

AdvertIconManager& AdvertIconManager::Instance()
{
    return engine::OnePerWorld([] { return new AdvertIconManager; });
}

AdvertIconManager::AdvertIconManager()
{
    PluginManager::RateThisAppWasOpenEvent.Add(this, &AdvertIconManager::Cover);
    PluginManager::RateThisAppSuccessEvent.Add(this, &AdvertIconManager::Uncover);
    PluginManager::RateThisAppFailEvent.Add(this, &AdvertIconManager::Uncover);
}

void AdvertIconManager::InitIcons()
{
    if (std::exchange(isInitialized, true))
    {
        return;
    }
    MenuManager& menus = MenuManager::Instance();
    menus.MenuOpened.Add(this, &AdvertIconManager::HandleMenuOpened);
    menus.MenuOpen.Add(this, &AdvertIconManager::HandleMenuOpen);
    // A window that is already open sent its event before the handler was added, so it is handled
    // here directly.
    if (const engine::Ref<MenuWindow> current = menus.CurrentMenu())
    {
        HandleMenuOpened(*current);
    }
    menus.MenuClose.Add(this, &AdvertIconManager::HandleMenuClose);
    menus.MenuClosed.Add(this, &AdvertIconManager::HandleMenuClosed);
    VantorSceneManager::LoadSceneStarted.Add(this, &AdvertIconManager::HandleLoadSceneStarted);
    ScreenChangeHandler::ScreenSizeChangedForAnimation.Add(
        this, &AdvertIconManager::HandleScreenSizeChanged);
}

bool AdvertIconManager::IconsAvailable()
{
    return PluginManager::IsFunctionalityEnable(PMFunctionality::interactive_icons);
}

bool AdvertIconManager::ScreenVariantMatch(AdIconScreenVariant iconScreenVariant)
{
    // The tolerance lets a slightly narrower screen count as the wider shape, which puts the
    // limits near 2.28 and 1.73. 2560x1080 gives 2.37 and is 21x9; 2400x1080 gives 2.22 and is
    // 16x9; 1024x768 gives 1.33 and is 4x3, like everything below 1.73, portrait screens included.
    constexpr float tolerance = 0.05f;
    const float aspect = static_cast<float>(PlacementManager::ScreenWidth()) /
                         static_cast<float>(PlacementManager::ScreenHeight());
    const AdIconScreenVariant screen =
        aspect >= 21.0f / 9.0f - tolerance   ? AdIconScreenVariant::Aspect_21x9
        : aspect >= 16.0f / 9.0f - tolerance ? AdIconScreenVariant::Aspect_16x9
                                             : AdIconScreenVariant::Aspect_4x3;
    return iconScreenVariant == AdIconScreenVariant::Aspect_Any || iconScreenVariant == screen;
}

// --- Places

void AdvertIconManager::RegisterClient(AdvertIconPlacement& placement)
{
    // Duplicates are not looked for here: RegisterWhereItFits keeps a place from registering twice
    // by means of isRegistered.
    Variant& variant = variants[placement.iconVariant];
    variant.placements.emplace_back(&placement);
    variant.hadPlaces = true;
    // The window may have opened before this place registered, and ShowIcons then ran without it.
    if (variant.isOpen)
    {
        ShowIcon(placement);
    }
    // A stable sort keeps places of equal priority in the order in which they registered.
    std::ranges::stable_sort(variant.placements, {},
                             [](const auto& entry) { return entry->priority; });
}

void AdvertIconManager::RemoveClient(AdvertIconPlacement& placement)
{
    // The group is looked up by the present iconVariant, so that field must not change while the
    // place is registered.
    std::vector<engine::Ref<AdvertIconPlacement>>& placements =
        variants[placement.iconVariant].placements;
    const auto found = std::ranges::find(placements, &placement);
    if (found != placements.end())
    {
        HideIcon(placement, 0.0f);
        placements.erase(found);
    }
}

int AdvertIconManager::CalculateIconScreenSize(AdvertIconPlacement& placement) const
{
    // Extents of 0.5 and an orthographic size of 5 on a screen 1080 pixels high give 0.5 / 5 *
    // 1080 = 108. A place without a BoundsObject gets 0.
    const engine::Ref<BoundsObject> bounds = placement.GetComponent<BoundsObject>();
    const float height = bounds != nullptr ? bounds->Bounds().Extents().y : 0.0f;
    return static_cast<int>(height / PlacementManager::Instance().Cam()->orthographicSize *
                            static_cast<float>(PlacementManager::ScreenHeight()));
}

int AdvertIconManager::GetVariantIconCount(IconPlacementVariant variant) const
{
    const auto found = variants.find(variant);
    return found != variants.end() ? static_cast<int>(found->second.placements.size()) : 0;
}

bool AdvertIconManager::HasIconVarian(IconPlacementVariant variant) const
{
    const auto found = variants.find(variant);
    return found != variants.end() && found->second.hadPlaces;
}

void AdvertIconManager::ShowIcon(AdvertIconPlacement& placement)
{
    HideIcon(placement, 0.0f); // the SDK knows an icon by its place, which may be another one now
    placement.isShown = true;
    // The pixel is kept in the placement because HideIcon must hand the same pair back to the SDK,
    // even if the object or the camera has moved since.
    const engine::Vector3 pixel =
        PlacementManager::Instance().Cam()->WorldToScreen(placement.Transform().Position());
    placement.PositionX = static_cast<int>(pixel.x);
    placement.PositionY = static_cast<int>(pixel.y);
    PluginManager::RegisterInteractiveIconPlace(placement.PositionX, placement.PositionY,
                                                CalculateIconScreenSize(placement));
}

void AdvertIconManager::HideIcon(AdvertIconPlacement& placement, float hideAnimationTime)
{
    // Clearing the flag here makes a second hide do nothing, so each registration is taken back
    // once.
    if (!std::exchange(placement.isShown, false))
    {
        return;
    }
    PluginManager::UnregisterInteractiveIconPlace(placement.PositionX, placement.PositionY,
                                                  hideAnimationTime);
}

void AdvertIconManager::ShowIcons(IconPlacementVariant variant)
{
    for (const engine::Ref<AdvertIconPlacement>& placement : variants[variant].placements)
    {
        ShowIcon(*placement);
    }
}

void AdvertIconManager::HideIcons(IconPlacementVariant variant, float hideAnimationTime)
{
    // isOpen stays as it is: Cover hides through this method, and Uncover needs the flag to know
    // which places to bring back.
    for (const engine::Ref<AdvertIconPlacement>& placement : variants[variant].placements)
    {
        HideIcon(*placement, hideAnimationTime);
    }
}

void AdvertIconManager::HideAllIcons(float hideAnimationTime)
{
    for (auto& [name, variant] : variants)
    {
        HideIcons(name, hideAnimationTime);
        // Unlike HideIcons, this closes the group too, so RegisterClient won't show a place that
        // arrives later until the window opens again.
        variant.isOpen = false;
    }
}

// --- Windows

template <class Action>
void AdvertIconManager::ForEachOpenedWith(const MenuWindow& menu, Action action)
{
    for (const MenuVariantData& entry : MenuVariants())
    {
        // "Play" counts only in the menu scene, "Levels" in any. The scene is the one at the time
        // of the event, so an opening and its closing pair up only within one scene;
        // HandleLoadSceneStarted clears what remains after a change.
        if (entry.menuName == menu.Name() &&
            (entry.sceneName.empty() || VantorSceneManager::CurrentSceneEquals(entry.sceneName)))
        {
            action(entry.variant);
        }
    }
}

void AdvertIconManager::HandleMenuOpened(MenuWindow& menu)
{
    ForEachOpenedWith(menu, [this](IconPlacementVariant variant) {
        variants[variant].isOpen = true;
        ShowIcons(variant);
    });
}

void AdvertIconManager::HandleMenuClose(MenuWindow& menu)
{
    ForEachOpenedWith(menu, [this](IconPlacementVariant variant) {
        variants[variant].isOpen = false;
        HideIcons(variant, 0.0f);
    });
}

void AdvertIconManager::HandleMenuOpen(MenuWindow& menu)
{
    if (CoversIcons(menu))
    {
        Cover();
    }
}

void AdvertIconManager::HandleMenuClosed(MenuWindow& menu)
{
    if (CoversIcons(menu))
    {
        Uncover();
    }
}

bool AdvertIconManager::HasOpenPlaces() const
{
    return std::ranges::any_of(
        variants, [](const auto& entry) { return entry.second.isOpen && entry.second.hadPlaces; });
}

void AdvertIconManager::Cover()
{
    // With no open places there is nothing to hide and the window is not counted, which is why
    // Uncover has to stop at zero.
    if (!HasOpenPlaces())
    {
        return;
    }
    for (const auto& [name, variant] : variants)
    {
        // Only the first cover hides. Two windows raise the count from 0 to 1 to 2; the first to
        // close finds 2 and merely lowers it, the second finds 1 and shows the places again.
        if (variant.isOpen && hidePopupCounter == 0)
        {
            HideIcons(name, 0.0f);
        }
    }
    ++hidePopupCounter;
}

void AdvertIconManager::Uncover()
{
    for (const auto& [name, variant] : variants)
    {
        // Tested before the count is lowered, so 1 means that the last cover is going.
        if (variant.isOpen && hidePopupCounter == 1)
        {
            ShowIcons(name);
        }
    }
    hidePopupCounter = std::max(hidePopupCounter - 1, 0); // one may be older than the places
}

void AdvertIconManager::HandleScreenSizeChanged()
{
    for (const auto& [name, variant] : variants)
    {
        // ShowIcon withdraws the old pixel and registers a newly measured one. Covered places can
        // wait, since Uncover measures them again anyway.
        if (variant.isOpen && hidePopupCounter == 0)
        {
            ShowIcons(name);
        }
    }
}

void AdvertIconManager::HandleLoadSceneStarted(const std::string&)
{
    // A count left over from the old scene would keep the first Cover in the new one from hiding
    // anything.
    HideAllIcons(0.0f);
    hidePopupCounter = 0;
}

void AdvertIconPlacement::Describe(engine::TypeBuilder<AdvertIconPlacement>& type)
{
    type.Field("iconVariant", &AdvertIconPlacement::iconVariant)
        .Field("iconScreenVariant", &AdvertIconPlacement::iconScreenVariant)
        .Field("priority", &AdvertIconPlacement::priority);
}

void AdvertIconPlacement::OnFirstFrame()
{
    ScreenChangeHandler::ScreenSizeChanged.Add(this, &AdvertIconPlacement::RegisterWhereItFits);
    RegisterWhereItFits();
}

void AdvertIconPlacement::RegisterWhereItFits()
{
    const bool fits = AdvertIconManager::ScreenVariantMatch(iconScreenVariant);
    // The exchange stores the new state and returns the old one, so only a change reaches the
    // manager. A 16x9 place is removed once when the screen becomes 4x3, and further size events
    // with the same result do nothing.
    if (fits != std::exchange(isRegistered, fits))
    {
        AdvertIconManager& icons = AdvertIconManager::Instance();
        fits ? icons.RegisterClient(*this) : icons.RemoveClient(*this);
    }
}

void AdvertIconPlacement::OnDestroy()
{
    AdvertIconManager::Instance().RemoveClient(*this);
}
