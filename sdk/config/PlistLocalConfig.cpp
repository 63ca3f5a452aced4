/*
 * Turns the text of a property list into a dictionary, checks the keys the SDK needs and passes
 * the settings on. Loading comes first and fails as a whole on bad XML or a repeated key; parsing
 * then sets up the log, the application's id and the address of the remote configuration.
 * LoadAndParsePlist joins the two steps and asks the application to quit if either fails. The
 * addresses for tests go to the preferences and leave this object unchanged.
 */
#include "sdk/config/PlistLocalConfig.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/InnerText.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"

using namespace engine;

namespace
{

bool Complain(const std::string& mistake)
{
    // The fixed result lets a check log its mistake and fail in a single return statement.
    LogError("PlistLocalConfig : ERROR! " + mistake + "!!!");
    return false;
}

std::string ValueOf(pugi::xml_node node)
{
    const std::string_view kind = node.name();
    if (kind == "dict" || kind == "array")
    {
        return {};
    }
    // A flag is an empty element, so its name is its value: <true/> reads as "true".
    return kind == "true" || kind == "false" ? node.name() : InnerText(node);
}

/// Keys and values take turns; a key without a value at the end is passed over.
std::optional<TextDictionary> ReadEntries(pugi::xml_node dictionary)
{
    TextDictionary entries;
    pugi::xml_node key = dictionary.first_child();
    // Siblings are taken in pairs by position, whatever their element names. With the children A,
    // 1, B, the entry A = 1 is kept and B is dropped.
    while (key && key.next_sibling())
    {
        const pugi::xml_node value = key.next_sibling();
        if (!entries.Add(InnerText(key), ValueOf(value)))
        {
            Complain("Key given twice in plist: '" + InnerText(key) + "'");
            // One repeated key rejects the whole list, as it would be unclear which value holds.
            return std::nullopt;
        }
        key = value.next_sibling();
    }
    return entries;
}

} // namespace

PlistLocalConfig& PlistLocalConfig::Instance()
{
    return engine::OnePerWorld([] { return new PlistLocalConfig; });
}

std::optional<TextDictionary> PlistLocalConfig::LoadPlist(const std::string& plistText)
{
    ZQLogger::Info("PlistLocalConfig : LoadPlist");
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_string(plistText.c_str());
    if (!result)
    {
        LogError(result.description());
        Complain("Cannot load the local configuration, it is no XML");
        return std::nullopt;
    }
    // A missing "plist" gives an empty node, whose first child is empty too, so one test covers
    // both mistakes.
    const pugi::xml_node dictionary = document.child("plist").first_child();
    if (!dictionary)
    {
        Complain("The local configuration has no 'plist' with a dictionary");
        return std::nullopt;
    }
    return ReadEntries(dictionary);
}

bool PlistLocalConfig::ParsePlist(const TextDictionary& plist)
{
    ZQLogger::Info(LogPriority::High, From(*this), "PARSE PLIST");
    actualAppVersion = PMNativeUtils::GetAppVersion();
    // Comes before the checks, so the log settings hold even when the list is then rejected.
    ApplyLogSettings(plist);

    // Only checked here, like the update interval below; the values stay in the dictionary.
    if (!StringUtils::TryParseBool(plist, "isLandscape"))
    {
        return Complain("Missing key or invalid value: 'isLandscape'");
    }
    // In the editor neither the interval nor the id is demanded, and the id keeps its former
    // value.
    if (!Application::Current().isEditor)
    {
        if (!StringUtils::TryParseFloat(plist, "xmlUpdateInterval_hours"))
        {
            return Complain("Missing key or invalid value: 'xmlUpdateInterval_hours'");
        }
        // Only the key's presence is tested, so an empty value passes.
        if (!plist.Contains("appId"))
        {
            return Complain("Missing key in plist: 'appId'");
        }
        appId = StringUtils::GetString(plist, "appId");
    }
    if (!plist.Contains("xmlUrl"))
    {
        return Complain("Missing key in plist: 'xmlUrl'");
    }
    xmlUrl = StringUtils::GetString(plist, "xmlUrl");
    // Reached only after all checks, so a rejected list never changes the remote configuration's
    // address.
    RemoteConfig::SetXmlUrl(xmlUrl);
    return true;
}

void PlistLocalConfig::ApplyLogSettings(const TextDictionary& plist) const
{
    const std::string pmLogLevel = StringUtils::GetString(plist, "PM_LOG_LEVEL");
    // This key outranks PM_LOG_LEVEL, which counts only when this one is missing or no valid
    // level. With neither, the level stays as it was.
    if (const auto level = StringUtils::TryParseEnum<ShowLogs>(plist, "ZQSDK_SHOW_LOGS"))
    {
        ZQLogger::SetLogsToShow(*level);
    }
    else if (!pmLogLevel.empty())
    {
        ZQLogger::SetLogsToShow(PMLogLevelToShowLogs(pmLogLevel));
    }

    const std::optional<bool> isDebug = StringUtils::TryParseBool(plist, "PM_DEBUG_ON");
    if (!isDebug)
    {
        LogWarning("PlistLocalConfig : Missing key or invalid value: 'PM_DEBUG_ON'!!!");
    }
    // A missing or unreadable flag means off, and debugging is then switched off actively.
    if (isDebug.value_or(false))
    {
        ZQLogger::EnableDebug();
    }
    else
    {
        ZQLogger::DisableDebug();
    }
}

TextDictionary PlistLocalConfig::LoadAndParsePlist(const std::string& plistText)
{
    const std::optional<TextDictionary> plist = LoadPlist(plistText);
    if (!plist || !ParsePlist(*plist))
    {
        LogError("ERROR WHILE PARSING PLIST!!!");
        LogError("Application QUIT!");
        // The method still goes on and returns. The caller gets an empty dictionary if loading
        // failed, but the full one if only the checks did.
        Application::Current().Quit();
    }
    return plist.value_or(TextDictionary());
}

void PlistLocalConfig::SetNewStartConfigForTest(bool onlyOnce, const std::string& configUrl)
{
    // Each kind has a key of its own, so setting one leaves the other in place.
    Preferences().SetText(onlyOnce ? PlayerPrefsKeys::PM_NEW_SINGLE_START_CNF_FOR_TEST
                                   : PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST,
                          configUrl);
}

void PlistLocalConfig::CancelNewStartConfigForTest()
{
    // Both are deleted, as either or both may have been set.
    Preferences().Delete(PlayerPrefsKeys::PM_NEW_SINGLE_START_CNF_FOR_TEST);
    Preferences().Delete(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST);
}
