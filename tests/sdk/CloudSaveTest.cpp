/*
 * Tests the store that keeps a player's data on the device and in the cloud, using a scripted
 * games service. A test fills the cloud as another phone would, signs in, runs frames until the
 * answers are in, and compares the store, the cloud and the noted states. Synchronize asks for
 * changes to be sent, but a newer copy from elsewhere is taken over first. Changes made with
 * SetInt or RemoveKey and not yet sent are then laid over that copy, unless the game has decided
 * between the copies.
 */
#include "sdk/config/storage/AndroidNativeDataStorage.h"
#include "sdk/config/storage/SomeUtils.h"
#include "sdk/mediation/games/AndroidGameCenterProvider.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/ScriptedGameServices.h"

#include <gtest/gtest.h>

using Store = NativeDataStorage;
using Status = device::GameServices::Status;

namespace
{

/// A player with a games service; another phone of theirs may have saved before.
class CloudSave : public testing::Test, public engine::Referable
{
protected:
    CloudSave()
    {
        device::GameServices::SetCurrent(service);
        AndroidGameCenterProvider::IsCloudSaveEnabled = true;
        Store::StateChange.Add(this, &CloudSave::OnState);
        Store::ErrorOccurred.Add(this, &CloudSave::OnError);
    }

    /// What another phone has saved, a minute after the last time.
    void SaveElsewhere(const std::string& json)
    {
        time = time + engine::TimeSpan::FromMinutes(1);
        (*service->cloud)["cloudsave"] = {{"cloudsave", time}, {.data = SomeUtils::GetBytes(json)}};
    }

    // Something must have been saved before, because at() throws for an empty cloud.
    NativeData InCloud() const
    {
        return AndroidNativeDataStorageData::Read(
            SomeUtils::GetString(service->cloud->at("cloudsave").content.data));
    }

    // Can be called again to fetch the cloud's copy once more. The frames at the end give the
    // service time to answer, so tests can check the result directly.
    void SignIn()
    {
        service->isSignedIn = true;
        Store::Synchronize(); // wakes the store
        PluginManager::LoginInGCSuccessfullEvent();
        sdk.test.Step(12);
    }

    SdkWorld sdk;
    std::shared_ptr<ScriptedGameServices> service = std::make_shared<ScriptedGameServices>();
    engine::DateTime time = engine::DateTime::Of(2024, 5, 1);
    // The numbers follow each other without a gap, and a minus belongs to the number behind it.
    std::string diary; ///< states and errors by number

private:
    void OnState(Store::SystemState state) { diary += std::to_string(static_cast<int>(state)); }
    void OnError(Store::ErrorType error) { diary += std::to_string(static_cast<int>(error)); }
};

} // namespace

TEST_F(CloudSave, StartsWithWhatTheDeviceHasAndKeepsItInTheCloud)
{
    // The cloud is empty, so the player counts as new and the device's own copy is the one to
    // start with.
    sdk.Preferences().SetText("cloudsave", R"({"coins": 7})");
    SignIn();
    EXPECT_EQ(diary, "25") << "fetching, ready";
    EXPECT_EQ(Store::TypeOfUser(), Store::UserType::New);
    EXPECT_EQ(Store::GetInt("coins"), 7);

    // No frame runs between these saves, so they are asked for while the first is still under way.
    // The last value, 11, must reach the cloud all the same.
    for (int coins = 8; coins < 12; ++coins)
    {
        Store::SetInt("coins", coins);
        Store::Synchronize();
    }
    sdk.test.Step(10);
    EXPECT_EQ(InCloud().At("coins").Int(), 11);
    EXPECT_EQ(AndroidNativeDataStorage::LastTimeSave(),
              service->cloud->at("cloudsave").game.modified);
}

TEST_F(CloudSave, NeverWritesOverWhatAnotherDeviceHasSavedMeanwhile)
{
    SaveElsewhere(R"({"coins": 50})");
    SignIn();
    EXPECT_EQ(Store::TypeOfUser(), Store::UserType::Old);
    EXPECT_EQ(Store::GetInt("coins"), 50);

    SaveElsewhere(R"({"coins": 80})");
    diary.clear();
    // The cloud has changed since the sign-in, so this save must not replace it. The store takes
    // over the 80, keeps "mine" on the device, and sends it with the next Synchronize.
    Store::SetInt("mine", 1);
    Store::Synchronize();
    sdk.test.Step(10);
    EXPECT_EQ(InCloud().At("coins").Int(), 80);
    EXPECT_EQ(Store::GetInt("coins"), 80);
    EXPECT_EQ(diary, "35") << "whoever keeps progress on the device hears that it must be added";
    EXPECT_EQ(Store::GetInt("mine"), 1) << "the other device knew nothing of it";

    Store::Synchronize();
    sdk.test.Step(10);
    EXPECT_EQ(InCloud().At("mine").Int(), 1);
    SaveElsewhere(R"({"mine": 2})");
    // Unlike a value from SetInt, a shared one is not laid over the other phone's copy. That copy
    // has no coins, so 0 is left.
    Store::SetShared("coins", "90");
    Store::Synchronize();
    sdk.test.Step(10);
    EXPECT_EQ(Store::GetInt("mine"), 2) << "it had been sent";
    EXPECT_EQ(Store::GetInt("coins"), 0) << "its owner adds it";
}

