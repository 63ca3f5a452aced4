#pragma once

#include "sdk/core/providers/PMProvider.h"

#include <string>
#include <vector>

/// The text form of provider records: a header, then a line for each record with its fields in the
/// order of `PMProvider`, commas between. A list of texts begins with their number; a flag is 1 or
/// 0. No text may hold a comma.
///
///     PMProviderList
///     GA,GameAnalytics,GameAnalyticsProvider,on_start,utility,2,GA_gameKey,GA_secretKey,0,0,0,1,0,0,0
class PMSerializer
{
public:
    static std::string Serialize(const std::vector<PMProvider>& providers);

    /// Records that are no records are left out, with a warning in the log. Empty for another
    /// header.
    static std::vector<PMProvider> Deserialize(const std::string& input);

private:
    static constexpr const char* header = "PMProviderList";
};
