#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

enum class RemoteParamName : std::int32_t;

/// Reads the parameters that the publisher can change from afar. They are texts; one that is
/// missing, or is no value of the wanted kind, gives the default.
class PluginManagerUtil
{
public:
    /// As the publisher has set it, or else as it ships with the game; empty for an unknown one.
    static std::string GetRemoteParameter(const std::string& remoteParameterName);
    static std::string GetRemoteParameter(RemoteParamName name);

    static int GetRemoteParameterInt(const std::string& name, int defaultValue);
    static int GetRemoteParameterInt(RemoteParamName name, int defaultValue);

    static float GetRemoteParameterFloat(const std::string& name, float defaultValue);
    static float GetRemoteParameterFloat(RemoteParamName name, float defaultValue);

    /// Only "true", in any letter case, is true.
    static bool GetRemoteParamBool(const std::string& name, bool defaultValue);
    static bool GetRemoteParamBool(RemoteParamName name, bool defaultValue = false);

    /// Numbers with ";" between them; what is no number is left out. None for a missing parameter.
    static std::optional<std::vector<int>> GetRemoteParamIntArray(const std::string& name);
    static std::optional<std::vector<int>> GetRemoteParamIntArray(RemoteParamName name);

    /// Room for parameters with a structure: so far there is one of each, with its defaults.
    template <class T>
    static std::vector<T> GetRemoteStructures()
    {
        return std::vector<T>(1);
    }
};
