/*
 * Checks how a code is exchanged for a reward: how the request is signed, which answers count, and
 * what stays out of the log. Redeem gives the server one answer, sends a fixed user and code, lets
 * three steps pass and returns what the events have written into the diary. The other tests call
 * PMRewardForCode directly, where the code comes from a prompt or no server answers.
 */
#include "engine/core/Digest.h"
#include "engine/core/Log.h"
#include "sdk/config/PMRewardForCode.h"
#include "sdk/config/ZQLogger.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

namespace
{

class RewardForCode : public testing::Test, public engine::Referable
{
protected:
    RewardForCode()
    {
        // The time is part of the signed text, so it must stand still. Half past nine gives
        // "2021-3-7-9", without leading zeros or minutes.
        engine::DateTime::SetClock([] { return engine::DateTime::Of(2021, 3, 7, 9, 30); });
        codes.GetRewardSuccessEvent.Add(this, &RewardForCode::OnReward);
        codes.FailToGetRewardEvent.Add(this, &RewardForCode::OnFail);
        codes.GetProfileSuccessEvent.Add(this, &RewardForCode::OnProfile);
        codes.FailToGetProfileEvent.Add(this, &RewardForCode::OnFail);
    }

    /// What is reported when the server answers a code like this.
    std::string Redeem(const std::string& answer)
    {
        *sdk.http = ScriptedHttpClient();
        // The double slash arises because the configured address ends in one and the path begins
        // with another. The client has just been replaced, so no earlier answers or requests
        // remain.
        sdk.http->Answer("https://codes.test//redeem_codes/controller/redeem_code",
                         {.body = answer});
        codes.GetRewardForCode("ann & bob", "X&1");
        sdk.test.Step(3);
        return std::exchange(diary, {});
    }

    SdkWorld sdk{"<key>PM_REWARD_URL</key><string>https://codes.test/</string>"
                 "<key>PM_REWARD_PRIVKEY</key><string>secretkey</string>"
                 "<key>PM_GET_PRO_URL</key><string>file:///etc/passwd</string>"};
    // Declared after the world to which it is added, because members are built in this order.
    PMRewardForCode& codes = sdk.test.Add<PMRewardForCode>();
    std::string diary;

private:
    void OnReward(const std::string& type, int count) { diary += type + std::to_string(count); }
    void OnFail(const std::string& code) { diary += "!" + code; }
    void OnProfile(const std::string& profile) { diary += profile; }
};

} // namespace

TEST_F(RewardForCode, SignsTheRequestAndKeepsTheCodeOutOfTheLog)
{
    // Logging is opened fully, so that the searches below go through everything that can be
    // written.
    ZQLogger::EnableDebug();
    ZQLogger::SetLogsToShow(ShowLogs::ALL);
    const engine::LogCapture log;
    // The count "many" is no number, so the stars are dropped while the coins still count.
    EXPECT_EQ(Redeem(R"({"success": true, "data": [
        {"count": "5", "variable_name": "coins"}, {"count": "many", "variable_name": "stars"}]})"),
              "coins5");

    // The digest is made from the code as typed, X&1, while the address carries it escaped as
    // X%261.
    const std::string digest = engine::Md5Hex("secretkey_X&1_2021-3-7-9");
    EXPECT_EQ(sdk.http->requests.back().url,
              "https://codes.test//redeem_codes/controller/redeem_code?code=X%261&t=2021-3-7-9&r=" +
                  digest + "&user=ann%20%26%20bob");
    for (const engine::LogMessage& line : log.Messages())
    {
        EXPECT_EQ(line.text.find("X&1"), std::string::npos) << line.text;
        EXPECT_EQ(line.text.find(digest), std::string::npos) << line.text;
        EXPECT_EQ(line.text.find("secretkey"), std::string::npos) << line.text;
    }
}

TEST_F(RewardForCode, ReportsEveryFailureOnce)
{
    codes.GetRewardForCode("ann", "gone"); // no server
    sdk.test.Step(3);
    EXPECT_EQ(std::exchange(diary, {}), "!SERVICE_NOT_WORK");

    // An error named by the server is passed on as it is; unreadable or incomplete answers share
    // one general code.
    EXPECT_EQ(Redeem(R"({"success": false, "error": "USED"})"), "!USED");
    for (const char* answer : {"", "<html>", "{}", "[]", R"({"success": "yes"})",
                               R"({"success": false})", R"({"success": true, "data": 5})"})
    {
        EXPECT_EQ(Redeem(answer), "!SERVICE_NOT_WORK") << answer;
    }
}

TEST_F(RewardForCode, AsksThePlayerForTheCode)
{
    codes.GetRewardForCode("ann");
    // After the cancellation the object must no longer listen, or the text of the next prompt
    // would be sent as a code.
    PluginManager::PromptCancelledEvent();
    PluginManager::PromptWithOneFieldFinishedEvent("typed into another prompt");
    EXPECT_TRUE(sdk.http->requests.empty() ||
                sdk.http->requests.back().url.find("code=") == std::string::npos);

    const std::size_t requests = sdk.http->requests.size();
    codes.GetRewardForCode("ann");
    codes.GetRewardForCode("ann"); // a second tap
    PluginManager::PromptWithOneFieldFinishedEvent("ABC");
    EXPECT_NE(sdk.http->requests.back().url.find("?code=ABC&"), std::string::npos);
    // Two calls before the prompt is finished lead to one request, not two.
    EXPECT_EQ(sdk.http->requests.size(), requests + 1);
}

TEST_F(RewardForCode, AConfigurationCannotTurnAProfileIntoAFileOfTheDevice)
{
    // The address for profiles is a file: address here. It must end in a failure, with nothing of
    // the file in the diary.
    codes.GetProfile("1");
    sdk.test.Step(3);
    EXPECT_EQ(diary, "!UNDEFINED ERROR");
}
