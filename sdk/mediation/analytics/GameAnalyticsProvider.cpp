/*
 * Starts the game analytics service and forwards events, progress, resources and dimensions to it.
 * Initialize gathers the settings from the ids, the enumerations and the local parameters, and has
 * to run before reports can reach a started service. Each report method checks the consent flag
 * first; what arrives while it is false is dropped, not kept for later.
 */
#include "sdk/mediation/analytics/GameAnalyticsProvider.h"

#include "device/GameReports.h"
#include "engine/core/Application.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

using namespace engine;
using device::GameReports;

namespace
{

/// The names of an enumeration, by number.
template <class Enumeration>
std::vector<std::string> NamesOf()
{
    std::vector<std::string> names;
    // The names come from the type description, so a value added to the enumeration reaches the
    // service without a change here.
    for (const EnumerationValue& value : TypeOf<Enumeration>().values)
    {
        names.push_back(value.name);
    }
    return names;
}

std::vector<std::string> ListOf(const std::string& key)
{
    // One parameter holds the whole list: "gold;gems" gives "gold" and "gems".
    return Split(PluginManager::GetLocalParameter(key), ";");
}

/// The parts with ":" between; empty ones at the front are left out.
std::string DesignId(const std::vector<std::string>& parts)
{
    std::string id;
    for (const std::string& part : parts)
    {
        // The separator depends on what has been gathered so far: "", "shop", "buy" give
        // "shop:buy", while an empty part further on stays visible, as in "shop::buy".
        id += (id.empty() ? "" : ":") + part;
    }
    return id;
}

} // namespace

void GameAnalyticsProvider::Describe(TypeBuilder<GameAnalyticsProvider>& type)
{
    type.Base<IProvider>();
}

void GameAnalyticsProvider::Initialize(engine::Transform& parent,
                                       const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    ZQLogger::Info("START GAMEANALYTICS INITIALIZE");
    GameReports::Settings settings;
    // With fewer than two ids, at() throws std::out_of_range and the service is not started.
    settings.gameKey = ids.at(0);
    settings.secretKey = ids.at(1);
    settings.dimensions = {NamesOf<GADimensionDef1>(), NamesOf<GADimensionDef2>(),
                           NamesOf<GADimensionDef3>()};
    settings.currencies = ListOf("GA_currencyTypes");
    settings.itemTypes = ListOf("GA_itemTypes");
    settings.sdkVersion = "vantor ";
    settings.engineVersion = "vantor " + Application::Current().version; // which it is a part of
    settings.build = Application::Current().version;
    settings.isVerbose = ZQLogger::Debug();
    GameReports::Current().Start(settings);
}

void GameAnalyticsProvider::LogEvent(const std::vector<std::string>& parts)
{
    if (consent)
    {
        ZQLogger::Info("GAMEANALYTICS LogEvent");
        // No value is passed, which differs from the value 0 that LogEventWithValue may send.
        GameReports::Current().SendDesign(DesignId(parts), std::nullopt);
    }
}

void GameAnalyticsProvider::LogEventWithValue(const std::vector<std::string>& parts, float value)
{
    if (consent)
    {
        ZQLogger::Info("GAMEANALYTICS LogEvent with value");
        GameReports::Current().SendDesign(DesignId(parts), value);
    }
}

void GameAnalyticsProvider::LogProgressionEvent(GAProgressionStatus status,
                                                const std::string& progression1,
                                                const std::string& progression2,
                                                const std::string& progression3,
                                                std::optional<int> score)
{
    if (consent)
    {
        ZQLogger::Info("GAMEANALYTICS LOG PROGRESSION EVENT", score ? " WITH VALUE" : "");
        // The cast goes by number, so both enumerations must keep the same numbering; reordering
        // one would change what is reported without a compile error.
        GameReports::Current().SendProgress(static_cast<GameReports::Progress>(status),
                                            {progression1, progression2, progression3}, score);
    }
}

void GameAnalyticsProvider::LogResourcessEvent(GAResourceFlowType flowType,
                                               const std::string& currency, float amount,
                                               const std::string& itemType,
                                               const std::string& itemId)
{
    if (consent)
    {
        ZQLogger::Info("GAMEANALYTICS LOG RESOURCESS EVENT");
        // The flow type is cast by number too, and needs the same care as the progress status.
        GameReports::Current().SendResource(static_cast<GameReports::Flow>(flowType), currency,
                                            amount, itemType, itemId);
    }
}

void GameAnalyticsProvider::SetDimension(int dimension, const std::string& value)
{
    // A dimension set without consent is not remembered; it has to be set again once the player
    // agrees.
    if (consent)
    {
        ZQLogger::Info("GAMEANALYTICS SET DIMENSION ", dimension);
        GameReports::Current().SetDimension(dimension, value);
    }
}
