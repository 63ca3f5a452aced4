#include "framework/config/ConfigTools.h"

#include "engine/core/Digest.h"
#include "engine/files/Resources.h"
#include "framework/config/ConfigHash.h"
#include "framework/json/JsonParser.h"
#include "framework/log/Log.h"
#include "framework/utility/FileUtility.h"

namespace Stavix::Config
{

std::shared_ptr<Config> ConfigTools::LoadConfig(bool forceReload)
{
    if (*lastLoadedConfig == nullptr || forceReload)
    {
        lastLoadedConfig = LoadConfigFromFile();
    }
    return lastLoadedConfig;
}

std::shared_ptr<Config> ConfigTools::LoadConfig(const std::optional<std::string>& configText)
{
    if (!configText)
    {
        return std::make_shared<Config>();
    }
    try
    {
        const auto config =
            std::make_shared<Config>(*JsonParser::ParseJsonToPropertyTree(*configText));
        ApplyStoredPatch(*config);
        return config;
    }
    catch (const InvalidJsonFormatException&)
    {
        Log::Error("Corrupted config file. Check config.json.");
        throw;
    }
}

void ConfigTools::ResetConfigCache()
{
    lastLoadedConfig = nullptr;
}

std::optional<std::string> ConfigTools::LoadConfigText(bool checkStreamingAssets)
{
    if (checkStreamingAssets)
    {
        if (std::optional<std::string> text =
                FileUtility::ReadTextFile(RelativeConfigPath, TargetDirectory::StreamingAssets))
        {
            return text;
        }
    }
    const std::string_view path = RelativeConfigPath.substr(0, RelativeConfigPath.find('.'));
    const auto file = engine::Resources::Load<engine::TextAsset>(path);
    if (file == nullptr || file->Text().empty())
    {
        Log::Warning("Local config not found");
        return std::nullopt;
    }
    isConfigFileUnchanged = ValidateHash(file->Text());
    return file->Text();
}

const std::string& ConfigTools::GetConfigHash()
{
    return Data::Config::ConfigHash::HashValue;
}

bool ConfigTools::ValidateHash(std::string_view configText)
{
    return engine::Md5Hex(configText) == GetConfigHash();
}

} // namespace Stavix::Config
