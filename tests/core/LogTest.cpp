/*
 * Checks that captures and subscriptions receive log lines for as long as they live, also when a
 * listener throws or several threads write at once.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;

TEST(Log, ACaptureHoldsTheLinesWrittenWhileItLives)
{
    LogInfo("before");
    LogCapture capture;
    LogInfo("started");
    LogWarning("slow", "Road");
    LogError("gone");
    LogException("thrown");

    const std::vector<LogMessage> messages = capture.Messages();
    ASSERT_EQ(messages.size(), 4u);
    EXPECT_EQ(messages[1].context, "Road");
    // Fixes the number behind the kind, so a reordered LogKind shows up here.
    EXPECT_EQ(static_cast<int>(messages[3].kind), 4);
    EXPECT_TRUE(capture.Has(LogKind::Log, "started"));
    EXPECT_FALSE(capture.Has(LogKind::Log, "before"));
    EXPECT_EQ(capture.Texts(LogKind::Error), std::vector<std::string>{"gone"});
}

TEST(Log, AListenerMayLogThrowAndEndItselfWhileItIsCalled)
{
    int calls = 0;
    // Declared before it is filled so that the lambda can end the very subscription it is called
    // from. The line it logs itself reaches neither listener nor capture.
    LogSubscription once;
    once = LogSubscription([&](const LogMessage&) {
        ++calls;
        LogInfo("from the listener");
        once = {};
    });
    const LogSubscription throwing([](const LogMessage&) { throw std::runtime_error("broken"); });
    LogCapture capture;

    LogInfo("first");
    LogInfo("second");

    EXPECT_EQ(calls, 1);
    EXPECT_EQ(capture.Texts(LogKind::Log), (std::vector<std::string>{"first", "second"}));
}

TEST(Log, LinesFromManyThreadsAllArrive)
{
    SetLogOutput(LogOutput::Nothing);
    LogCapture capture;
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
    {
        threads.emplace_back([] {
            for (int line = 0; line < 100; ++line)
            {
                LogInfo("line");
            }
        });
    }
    // Destroying a jthread joins it, so all 4 * 100 lines are written before they are counted.
    threads.clear();
    SetLogOutput(LogOutput::Everything);
    EXPECT_EQ(capture.Messages().size(), 400u);
}
