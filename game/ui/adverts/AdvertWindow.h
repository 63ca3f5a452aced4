#pragma once

#include "device/AdvertMediator.h"
#include "engine/core/Geometry.h"
#include "game/ui/dialogs/SystemWindow.h"

#include <optional>

/// Shows adverts for things that nobody sells, where a phone would show real ones: in front of
/// everything, for some seconds, and with the button that ends them.
class AdvertWindow final : public SystemWindow
{
public:
    static void Describe(engine::TypeBuilder<AdvertWindow>& type);

    AdvertWindow() : SystemWindow(-900) {} // only the phone's own dialogs are further in front

    /// The end comes in a later frame.
    /// @param listener hears what a network would report
    void Show(device::AdvertKind kind, device::AdvertNetwork::Listener listener);

    void SetBanner(bool isShown) { hasBanner = isShown; }

    void OnLateFrame() override;
    void OnGui() override;

private:
    void DeclareAdvert(const engine::Rect& screen) const;
    void DeclareBanner(const engine::Rect& screen) const;

    /// The countdown, and then the way out. True when it was pressed.
    bool DeclareEnd(const engine::Rect& screen) const;

    /// Seconds until the player has seen enough.
    double TimeLeft() const;
    void Close();

    std::optional<device::AdvertKind> shown; ///< none while there is no advert
    device::AdvertNetwork::Listener report;
    double startTime = 0.0; ///< on the wall clock
    std::size_t number = 0; ///< how many there have been
    bool hasBanner = false;
};

/// The network that brings these adverts. It always has one.
class GameAdverts final : public device::AdvertMediator
{
public:
    void Start(const Settings& settings, Listener newListener) override;
    void Load(device::AdvertKind kind) override;
    bool IsReady(device::AdvertKind kind) override;
    void Show(device::AdvertKind kind, const std::string& placement) override;
    void CreateBanner(const device::BannerShape& shape) override;
    void HideBanner() override;
    void DestroyBanner() override { HideBanner(); }

private:
    Listener listener;
};
