#pragma once

#include "engine/core/Component.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

class AdvertIconPlacement;
class MenuWindow;

/// The screens for which the places of promotion icons are laid out.
enum class AdIconScreenVariant : std::int32_t
{
    Aspect_Any = 0,
    Aspect_16x9 = 1,
    Aspect_4x3 = 2,
    Aspect_21x9 = 3
};
void Describe(engine::TypeBuilder<AdIconScreenVariant>& type);

/// The windows that have places for them.
enum class IconPlacementVariant : std::int32_t
{
    CommonSceneLevelsMenu = 2,
    MenuScenePlayMenu = 3,
    GameSceneEndGameMenu = 4,
    MenuSceneGarageMenu = 5
};
void Describe(engine::TypeBuilder<IconPlacementVariant>& type);

/// Tells the SDK where on the screen it may put icons that promote other games: at the places of
/// the window that is open, unless another one covers it.
class AdvertIconManager final : public engine::Referable
{
public:
    static AdvertIconManager& Instance();

    /// Begins to follow the windows, once.
    void InitIcons();

    static bool IconsAvailable();
    static bool ScreenVariantMatch(AdIconScreenVariant iconScreenVariant);

    void RegisterClient(AdvertIconPlacement& placement);
    void RemoveClient(AdvertIconPlacement& placement);

    void ShowIcons(IconPlacementVariant variant);
    void HideIcons(IconPlacementVariant variant, float hideAnimationTime);
    void ShowIcon(AdvertIconPlacement& placement);
    void HideIcon(AdvertIconPlacement& placement, float hideAnimationTime);
    void HideAllIcons(float hideAnimationTime);

    /// The height of the place on the screen, in pixels.
    int CalculateIconScreenSize(AdvertIconPlacement& placement) const;
    int GetVariantIconCount(IconPlacementVariant variant) const;

    /// Whether it has places, or had some.
    bool HasIconVarian(IconPlacementVariant variant) const;

private:
    struct Variant
    {
        std::vector<engine::Ref<AdvertIconPlacement>> placements; ///< by priority
        bool hadPlaces = false;
        bool isOpen = false;
    };

    AdvertIconManager();

    template <class Action>
    void ForEachOpenedWith(const MenuWindow& menu, Action action);
    bool HasOpenPlaces() const;
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);
    void HandleLoadSceneStarted(const std::string& sceneName);
    void HandleScreenSizeChanged();
    void Cover();
    void Uncover();

    std::map<IconPlacementVariant, Variant> variants;
    int hidePopupCounter = 0; ///< windows that cover the icons
    bool isInitialized = false;
};

/// A place for an icon, as large as the bounds on its object.
class AdvertIconPlacement final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AdvertIconPlacement>& type);

    void OnFirstFrame() override;
    void OnDestroy() override;

    IconPlacementVariant iconVariant = IconPlacementVariant::CommonSceneLevelsMenu;
    AdIconScreenVariant iconScreenVariant = AdIconScreenVariant::Aspect_Any;
    int priority = 0; ///< low ones come first

    /// Where the SDK knows it, in pixels.
    int PositionX = 0;
    int PositionY = 0;
    bool isShown = false;

private:
    /// Some places are only for screens of certain proportions.
    void RegisterWhereItFits();

    bool isRegistered = false;
};
