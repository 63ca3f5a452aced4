#include "sdk/crosspromo/store/WhitelistMechanism.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/HttpClient.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

std::string WhitelistMechanism::GetWhitelistConfigUrl()
{
    const std::string address = PluginManager::GetRemoteParameter("PM_SCHEME_TRANSLATION");
    if (!address.empty())
    {
        return address;
    }
    const std::string folder = PluginManager::GetLocalParameter("PM_SCHEMES_URL");
    const std::string application = PMNativeUtils::GetBundleIdentifier();
    const std::vector<std::string> publishers =
        Split(PluginManager::GetLocalParameter("PM_SCHEME_PUBLISHERS"), ";", EmptyPieces::Drop);
    for (const std::string& publisher : publishers)
    {
        if (application.starts_with(publisher))
        {
            return folder + publishers.front() + ".translation.csv";
        }
    }
    return folder + "default.translation.csv";
}

void WhitelistMechanism::Initialize()
{
    StartRoutine(LoadTable(GetWhitelistConfigUrl()));
}

Routine WhitelistMechanism::LoadTable(std::string url)
{
    const auto transfer = DownloadDocument(url);
    co_await transfer;
    if (!transfer->Error().empty())
    {
        LogWarning("WWW error: " + transfer->Error());
        co_return;
    }
    schemeTranslator.clear();
    for (const std::string& line : Split(transfer->Text(), "\n", EmptyPieces::Drop))
    {
        const std::vector<std::string> columns = Split(line, ",", EmptyPieces::Drop);
        if (columns.size() == 2)
        {
            schemeTranslator.emplace(columns[0], columns[1]);
        }
    }
}

std::string WhitelistMechanism::TranslateAppIdToScheme(const std::string& appId) const
{
    const auto known = schemeTranslator.find(appId);
    return known != schemeTranslator.end() ? known->second : std::string();
}