TEST_F(CloudSave, SendsWhatWasSetWhileTheCloudsCopyWasOnItsWay)
{
    SaveElsewhere(R"({"coins": 50, "music": 1})");
    SignIn();
    SaveElsewhere(R"({"coins": 80, "music": 1, "hint": 1})");
    // Starts another fetch without running a frame, so the changes below are made before the copy
    // with 80 coins arrives.
    PluginManager::LoginInGCSuccessfullEvent();
    ASSERT_EQ(Store::State(), Store::SystemState::FetchingData);
    Store::SetInt("music", 0);
    Store::RemoveKey("hint");
    sdk.test.Step(20);
    // The default of 7 tells a stored 0 from a missing key.
    EXPECT_EQ(Store::GetInt("music", 7), 0);
    EXPECT_EQ(InCloud().At("music").Int(), 0);
    EXPECT_EQ(InCloud().At("coins").Int(), 80);
    EXPECT_FALSE(InCloud().Contains("hint"));
}

TEST_F(CloudSave, RepeatsNoChangeThatArrivedUnanswered)
{
    SignIn();
    Store::SetInt("music", 1);
    Store::Synchronize();
    // The save reaches the cloud, but the store never hears of it and cannot know that its change
    // has arrived.
    service->answersPerRequest = 0; // the game is ended before the save is answered
    sdk.test.Step(10);
    ASSERT_EQ(InCloud().At("music").Int(), 1);

    service->answersPerRequest = 1;
    NativeData elsewhere = InCloud();
    elsewhere.Set("music", 2);
    // SaveElsewhere adds a minute, which dates the other phone's copy after the present instead of
    // in 2024.
    time = engine::DateTime::UtcNow();
    SaveElsewhere(AndroidNativeDataStorageData::Write(elsewhere));
    SignIn();
    // The 1 had already been in the cloud when the other phone wrote 2, so laying it over the copy
    // again would undo a newer change.
    EXPECT_EQ(Store::GetInt("music"), 2);
}

TEST_F(CloudSave, SavesAgainWhenAnAnswerNeverComes)
{
    SignIn();
    service->losesSaves = true;
    Store::SetInt("coins", 1);
    Store::Synchronize();
    // Long steps let the wait for the lost answer run out. The coins must still count as unsent,
    // for they have to go up together with the music.
    sdk.test.Step(70, 1);
    service->losesSaves = false;
    Store::SetInt("music", 1);
    Store::Synchronize();
    sdk.test.Step(20);
    EXPECT_EQ(InCloud().At("coins").Int(), 1);
    EXPECT_EQ(InCloud().At("music").Int(), 1);
}

TEST_F(CloudSave, KeepsOnTheDeviceWhatItHasSent)
{
    SignIn();
    Store::SetInt("coins", 1);
    Store::Synchronize();
    Store::SetInt("coins", 2); // sent with the same save
    sdk.test.Step(10);
    ASSERT_EQ(InCloud().At("coins").Int(), 2);
    PluginManager::LoginInGCSuccessfullEvent();
    sdk.test.Step(10);
    EXPECT_EQ(Store::GetInt("coins"), 2);
}

TEST_F(CloudSave, SurvivesAnswersThatComeTwiceFromOtherThreadsOrTooLate)
{
    service->answersPerRequest = 2;
    service->answersFromThread = true;
    SaveElsewhere(R"({"coins": 50})");
    SignIn();
    // Each answer comes twice, yet each state is noted once. The 3 appears because a copy came
    // from the cloud; with an empty cloud it was "25".
    EXPECT_EQ(diary, "235");

    // The player signs out while the answer is on its way.
    Store::SetInt("coins", 51);
    Store::Synchronize();
    // No frame has run since Synchronize, so the 51 is still unsaved. The cloud must keep 50, and
    // the device must not keep the data of a player who has left.
    service->isSignedIn = false;
    PluginManager::LoggedOutGC();
    sdk.test.Step(10);
    EXPECT_EQ(Store::State(), Store::SystemState::OfflineMode);
    EXPECT_EQ(Store::GetInt("coins"), 0) << "the player has taken their data along";
    EXPECT_EQ(sdk.Preferences().GetText("cloudsave"), "{}");
    EXPECT_EQ(InCloud().At("coins").Int(), 50);
}

