#include "engine/net/CurlHttpClient.h"
#include "sdk/config/PlistLocalConfig.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/LoopbackServer.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

namespace
{

using Connection = LoopbackServer::Connection;

std::string Document(const std::string& body)
{
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

/// The SDK with a real connection to a server on this machine, which a test lets behave as it
/// likes.
class ConfigServer : public testing::Test, public engine::Referable
{
protected:
    ConfigServer()
    {
        sdk.Preferences().SetText(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST,
                                  server.Url("/main.xml?id=7"));
    }

    static engine::Platform RealNetwork()
    {
        engine::Platform platform;
        platform.http = std::make_shared<engine::CurlHttpClient>();
        return platform;
    }

    /// Runs frames until something has happened; gives their number.
    template <class Condition>
    int StepUntil(Condition hasHappened)
    {
        constexpr int most = 5000;
        int frames = 0;
        while (!hasHappened() && frames < most)
        {
            sdk.test.Step();
            ++frames;
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // the server is a thread
        }
        EXPECT_LT(frames, most);
        return frames;
    }

    void StepUntilValueIs(const std::string& value)
    {
        StepUntil([&] { return PluginManager::GetRemoteParameter("A") == value; });
    }

    std::atomic<void (*)(const Connection&)> behaviour = nullptr;
    LoopbackServer server{
        [this](const std::string&, const Connection& connection) { behaviour.load()(connection); }};
    SdkWorld sdk{"", RealNetwork()};
};

void Serve(const Connection& connection)
{
    connection.Send(Document("<config><A>first</A></config>"));
}

void ServeChanged(const Connection& connection)
{
    connection.Send(Document("<config><A>second</A></config>"));
}

void ServeSlowly(const Connection& connection)
{
    const std::string answer = Document("<config><A>slow</A></config>");
    for (std::size_t start = 0; start < answer.size(); start += 10)
    {
        connection.Send(answer.substr(start, 10));
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

void CutOff(const Connection& connection)
{
    connection.Send("HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n<config><A>half</A>");
}

void SaySomethingElse(const Connection& connection)
{
    connection.Send(Document("<html><body>Please log in to this network<br>"));
}

void StaySilent(const Connection& connection)
{
    connection.WaitForEnd();
}

} // namespace

TEST_F(ConfigServer, IsFollowedThroughAllItsMoods)
{
    behaviour = &Serve;
    PluginManager::StartPluginManager();
    StepUntilValueIs("first");

    behaviour = &ServeChanged;
    PluginManager::RefreshConfig();
    StepUntilValueIs("second");

    int refreshes = 0;
    for (const auto mood : {&CutOff, &SaySomethingElse})
    {
        behaviour = mood;
        PluginManager::RefreshConfig();
        sdk.test.Step(3);
        StepUntil([&] { return ++refreshes % 100 == 0; });
        EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "second");
    }

    behaviour = &ServeSlowly;
    PluginManager::RefreshConfig();
    StepUntilValueIs("slow");
}

TEST_F(ConfigServer, DoesNotHoldUpTheGameByItsSilence)
{
    behaviour = &StaySilent;
    PluginManager::StartPluginManager();
    EXPECT_LE(StepUntil([] { return PluginManager::IsPluginManagerReady(); }), 51) << "a second";
}

TEST_F(ConfigServer, CanBeAbsent)
{
    sdk.Preferences().SetText(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST,
                              "http://127.0.0.1:1/main.xml");
    PluginManager::StartPluginManager();
    EXPECT_LE(StepUntil([] { return PluginManager::IsPluginManagerReady(); }), 51);
}
