/*
 * Checks that Listener and SingleAnswer deliver in the next frame on the main thread, and that
 * SingleAnswer passes on just its first call.
 */
#include "sdk/mediation/ClientAnswer.h"

#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <thread>

namespace
{

struct Receiver : engine::Referable
{
    // An exclamation mark betrays a call that came on another thread.
    void OnReport(const std::string& text) { heard += text + (engine::IsMainThread() ? " " : "!"); }

    std::string heard;
};

} // namespace

TEST(ClientAnswers, ArriveOnTheMainThreadInTheNextFrameWhileTheReceiverLives)
{
    TestWorld test;
    auto receiver = std::make_unique<Receiver>();
    const std::function<void(const std::string&)> report =
        Listener(receiver.get(), &Receiver::OnReport);
    const std::function<void(const std::string&)> answer =
        SingleAnswer(receiver.get(), &Receiver::OnReport);

    // Joining at once fixes the order: "thread" is reported before "again".
    std::thread([&] { report("thread"); }).join();
    report("again");
    answer("first");
    answer("second");
    EXPECT_EQ(receiver->heard, "") << "never inside the client's call";
    test.Step();
    EXPECT_EQ(receiver->heard, "thread again first ");

    receiver.reset();
    // The receiver is gone, so this report must be dropped without touching it.
    report("late");
    test.Step();
}
