#pragma once

#include "device/AdvertNetwork.h"
#include "sdk/mediation/networks/AdvertProvider.h"

#include <string>

/// What the adapters of all advert networks share. An adapter adds the interfaces of what its
/// network offers (AdvertProviders.h) and turns the network's reports into their events.
class NetworkProvider : public AdvertProvider, public IConsent
{
public:
    void SetConsent(bool hasConsent) override { consent = hasConsent; }
    void ChangeConsent(bool hasConsent) override;

protected:
    using Kind = device::AdvertKind;
    using Report = device::AdvertReport;

    /// Starts the network, which learns at once what the player agrees to, and hears its reports
    /// from now on, each in the frame after it was made: an advert never ends inside the call that
    /// shows it.
    void StartNetwork(device::AdvertNetwork& network, const std::string& key,
                      float refreshTime = 0);

    virtual void OnReport(Kind kind, Report report, Text detail) = 0;

    bool consent = false; ///< advertisers may know the player

private:
    device::AdvertNetwork* startedNetwork = nullptr;
};
