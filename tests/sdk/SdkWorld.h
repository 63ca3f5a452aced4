#pragma once

#include "engine/core/Application.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <string>

/// A phone on which the SDK can be started, with a scripted network and local parameters that a
/// test may add to.
class SdkWorld
{
public:
    static constexpr const char* configUrl = "https://config.test/main.xml";

    /// @param platform what the test brings itself, as a network that is none of a script's
    explicit SdkWorld(const std::string& extraParameters = "", engine::Platform platform = {})
        : test(std::move(platform))
    {
        engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
        engine::Application::Current().version = "1.2.0";
        ZQLogger::EnableDebug();
        ZQLogger::SetLogsToShow(ShowLogs::STANDARD);
        const std::string parameters =
            "<plist><dict><key>isLandscape</key><true/>"
            "<key>xmlUpdateInterval_hours</key><real>2</real>"
            "<key>appId</key><string>com.test.game</string>"
            "<key>xmlUrl</key><string>" +
            std::string(configUrl) +
            "</string>"
            "<key>ftp_url</key><string>https://config.test/campaigns/</string>"
            "<key>Facebook_appId</key><string>app-1</string><key>PM_DEBUG_ON</key><false/>" +
            extraParameters + "</dict></plist>";
        engine::Resources::Provide("PluginManager/AndroidParams/androidLocalParameters",
                                   std::make_unique<engine::TextAsset>(parameters));
    }

    /// Answers a web address with a configuration of these elements.
    void Answer(const std::string& address, const std::string& elements, int frames = 1)
    {
        http->Answer(address, {.body = "<config>" + elements + "</config>", .frames = frames});
    }

    engine::PreferenceStore& Preferences() { return *test.world.Outside().preferences; }

    TemporaryFolder folder;
    TestWorld test;
    std::shared_ptr<ScriptedHttpClient> http = ///< null when the test has brought its own
        std::dynamic_pointer_cast<ScriptedHttpClient>(test.world.Outside().http);
};
