#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/ui/touch/TouchBlock.h"

#include <cstdint>
#include <list>
#include <string>
#include <vector>

class Dimmer;
class MenuWindow;

/// What a dimmer lies in front of.
enum class DimmLayer : std::int32_t
{
    Background = 0,
    Popup = 1,
    Everything = 2,
    TotalBlack = 3,
    PopupCurrency = 4,
    PopupSettings = 5
};
void Describe(engine::TypeBuilder<DimmLayer>& type);

/// Darkens the interface behind windows, and for whoever asks for it. There is one in a scene.
class DimmManager final : public engine::Component
{
public:
    /// The layer that a window darkens while it is open.
    struct DimmedMenu
    {
        std::string menuName;
        DimmLayer dimmerLayer = DimmLayer::Background;

        static void Describe(engine::TypeBuilder<DimmedMenu>& type);
    };

    struct DimmerSetup
    {
        DimmLayer dimmLayer = DimmLayer::Background;
        engine::Ref<Dimmer> dimmer;

        static void Describe(engine::TypeBuilder<DimmerSetup>& type);
    };

    static void Describe(engine::TypeBuilder<DimmManager>& type);

    /// Null when the scene has none.
    static engine::Ref<DimmManager> Instance();

    void EnableDimm(DimmLayer layer);
    void DisableDimm(DimmLayer layer);

    /// The same; with a block nothing can be touched until all who asked for one have lit their
    /// layer with one again.
    void EnableDimm(bool blockTouches, DimmLayer layer);
    void DisableDimm(bool blockTouches, DimmLayer layer);

    engine::Event<> DimmerEnabled;
    engine::Event<> DimmerDisabled;

    void OnCreate() override;
    void OnDestroy() override { touches.clear(); }

    std::vector<DimmedMenu> dimmMenus;
    std::vector<DimmerSetup> dimmers;

private:
    engine::Ref<Dimmer> DimmerOf(DimmLayer layer) const;

    /// Null for a window that darkens nothing.
    const DimmedMenu* Find(const MenuWindow& menu) const;
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleRatingOpened() { EnableDimm(DimmLayer::Everything); }
    void HandleRatingClosed() { DisableDimm(DimmLayer::Everything); }
    void HandleDimmerEnabled(Dimmer&) { DimmerEnabled(); }
    void HandleDimmerDisabled(Dimmer&) { DimmerDisabled(); }

    std::list<TouchBlock> touches; ///< one for each who asked
};

/// Darkens everything while the player is asked to rate the game.
class DimmRateMe final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DimmRateMe>&) {}

    void OnCreate() override;

private:
    void HandleOpened();
    void HandleClosed();
};
