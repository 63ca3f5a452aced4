#pragma once

#include <string>
#include <vector>

/// An application, or a banner of one, in the more-games window.
struct PMMGAppInfo
{
    std::string appId;
    std::string iconInResources; ///< tag of its picture
    int priority = 0;            ///< lower ones come first
    std::string title;           ///< empty for banners
    float rating = 0;            ///< 0 to 5 stars
    std::string appsflyerLink;
};

/// What the more-games window shows, as the last list of applications has it.
class PMMGAppList
{
public:
    static constexpr const char* II_PREFIX = "PMII_";  ///< of the tags of icons
    static constexpr const char* IB_PREFIX = "PMMGB_"; ///< of the tags of banners

    static inline std::vector<PMMGAppInfo> mgAppList;
    static inline std::vector<PMMGAppInfo> mgBannerList;
};
