#pragma once

#include <string>

enum class CPVideoType
{
    interstitial = 0,
    video = 1, ///< that earns a reward
};

/// The way to the phone's own player of promotion videos. It holds one video at a time, of either
/// kind, and tells `CrossPromoAdsManager` or `CrossPromoInterstitialVideoAdsManager` what becomes
/// of it.
class CrossPromoAdsBinding
{
public:
    /// @param duration, exitTime, loop only the player knows what they mean
    static void LoadStream(const std::string& source, int duration, int exitTime,
                           const std::string& loop, CPVideoType type);
    static void ShowVideo(CPVideoType type);
};
