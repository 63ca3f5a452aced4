/*
 * Runs the SDK against a local server that can be made to misbehave. A refresh that fails must
 * leave the last good value in force, and the start must be over within 51 frames whatever the
 * server does. Each mood goes through both parameterised tests.
 */
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/LyingServer.h"
#include "tests/support/PatientHttpClient.h"

#include <gtest/gtest.h>

namespace
{

/// The SDK with a real connection to a server on this machine.
class ConfigServer : public testing::TestWithParam<ServerMood>
{
protected:
    ConfigServer()
    {
        Publish("first");
        // The address is read from the preferences, so it has to be there before a test starts the
        // SDK.
        sdk.Preferences().SetText(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST,
                                  server.Url("/main.xml?id=7"));
    }

    void Publish(const std::string& value)
    {
        server.Serve("/main.xml", "<config><A>" + value + "</A></config>");
    }

    /// Runs frames until something has happened; gives their number. What the server has to say
    /// comes between two of them.
    template <class Condition>
    int StepUntil(Condition hasHappened)
    {
        constexpr int most = 5000;
        int frames = 0;
        while (!hasHappened() && frames < most)
        {
            // A silent server sends nothing to wait for, so the frames just run on until the SDK
            // gives up.
            if (server.Mood() != ServerMood::Silent)
            {
                http->WaitForAnswers();
            }
            sdk.test.Step();
            ++frames;
        }
        // Reports a condition that never came true, instead of looping for ever.
        EXPECT_LT(frames, most);
        return frames;
    }

    // Waits for the end of the reading, whether it succeeded or not, and gives the value then in
    // force.
    std::string RefreshedValue()
    {
        PluginManager::RefreshConfig();
        StepUntil([] { return !RemoteConfig::Instance().ReadingXml(); });
        return PluginManager::GetRemoteParameter("A");
    }

    // The order matters: the world is given the client, so it is built after the client and
    // destroyed before it.
    LyingServer server;
    const std::shared_ptr<PatientHttpClient> http = std::make_shared<PatientHttpClient>();
    SdkWorld sdk{"", {.http = http}};
};

} // namespace

TEST_P(ConfigServer, ChangesNothingWhileItLies)
{
    PluginManager::StartPluginManager();
    StepUntil([] { return PluginManager::IsPluginManagerReady(); });
    EXPECT_EQ(RefreshedValue(), "first");

    server.SetMood(GetParam());
    Publish("second");
    // A slow answer is late but whole, so it counts. In the other moods the old value must stay.
    EXPECT_EQ(RefreshedValue(), GetParam() == ServerMood::Slow ? "second" : "first");
    server.SetMood(ServerMood::Honest);
    EXPECT_EQ(RefreshedValue(), "second");
}

TEST_P(ConfigServer, HoldsUpNoStart)
{
    server.SetMood(GetParam());
    PluginManager::StartPluginManager();
    EXPECT_LE(StepUntil([] { return PluginManager::IsPluginManagerReady(); }), 51) << "a second";
}

INSTANTIATE_TEST_SUITE_P(Moods, ConfigServer, testing::ValuesIn(lyingMoods),
                         [](const auto& mood) { return ToText(mood.param); });

// A plain test may use the parameterised fixture as long as it does not call GetParam().
TEST_F(ConfigServer, CanBeAbsent)
{
    sdk.Preferences().SetText(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST,
                              "http://127.0.0.1:1/main.xml");
    PluginManager::StartPluginManager();
    EXPECT_LE(StepUntil([] { return PluginManager::IsPluginManagerReady(); }), 51);
}
