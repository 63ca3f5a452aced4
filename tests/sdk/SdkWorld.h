#pragma once

#include "engine/core/Application.h"
#include "engine/files/Folders.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "tests/support/LocalParameters.h"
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
        ProvideLocalParameters(configUrl,
                               "<key>ftp_url</key><string>https://config.test/campaigns/</string>" +
                                   extraParameters);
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
