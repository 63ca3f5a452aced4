#pragma once

#include "engine/core/Ref.h"

#include <array>
#include <string>
#include <vector>

/// Knows which of the publisher's other games are on this device.
class InstalledAppsBase final : public engine::Referable
{
public:
    /// Their numbers in the store.
    static constexpr std::array<const char*, 7> idsToCheck{
        "904117320", "904117321", "904117322", "904117323", "904117324", "904117325", "904117326"};

    static InstalledAppsBase& Instance();

    /// Asks the device; the answer comes later, and counts once.
    void InitIDList();

    /// Also true of every game that is not asked about.
    bool IsAppInstalled(const std::string& appID) const;

    /// All of them until the device has answered.
    const std::vector<std::string>& NotInstalledIDs() const { return notInstalledIDs; }

private:
    void HandleAnswer(const std::vector<std::string>& installed);

    std::vector<std::string> notInstalledIDs{idsToCheck.begin(), idsToCheck.end()};
};
