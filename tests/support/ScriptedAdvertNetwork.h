#pragma once

#include "device/AdvertNetwork.h"

#include <set>
#include <string>
#include <thread>
#include <utility>

/// An advert network that has what the test says and reports when the test says so. `Network` is
/// the interface that it stands for.
template <class Network = device::AdvertNetwork>
class ScriptedAdvertNetwork : public Network
{
public:
    using Kind = device::AdvertKind;
    using Report = device::AdvertReport;

    std::set<Kind> ready;
    std::string diary; ///< what was asked of it, in order
    typename Network::Settings settings;

    /// What was asked since the last call.
    std::string Diary() { return std::exchange(diary, {}); }

    void Tell(Kind kind, Report report, const std::string& detail = "")
    {
        listener(kind, report, detail);
    }
    void TellFromThread(Kind kind, Report report)
    {
        std::thread([&] { Tell(kind, report); }).join();
    }

    void Start(const typename Network::Settings& newSettings,
               typename Network::Listener newListener) override
    {
        settings = newSettings;
        listener = std::move(newListener);
        diary += "start ";
    }
    void SetConsent(bool hasConsent) override { settings.hasConsent = hasConsent; }
    void Load(Kind kind) override { diary += "load-" + NameOf(kind) + " "; }
    bool IsReady(Kind kind) override { return ready.contains(kind); }
    void Show(Kind kind, const std::string& placement) override
    {
        diary += "show-" + NameOf(kind) + (placement.empty() ? "" : "@" + placement) + " ";
    }
    void CreateBanner(const device::BannerShape& shape) override
    {
        banner = shape;
        diary += "banner ";
    }
    void HideBanner() override { diary += "hide "; }
    void DestroyBanner() override { diary += "destroy "; }

    device::BannerShape banner;

private:
    static std::string NameOf(Kind kind)
    {
        return kind == Kind::Interstitial ? "inter" : kind == Kind::Video ? "video" : "banner";
    }

    typename Network::Listener listener = [](Kind, Report, const std::string&) {};
};
