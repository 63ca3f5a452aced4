#pragma once

#include "sdk/core/SdkTypes.h"

#include <string>

/// The configuration that another one says to load next; both empty when the chain ends here.
struct CampaignChoice
{
    std::string name; ///< of a file in the campaigns' folder
    std::string url;  ///< or a whole address
};

/// Reads from a configuration which campaign this device belongs to. By rank: its country's tier,
/// its memory, its model, then what holds for all.
CampaignChoice ChooseCampaign(const TextDictionary& config);
