#pragma once

#include "engine/core/Component.h"
#include "engine/files/Json.h"

#include <deque>
#include <optional>
#include <string>

/// Keeps what adverts have earned on this device, announces when it passes certain sums, and sends
/// the record of each impression to the publisher's server. Records wait, also across starts, until
/// the server has taken them.
class AdImpressionTracker final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AdImpressionTracker>& type);

    void Initialize();

    /// @param impression all that the mediation knows, a JSON object
    /// @param revenue US dollars
    void TrackImpression(engine::JsonValue impression, const std::string& adMediation,
                         std::optional<double> revenue = {});

private:
    void IncreaseLifetimeRevenue(double revenue);
    void TrackImpressionInFacebook();
    static void SentImpressionToFacebook(std::size_t floor);

    void SerializeImpressions() const;
    void DeserializeImpressions();
    void StartSending();
    engine::Routine SendingImpressionData();

    double lifetimeRevenue = 0;                ///< US dollars
    std::size_t actualFloor = 0;               ///< the next sum to announce to the analytics
    std::size_t actualFbFloor = 0;             ///< the last one that Facebook knows
    std::deque<engine::JsonValue> impressions; ///< oldest first
    engine::RoutineHandle sending;             ///< null while there is nothing to send
    int failCount = 0;                         ///< failures in a row
};
