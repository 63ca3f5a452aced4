#pragma once

#include "engine/files/Resources.h"

#include <memory>
#include <string>

/// A key with its value, as in androidLocalParameters.xml.
inline std::string Parameter(const std::string& key, const std::string& value)
{
    return "<key>" + key + "</key><string>" + value + "</string>";
}

/// Gives the SDK what it must know before it has heard from any server, or the game would end.
/// @param more further keys with their values
inline void ProvideLocalParameters(const std::string& configUrl = "https://config.test/main.xml",
                                   const std::string& more = "")
{
    engine::Resources::Provide(
        "PluginManager/AndroidParams/androidLocalParameters",
        std::make_unique<engine::TextAsset>(
            "<plist><dict><key>isLandscape</key><true/><key>PM_DEBUG_ON</key><false/>"
            "<key>xmlUpdateInterval_hours</key><real>2</real>"
            "<key>appId</key><string>com.test.game</string>"
            "<key>Facebook_appId</key><string>app-1</string><key>xmlUrl</key><string>" +
            configUrl + "</string>" + more + "</dict></plist>"));
}
