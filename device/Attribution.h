#pragma once

#include "device/Replaceable.h"
#include "engine/core/Dictionary.h"

#include <functional>
#include <string>

namespace device
{

/// The service that finds out which campaign has brought a player, and what became of them. This
/// one is not available: it takes everything and knows nothing.
class Attribution : public Replaceable<Attribution>
{
public:
    using Parameters = engine::Dictionary<std::string, std::string>;

    /// What an advert has earned.
    struct Revenue
    {
        std::string network;   ///< whose advert it was
        std::string mediation; ///< through whom it came
        double amount = 0;
        std::string currency; ///< three letters
        Parameters details;
    };

    virtual ~Attribution() = default;

    /// Whether the player's identifiers stay out of all reports.
    virtual void SetAnonymous(bool /*isOn*/) {}

    /// @param hearOrigin takes what is known of the player's origin, a JSON object, on any thread
    virtual void Initialize(const std::string& /*developerKey*/, const std::string& /*appId*/,
                            std::function<void(const std::string& json)> /*hearOrigin*/)
    {
    }

    /// The name by which other services know the player; empty takes it back.
    virtual void SetUserId(const std::string& /*userId*/) {}
    virtual void Start(bool /*isDebug*/) {}

    virtual void SetAdditionalData(const Parameters& /*data*/) {}
    virtual void SendEvent(const std::string& /*name*/, const Parameters& /*parameters*/) {}
    virtual void ReportRevenue(const Revenue& /*revenue*/) {}

    virtual std::string DeviceId() const { return {}; } ///< by which the service knows the device
    virtual std::string Version() const { return {}; }
};

} // namespace device
