#pragma once

#include <array>
#include <string_view>

namespace Stavix
{

/// The platform that the program was built for, as reports name it.
class Platform
{
public:
    enum Value : int
    {
        MissingPlatformFile = -2,
        Unknown = 0,
        iOS = 1,
        tvOS = 2,
        Android = 3,
        Amazon = 4,
        Windows = 5,
        WSAPlayer = 5,
        macOS = 7,
        WindowsStandalone = 8,
        Linux = 9,
        WebGL = 10,
        SamsungTV = 11,
        Switch = 12
    };

    static constexpr std::array AllPlatforms{
        iOS,   tvOS,  Amazon,    Android, Windows, macOS, WindowsStandalone,
        Linux, WebGL, SamsungTV, Switch};

    /// A Value, or whatever number the build has left.
    static int Current();
    static std::string_view CurrentPlatformName() { return GetPlatformName(Current()); }
    static std::string_view GetPlatformName(int platform);
};

} // namespace Stavix
