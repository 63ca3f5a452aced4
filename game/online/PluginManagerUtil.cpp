/*
 * Fetches a parameter as text from the plug-in and turns it into the kind of value the caller
 * wants. Every typed reader goes through the GetRemoteParameter that takes a string. The overloads
 * for RemoteParamName only turn the enumerator into its name first, so both forms read the same
 * parameter.
 */
#include "game/online/PluginManagerUtil.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/online/RemoteParamName.h"
#include "sdk/core/PluginManager.h"

namespace
{

constexpr const char* boolTrueValue = "true";

} // namespace

std::string PluginManagerUtil::GetRemoteParameter(const std::string& remoteParameterName)
{
    // What ships with the game holds until the publisher says otherwise.
    return PluginManager::GetParameter(remoteParameterName);
}

std::string PluginManagerUtil::GetRemoteParameter(RemoteParamName name)
{
    return GetRemoteParameter(engine::NameOf(name));
}

int PluginManagerUtil::GetRemoteParameterInt(const std::string& name, int defaultValue)
{
    // A text such as "12" gives 12, and one that cannot be read as a number gives the default.
    return engine::ParseInt(GetRemoteParameter(name)).value_or(defaultValue);
}

int PluginManagerUtil::GetRemoteParameterInt(RemoteParamName name, int defaultValue)
{
    return GetRemoteParameterInt(engine::NameOf(name), defaultValue);
}

float PluginManagerUtil::GetRemoteParameterFloat(const std::string& name, float defaultValue)
{
    return engine::ParseFloat(GetRemoteParameter(name)).value_or(defaultValue);
}

float PluginManagerUtil::GetRemoteParameterFloat(RemoteParamName name, float defaultValue)
{
    return GetRemoteParameterFloat(engine::NameOf(name), defaultValue);
}

bool PluginManagerUtil::GetRemoteParamBool(const std::string& name, bool defaultValue)
{
    const std::string text = GetRemoteParameter(name);
    // The default counts only for an empty text. "TRUE" is true, but "1" or "yes" is false even
    // where the default is true.
    return text.empty() ? defaultValue : engine::EqualIgnoringCase(text, boolTrueValue);
}

bool PluginManagerUtil::GetRemoteParamBool(RemoteParamName name, bool defaultValue)
{
    return GetRemoteParamBool(engine::NameOf(name), defaultValue);
}

std::optional<std::vector<int>> PluginManagerUtil::GetRemoteParamIntArray(const std::string& name)
{
    const std::string text = GetRemoteParameter(name);
    // A missing list is told apart from one without numbers, which gives an empty vector. Callers
    // that see no difference can use value_or, as CustomPluginAgent does.
    if (text.empty())
    {
        return std::nullopt;
    }
    std::vector<int> numbers;
    for (const std::string& piece : engine::Split(text, ";"))
    {
        // A bad piece is skipped and the rest are kept in order, so "3;x;7" gives 3 and 7.
        if (const std::optional<int> number = engine::ParseInt(piece))
        {
            numbers.push_back(*number);
        }
    }
    return numbers;
}

std::optional<std::vector<int>> PluginManagerUtil::GetRemoteParamIntArray(RemoteParamName name)
{
    return GetRemoteParamIntArray(engine::NameOf(name));
}
