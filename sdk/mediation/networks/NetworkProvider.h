#pragma once

#include "device/AdvertNetwork.h"
#include "sdk/core/providers/IProvider.h"

#include <string>

/// What the adapters of all advert networks share. An adapter adds the interfaces of what its
/// network offers (AdvertProviders.h) and turns the network's reports into their events.
class NetworkProvider : public IProvider
{
protected:
    using Kind = device::AdvertKind;
    using Report = device::AdvertReport;
    using Text = const std::string&;

    /// Starts the network and hears its reports from now on, each in the frame after it was made:
    /// an advert never ends inside the call that shows it.
    void StartNetwork(device::AdvertNetwork& network, const std::string& key,
                      float refreshTime = 0);

    virtual void OnReport(Kind kind, Report report, Text detail) = 0;

    /// Raises an event that others count adverts by.
    /// @param name the event, as the log names it
    void Track(const engine::Event<Text>& event, const char* name, Text tag);
    void Track(const engine::Event<Text, Text>& event, const char* name, Text tag, Text variant);

    /// Raises an event of this provider at the end of the frame, once whoever asked for the advert
    /// has done their part.
    void RaiseLater(const engine::Event<>& event);
    void RaiseLater(const engine::Event<int>& event, int points);

private:
    engine::Routine Raise(const engine::Event<>* event);
    engine::Routine RaiseWith(const engine::Event<int>* event, int points);
};
