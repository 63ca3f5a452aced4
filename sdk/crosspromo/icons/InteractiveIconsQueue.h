#pragma once

#include "sdk/crosspromo/icons/InteractiveIconsList.h"

#include <deque>
#include <optional>
#include <set>

/// The applications that wait for a free place.
class InteractiveIconsQueue
{
public:
    /// All of a list but those that are shown.
    void Fill(const InteractiveIconsList& list, const std::set<std::string>& shown);

    /// The important ones go to the front again; the others keep their order behind them.
    void BringForward(const InteractiveIconsList& list, const std::set<std::string>& shown);

    /// One comes back from a place: important ones by their priority, others to the end.
    void Put(const std::string& appId, const InteractiveIconsList& list);

    /// The next one that can be shown. Those that cannot are out until the queue is filled again.
    std::optional<std::string> Take();

    /// How many are not on the device already.
    int CountAvailable() const;

private:
    std::deque<std::string> appIds; ///< the next one first
};
