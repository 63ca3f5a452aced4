/*
 * Darkens layers of the interface while menus or the rating prompt are open. A menu's name leads
 * through dimmMenus to a layer, and the layer leads through dimmers to the Dimmer that does the
 * fading. Darkness isn't counted: one DisableDimm lights a layer however often it was dimmed,
 * while touch blocks are counted one by one.
 */
#include "game/ui/dimmers/DimmManager.h"

#include "engine/core/TypeBuilder.h"
#include "game/scenes/SceneSingleton.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/dimmers/Dimmer.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>
#include <array>

void Describe(engine::TypeBuilder<DimmLayer>& type)
{
    type.Value("Background", DimmLayer::Background)
        .Value("Popup", DimmLayer::Popup)
        .Value("Everything", DimmLayer::Everything)
        .Value("TotalBlack", DimmLayer::TotalBlack)
        .Value("PopupCurrency", DimmLayer::PopupCurrency)
        .Value("PopupSettings", DimmLayer::PopupSettings);
}

void DimmManager::DimmedMenu::Describe(engine::TypeBuilder<DimmedMenu>& type)
{
    type.Field("menuName", &DimmedMenu::menuName).Field("dimmerLayer", &DimmedMenu::dimmerLayer);
}

void DimmManager::DimmerSetup::Describe(engine::TypeBuilder<DimmerSetup>& type)
{
    type.Field("dimmLayer", &DimmerSetup::dimmLayer).Field("dimmer", &DimmerSetup::dimmer);
}

void DimmManager::Describe(engine::TypeBuilder<DimmManager>& type)
{
    type.Field("dimmMenus", &DimmManager::dimmMenus).Field("dimmers", &DimmManager::dimmers);
}

engine::Ref<DimmManager> DimmManager::Instance()
{
    return SceneSingleton<DimmManager>::Find();
}

void DimmManager::OnCreate()
{
    MenuManager::Instance().MenuOpen.Add(this, &DimmManager::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &DimmManager::HandleMenuClose);
    PluginManager::RateThisAppWasOpenEvent.Add(this, &DimmManager::HandleRatingOpened);
    PluginManager::RateThisAppSuccessEvent.Add(this, &DimmManager::HandleRatingClosed);
    PluginManager::RateThisAppFailEvent.Add(this, &DimmManager::HandleRatingClosed);
    // Each entry needs its dimmer set by now. The events of these dimmers are passed on as the
    // manager's own.
    for (const DimmerSetup& setup : dimmers)
    {
        setup.dimmer->DimmerEnabled.Add(this, &DimmManager::HandleDimmerEnabled);
        setup.dimmer->DimmerDisabled.Add(this, &DimmManager::HandleDimmerDisabled);
    }
}

engine::Ref<Dimmer> DimmManager::DimmerOf(DimmLayer layer) const
{
    const auto found = std::ranges::find(dimmers, layer, &DimmerSetup::dimmLayer);
    return found != dimmers.end() ? found->dimmer : nullptr;
}

void DimmManager::EnableDimm(DimmLayer layer)
{
    const engine::Ref<Dimmer> dimmer = DimmerOf(layer);
    // IsDimmed changes when a fade begins, so a second call doesn't restart a running one, yet a
    // layer that is still fading out can be darkened again.
    if (dimmer != nullptr && !dimmer->IsDimmed())
    {
        dimmer->EnableDimm();
    }
}

void DimmManager::DisableDimm(DimmLayer layer)
{
    const engine::Ref<Dimmer> dimmer = DimmerOf(layer);
    if (dimmer != nullptr && dimmer->IsDimmed())
    {
        dimmer->DisableDimm();
    }
}

// The block is taken even if the layer is already dark or has no dimmer, so a caller that passed
// true has to pass true to DisableDimm as well.
void DimmManager::EnableDimm(bool blockTouches, DimmLayer layer)
{
    if (blockTouches)
    {
        touches.emplace_back().Take();
    }
    EnableDimm(layer);
}

void DimmManager::DisableDimm(bool blockTouches, DimmLayer layer)
{
    if (blockTouches && !touches.empty())
    {
        // Which block goes doesn't matter, only how many remain: after two requests and one
        // release, touches stay blocked although the layer is already being lit.
        touches.pop_back();
    }
    DisableDimm(layer);
}

const DimmManager::DimmedMenu* DimmManager::Find(const MenuWindow& menu) const
{
    const auto found = std::ranges::find(dimmMenus, menu.Name(), &DimmedMenu::menuName);
    // In the menu these windows are the picture themselves.
    constexpr std::array<std::string_view, 3> neverDimmed{"Levels", "GameMode", "Shop"};
    // Decided anew in each call: "Shop" gives null in the menu scene but its own entry, if it has
    // one, in other scenes.
    const bool isPicture =
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()) &&
        std::ranges::count(neverDimmed, menu.Name()) > 0;
    return found != dimmMenus.end() && !isPicture ? &*found : nullptr;
}

void DimmManager::HandleMenuOpen(MenuWindow& menu)
{
    if (const DimmedMenu* dimmed = Find(menu))
    {
        EnableDimm(dimmed->dimmerLayer);
    }
}

void DimmManager::HandleMenuClose(MenuWindow& menu)
{
    const DimmedMenu* dimmed = Find(menu);
    if (dimmed == nullptr)
    {
        return;
    }
    const engine::Ref<MenuWindow> remaining = MenuManager::Instance().CurrentPopupMenu();
    if (menu.windowType == MenuWindowType::PopupWindow && remaining != nullptr)
    {
        const DimmedMenu* other = Find(*remaining);
        // With two pop-ups on one layer, closing one keeps it dark for the other. If the manager
        // still names the closing menu as current, or the other pop-up uses another layer, this
        // layer is lit.
        if (other != nullptr && remaining != &menu && other->dimmerLayer == dimmed->dimmerLayer)
        {
            return; // it stays dark for the pop-up that stays open
        }
    }
    DisableDimm(dimmed->dimmerLayer);
}

void DimmRateMe::OnCreate()
{
    PluginManager::RateThisAppWasOpenEvent.Add(this, &DimmRateMe::HandleOpened);
    PluginManager::RateThisAppSuccessEvent.Add(this, &DimmRateMe::HandleClosed);
    PluginManager::RateThisAppFailEvent.Add(this, &DimmRateMe::HandleClosed);
}

void DimmRateMe::HandleOpened()
{
    if (const engine::Ref<DimmManager> dimmers = DimmManager::Instance())
    {
        // DimmManager hears the same events; whichever call comes second finds the layer dark
        // already and does nothing.
        dimmers->EnableDimm(false, DimmLayer::Everything);
    }
}

void DimmRateMe::HandleClosed()
{
    if (const engine::Ref<DimmManager> dimmers = DimmManager::Instance())
    {
        dimmers->DisableDimm(false, DimmLayer::Everything);
    }
}
