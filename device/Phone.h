#pragma once

#include <string>
#include <vector>

namespace device
{

/// The facts about the phone that only its Java side knows. A test may set anything.
struct Phone
{
    int apiLevel = 33;
    std::string systemVersion = "13";
    std::string buildVersion = "1";
    std::string advertisingId; ///< made up, and always the same on one device
    bool limitsAdTracking = false;
    std::vector<std::string> installedApps; ///< package names
    std::string clipboard;                  ///< what was last copied in this program

    bool HasApp(const std::string& packageName) const;

    static Phone& Current();
};

/// Three letters for a country of two, as "DEU" for "DE", and back. Empty for a country that is not
/// listed.
std::string ToIso3Country(const std::string& iso2);
std::string ToIso2Country(const std::string& iso3);

} // namespace device
