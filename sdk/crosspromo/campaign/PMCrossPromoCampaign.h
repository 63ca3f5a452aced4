#pragma once

#include "sdk/crosspromo/campaign/PMCrossPromoStandardLogic.h"

#include <string>

namespace engine
{
class JsonValue;
}

/// What is promoted at one location.
class PMCrossPromoCampaign
{
public:
    /// What stands before the addresses of a document.
    struct Prefixes
    {
        std::string pictures;
        std::string tracking;
    };

    /// Reads the applications. A mistake ends the list where it stands, with a line in the log.
    PMCrossPromoCampaign(const engine::JsonValue& applicationsConfig, const Prefixes& prefixes);

    /// The next application of which there is something in that form; null when there is none.
    PMCrossPromoApplicationPointer GetNextCrossPromo(PMCrossPromoCreativeType type)
    {
        return logicModule.GetNextApp(type);
    }
    PMCrossPromoApplicationPointer GetNextCrossPromoWithBanner(
        const PMCrossPromoApplication* lastApp)
    {
        return logicModule.GetNextApp(PMCrossPromoCreativeType::banner, lastApp);
    }

    /// Whether something of it that was loaded earlier may be shown.
    bool CanShowApp(const PMCrossPromoApplication& app) const;

private:
    void ParseApplicationsConfig(const engine::JsonValue& applicationsConfig,
                                 const Prefixes& prefixes);

    PMCrossPromoStandardLogic logicModule;
};
