/*
 * Asks for sign-in and saved games and collects the answers in callbacks. They are looked at after
 * a step of the test world, which is when they arrive.
 */
#include "tests/support/ScriptedGameServices.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using device::GameServices;

TEST(GameServices, NobodyCanSignInWithoutSuchAService)
{
    TestWorld test;
    std::vector<GameServices::Status> answers;
    // The trailing pack takes whatever else an answer carries, so one lambda serves both calls.
    const auto note = [&](GameServices::Status status, const auto&...) {
        answers.push_back(status);
    };
    GameServices::Current().SignIn(note);
    GameServices::Current().OpenSavedGame("slot", note);
    EXPECT_TRUE(answers.empty()) << "never inside the call";
    test.Step();
    EXPECT_EQ(answers, std::vector(2, GameServices::Status::AuthenticationError));
    EXPECT_FALSE(GameServices::Current().IsSignedIn());
}

TEST(GameServices, AGameSavedOnOneDeviceOpensOnAnother)
{
    TestWorld test;
    ScriptedGameServices phone;
    // Built on the phone's cloud, which is how the tablet gets to see what the phone has written.
    ScriptedGameServices tablet(phone.cloud);
    phone.WriteSavedGame({"slot", {}}, {.data = {1, 2}}, [](auto, const auto&) {});
    engine::Bytes read;
    tablet.ReadSavedGame({"slot", {}}, [&](auto, const engine::Bytes& data) { read = data; });
    test.Step();
    EXPECT_EQ(read, (engine::Bytes{1, 2}));
}
