/*
 * Fills a campaign from a document's list of applications, then leaves the choosing to
 * logicModule. The constructor parses the list once, and what ReadApplication yields is added in
 * the document's order. CanShowApp is asked later, about an application that was picked before.
 */
#include "sdk/crosspromo/campaign/PMCrossPromoCampaign.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/crosspromo/campaign/ApplicationReader.h"

using namespace engine;

PMCrossPromoCampaign::PMCrossPromoCampaign(const JsonValue& applicationsConfig,
                                           const Prefixes& prefixes)
{
    // Catching here lets construction finish, so applications added before the error stay usable.
    try
    {
        ParseApplicationsConfig(applicationsConfig, prefixes);
    }
    catch (const JsonError& error)
    {
        LogWarning(std::string("Exception while parsing campaign: ") + error.what());
    }
}

void PMCrossPromoCampaign::ParseApplicationsConfig(const JsonValue& applicationsConfig,
                                                   const Prefixes& prefixes)
{
    const JsonValue::Items& applications = applicationsConfig.Array();
    ZQLogger::Info("applicationsConfig.Count=", applications.size());
    for (const JsonValue& application : applications)
    {
        // An entry that gives null takes no number.
        if (const auto app = ReadApplication(application, prefixes))
        {
            logicModule.AddApplication(app);
        }
    }
}

bool PMCrossPromoCampaign::CanShowApp(const PMCrossPromoApplication& app) const
{
    // Installation is tested here because the logic module compares only place and appId.
    return !app.AppIsInstalled() && logicModule.CanShowApp(app);
}
