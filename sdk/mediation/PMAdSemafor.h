#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Ref.h"

#include <optional>
#include <string>

/// Keeps providers that fail again and again from being asked for a while; one for each kind of
/// advert.
class PMAdSemafor final : public engine::Referable
{
public:
    /// @param newAdType names the remote parameters: "PM_BANNER_BAN_TRY", "PM_BANNER_BAN_TIME"
    /// @param adMaxTry failures until a ban, as long as the configuration says nothing else
    explicit PMAdSemafor(std::string newAdType, std::optional<int> adMaxTry = {});

    /// Counts a failure.
    void BanAd(const std::string& adTag);

    /// Forgets a provider's failures.
    void UnBanAd(const std::string& adTag) { failures.Remove(adTag); }

    /// Whether a provider must not be asked now. Asking after a failure counts as a try.
    bool IsAdBanned(const std::string& adTag);

private:
    static constexpr int defaultMaxTry = 2;
    static constexpr float defaultMaxTime = 15;

    struct Failures
    {
        int count = 0;
        double lastTime = 0; ///< s since the start of the program
    };

    void SetConfiguration();

    std::string adType;
    int adBanMaxTry = defaultMaxTry;
    float adBanMaxTime = defaultMaxTime; ///< s
    engine::Dictionary<std::string, Failures> failures;
};
