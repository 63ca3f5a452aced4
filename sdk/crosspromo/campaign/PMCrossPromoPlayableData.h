#pragma once

#include "engine/core/OnePerWorld.h"
#include "sdk/core/SdkTypes.h"

#include <string>
#include <vector>

/// A small game that stands in for an advert.
struct PMCrossPromoPlayableData
{
    float chance = 0; ///< 0 to 100
    std::string playableURL;
};

/// The playable adverts that the campaigns bring, for the providers that can show them. Each list
/// is that of whichever application brought one last.
class PMCrossPromoPlayableDataCollection
{
public:
    static inline engine::PerWorld<std::vector<PMCrossPromoPlayableData>> playableAds_inter;
    static inline engine::PerWorld<std::vector<PMCrossPromoPlayableData>> playableAds_video;

    /// The address of one by their chances; empty when chance leaves them all out.
    static std::string getPlayableAdURL_inter();
    static std::string getPlayableAdURL_video();
};

/// A song that a game may play and name.
struct PMCrossPromoMusicData
{
    std::string songUrl;
    std::string title;
    std::string artist;
    std::string album;
    TextDictionary additionalLinks;
    std::string bannerUrl;
};

class PMCrossPromoMusicDataCollection
{
public:
    static inline std::vector<PMCrossPromoMusicData> musicData; ///< of the last document with any
};
