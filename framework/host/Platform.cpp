/*
 * Reads the number of the build's platform from a text resource and turns such numbers into names.
 * Current asks for the resource on each call and keeps no result itself.
 */
#include "framework/host/Platform.h"

#include "engine/core/Text.h"
#include "engine/files/Resources.h"

namespace Stavix
{

int Platform::Current()
{
    constexpr std::string_view file = "Core/BuildDefines/platformInfo";
    const auto text = engine::Resources::Load<engine::TextAsset>(file);
    // A text that is no number gives 0. A number outside the enumeration, such as 99, passes
    // through, and GetPlatformName calls it "Unknown".
    return text != nullptr ? engine::ParseInt(text->Text()).value_or(Unknown) : MissingPlatformFile;
}

std::string_view Platform::GetPlatformName(int platform)
{
    switch (platform)
    {
    case iOS:
        return "iOS";
    case tvOS:
        return "tvOS";
    case Android:
        return "Android";
    case Amazon:
        return "Amazon";
    case WSAPlayer:
        return "WSAPlayer";
    case macOS:
        return "macOS";
    case WindowsStandalone:
        return "WindowsStandalone";
    case Linux:
        return "Linux";
    case WebGL:
        return "WebGL";
    case SamsungTV:
        return "SamsungTV";
    case Switch:
        return "Nintendo Switch";
    default:
        return "Unknown";
    }
}

} // namespace Stavix