TEST_F(CloudSave, GoesOnOfflineWhenTheServiceFailsAndTriesAgainAtTheNextSignIn)
{
    SignIn();
    service->status = Status::TimeoutError;
    diary.clear();
    Store::SetInt("coins", 5);
    Store::Synchronize();
    sdk.test.Step(5);
    EXPECT_EQ(diary, "4-1");
    // A failed save does not cost the value on the device, from where it is sent after the next
    // sign-in.
    EXPECT_EQ(Store::GetInt("coins"), 5);

    service->status = Status::Success;
    SignIn();
    Store::Synchronize();
    sdk.test.Step(5);
    EXPECT_EQ(InCloud().At("coins").Int(), 5);
}

TEST_F(CloudSave, TakesTheDevicesCopyForOneThatCannotBeRead)
{
    sdk.Preferences().SetText("cloudsave", R"({"coins": 7})");
    // A damaged copy in the cloud must neither stop the store nor replace the 7 on the device.
    SaveElsewhere("{broken");
    SignIn();
    EXPECT_EQ(Store::State(), Store::SystemState::Ready);
    EXPECT_EQ(Store::GetInt("coins"), 7);
    EXPECT_EQ(diary, "234-25");
}

TEST_F(CloudSave, LosesNoChangeToADamagedCopy)
{
    sdk.Preferences().SetText("cloudsave", R"({"music": 1})");
    // The list of unsent changes is damaged as well, so the 0 can come only from the change made
    // before signing in, not from either copy.
    sdk.Preferences().SetText("cloudsave_unsent", "{broken");
    SaveElsewhere("{broken");
    Store::SetInt("music", 0);
    SignIn();
    EXPECT_EQ(Store::GetInt("music", 7), 0);
    EXPECT_EQ(InCloud().At("music").Int(), 0);
}

TEST_F(CloudSave, GivesNobodyWhatAnEarlierPlayerHad)
{
    SaveElsewhere(R"({"coins": 50})");
    SignIn();
    ASSERT_EQ(Store::GetInt("coins"), 50);
    service->isSignedIn = false;
    PluginManager::LoggedOutGC();

    service->playerName = "Ben";
    service->playerId = "player-2";
    // An unreadable copy makes the store fall back on the device's, as tested above. It must be
    // empty by now, or the second player would get the first one's 50 coins.
    SaveElsewhere("{broken");
    SignIn();
    EXPECT_EQ(Store::State(), Store::SystemState::Ready);
    EXPECT_EQ(Store::GetInt("coins"), 0);

    // The phone has changed to another account by itself.
    Store::SetInt("coins", 3);
    // No sign-out is reported here and the name stays the same, so the change of player shows in
    // the id alone.
    service->playerId = "player-3"; // who is called Ben, too
    service->cloud->clear();
    SignIn();
    EXPECT_EQ(Store::GetInt("coins"), 0);
}

TEST_F(CloudSave, LetsTheGameDecideBetweenTheCopies)
{
    std::function<void()> answerAgain;
    Store::ResolveConflict = [&answerAgain](const NativeData& cloud, const NativeData& device,
                                            const auto& done) {
        NativeData both = cloud;
        both.Set("coins", cloud.At("coins").Int() + device.At("coins").Int());
        done(both);
        // Keeps the callback beyond its first use, so that the test can answer a second time after
        // the coins have changed to 60.
        answerAgain = [done, both] { done(both); };
    };
    sdk.Preferences().SetText("cloudsave", R"({"coins": 7})");
    SaveElsewhere(R"({"coins": 50})");
    SignIn();
    EXPECT_EQ(Store::GetInt("coins"), 57);
    EXPECT_EQ(InCloud().At("coins").Int(), 57);

    Store::SetInt("coins", 60);
    answerAgain();
    EXPECT_EQ(Store::GetInt("coins"), 60) << "a second answer undoes nothing";
}

TEST_F(CloudSave, KeepsWhatIsSetWhileThePlayerDecides)
{
    std::function<void()> choose;
    Store::ResolveConflict = [&choose](const NativeData& cloud, const NativeData&,
                                       const auto& done) {
        choose = [done, cloud] { done(cloud); };
    };
    // Set before the sign-in, this belongs to the device's copy that the choice is about, so
    // choosing the cloud gives it up.
    Store::SetInt("hint", 3);
    SaveElsewhere(R"({"music": 1, "hint": 0})");
    SignIn();
    // Set while the choice is open, this is newer than both copies and must be laid over the
    // chosen one.
    Store::SetInt("music", 0);
    choose();
    sdk.test.Step(10);
    EXPECT_EQ(InCloud().At("music").Int(), 0);
    EXPECT_EQ(InCloud().At("hint").Int(), 0) << "that was decided";
}
