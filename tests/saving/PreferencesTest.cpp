/*
 * Moves a NativeDataStorage through its states by hand and checks which store the agent then reads
 * and writes. While the state is Ready, reads ask that storage first and fall back to the device's
 * store; once it is Unavailable the device's store answers, which works because writes made while
 * Ready reach both. A second test opens a real preference file to see that a change arrives on
 * disk.
 */
#include "engine/core/TypeBuilder.h"
#include "engine/files/PreferenceStore.h"
#include "game/saving/RemotePrefsAgent.h"
#include "sdk/config/storage/NativeDataStorage.h"
#include "tests/support/LocalParameters.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using SystemState = NativeDataStorage::SystemState;

namespace
{

// Starts at -1 so that a handler that did not run can be told from one that saw false (0).
int storeSeenWhileLoading = -1;

void LookWhileLoading()
{
    storeSeenWhileLoading = RemotePrefsAgent::IsRemotePrefsAvailable();
}

} // namespace

TEST(RemotePrefsAgent, AsksTheTravellingStoreFirstWhileItIsReady)
{
    const TestWorld test;
    ProvideLocalParameters();
    engine::PreferenceStore& local = *test.world.Outside().preferences;
    RemotePrefsAgent::RemotePrefsLoadedHandler.Add(&LookWhileLoading);

    RemotePrefsAgent::SetInt("before", 1);
    RemotePrefsAgent::SetString("both", "device");
    NativeDataStorage::SetState(SystemState::Ready);
    EXPECT_EQ(storeSeenWhileLoading, 0) << "while the handlers run the device's store still serves";
    EXPECT_TRUE(RemotePrefsAgent::IsRemotePrefsAvailable());

    NativeDataStorage::SetString("both", "of another device");
    // The device already holds the same text, so this fails if a write is skipped because the
    // device's value does not change.
    RemotePrefsAgent::SetString("both", "device");
    EXPECT_EQ(RemotePrefsAgent::GetString("both"), "device") << "also what was chosen before";

    RemotePrefsAgent::SetString("both", "cloud");
    RemotePrefsAgent::SetFloat("after", 0.5f);
    EXPECT_EQ(RemotePrefsAgent::GetInt("before"), 1) << "what the cloud lacks the device answers";
    EXPECT_EQ(RemotePrefsAgent::GetString("both"), "cloud");
    EXPECT_EQ(RemotePrefsAgent::GetInt("both", 7), 7) << "a text is no number";
    EXPECT_EQ(RemotePrefsAgent::GetInt("missing", 5), 5);

    NativeDataStorage::SetState(SystemState::Unavailable);
    EXPECT_EQ(RemotePrefsAgent::GetString("both"), "cloud") << "the device has kept it too";
    EXPECT_EQ(RemotePrefsAgent::GetFloat("after"), 0.5f);

    NativeDataStorage::SetState(SystemState::Ready);
    RemotePrefsAgent::DeleteAll();
    EXPECT_EQ(RemotePrefsAgent::GetString("both"), "");
    EXPECT_FALSE(local.Has("before"));

    NativeDataStorage::SetState(SystemState::OfflineMode);
    RemotePrefsAgent::SetInt("offline", 1);
    // Deleting must also empty the copy that Synchronize keeps under "cloudsave" in the device's
    // store.
    RemotePrefsAgent::DeleteAll();
    NativeDataStorage::Synchronize();
    EXPECT_EQ(local.GetText("cloudsave"), "{}") << "or the next start would bring it back";
}

TEST(RemotePrefsAgent, StoresWhatThePlayerChangesAtOnce)
{
    const TemporaryFolder device;
    const std::string file = device / "preferences.json";
    const TestWorld test({.preferences = std::make_shared<engine::PreferenceFile>(file)});
    RemotePrefsAgent::SetFloat("Sound", 0.5f);
    RemotePrefsAgent::WaitUntilStored();
    // A second PreferenceFile on the same path reads what was stored, not the first one's memory.
    EXPECT_EQ(engine::PreferenceFile(file).GetFloat("Sound"), 0.5f);
}
