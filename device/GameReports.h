#pragma once

#include "device/Replaceable.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace device
{

/// The service that collects how the game is played. This one is not available: it takes everything
/// and does nothing.
class GameReports : public Replaceable<GameReports>
{
public:
    enum class Progress
    {
        Undefined = 0,
        Start = 1,
        Complete = 2,
        Fail = 3,
    };

    enum class Flow
    {
        Undefined = 0,
        Source = 1,
        Sink = 2,
    };

    struct Settings
    {
        std::string gameKey;
        std::string secretKey;
        std::array<std::vector<std::string>, 3> dimensions; ///< the groups that players can be in
        std::vector<std::string> currencies;
        std::vector<std::string> itemTypes;
        std::string sdkVersion;
        std::string engineVersion;
        std::string build;
        bool isVerbose = false; ///< tells more in the log
    };

    virtual ~GameReports() = default;

    virtual void Start(const Settings& /*settings*/) {}

    /// @param id parts with ":" between
    virtual void SendDesign(const std::string& /*id*/, std::optional<float> /*value*/) {}

    virtual void SendProgress(Progress /*progress*/, const std::array<std::string, 3>& /*names*/,
                              std::optional<int> /*score*/)
    {
    }
    virtual void SendResource(Flow /*flow*/, const std::string& /*currency*/, float /*amount*/,
                              const std::string& /*itemType*/, const std::string& /*itemId*/)
    {
    }

    /// @param dimension 1 to 3
    virtual void SetDimension(int /*dimension*/, const std::string& /*value*/) {}
};

} // namespace device
