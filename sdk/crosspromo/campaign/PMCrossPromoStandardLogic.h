#pragma once

#include "engine/core/OnePerWorld.h"
#include "sdk/crosspromo/campaign/PMCrossPromoApplication.h"
#include "sdk/mediation/AdSequenceReader.h"

#include <vector>

/// The words for which applications are chosen, one after the other. Null: none are asked for.
struct CrossPromoKeywords
{
    static inline engine::PerWorld<AdSequencePointer> interstitials; ///< for screen ads
    static inline engine::PerWorld<AdSequencePointer> videos;        ///< of both kinds
    static inline engine::PerWorld<AdSequencePointer> banners;
};

/// Which of a campaign's applications comes next.
class PMCrossPromoStandardLogic
{
public:
    /// Gives it its number.
    void AddApplication(const PMCrossPromoApplicationPointer& app);

    /// One that may be shown now in that form, by chance from those that have the lowest priority.
    /// Null when there is none.
    /// @param lastApp is left out; null: none is
    PMCrossPromoApplicationPointer GetNextApp(PMCrossPromoCreativeType type,
                                              const PMCrossPromoApplication* lastApp = nullptr);

    /// Whether the application still stands where it did in the campaign.
    bool CanShowApp(const PMCrossPromoApplication& app) const;

private:
    static bool IsAppPossibleToDisplay(const PMCrossPromoApplication& app,
                                       PMCrossPromoCreativeType type,
                                       const PMCrossPromoApplication* lastApp,
                                       const AdEntry& keyword);

    std::vector<PMCrossPromoApplicationPointer> applications; ///< by number
    std::vector<PMCrossPromoApplicationPointer> queue;        ///< by priority, lowest first
};
