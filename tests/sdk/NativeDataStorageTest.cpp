/*
 * Checks what NativeDataStorage keeps for the game: values are set by key, read back in various
 * types and written by Synchronize as one JSON text to the preference "cloudsave". Whether it
 * serves anything depends on the sign-in, which GPGS_ENABLED or LoginInGCFailEvent settles as
 * offline here. Other tests turn to the reading of that text, to damaged copies and to the bytes
 * of saved games.
 */
#include "sdk/config/storage/NativeDataStorage.h"

#include "engine/core/Log.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"
#include "sdk/config/storage/SomeUtils.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

TEST(NativeDataStorage, ServesFromTheDeviceWhileThePlayerIsSignedOut)
{
    SdkWorld sdk;
    // Both preferences are set before the storage is first used, so that it finds them when it
    // starts.
    sdk.Preferences().SetInt("GPGS_ENABLED", 0);
    sdk.Preferences().SetText("cloudsave", R"({"coins": 7, "lastSave": 5000000000})");

    EXPECT_EQ(NativeDataStorage::TypeOfUser(), NativeDataStorage::UserType::New);
    EXPECT_EQ(NativeDataStorage::GetInt("coins", 1), 7);
    EXPECT_EQ(NativeDataStorage::State(), NativeDataStorage::SystemState::OfflineMode);

    NativeDataStorage::SetInt("level", 5);
    NativeDataStorage::SetFloat("volume", 0.1f);
    NativeDataStorage::SetFloat("fine", 0.123456789f);
    EXPECT_EQ(NativeDataStorage::GetFloat("fine"), 0.123456789f);
    NativeDataStorage::RemoveKey("fine");
    EXPECT_EQ(NativeDataStorage::GetString("level"), "5");
    EXPECT_EQ(NativeDataStorage::GetFloat("level"), 5.0f);
    EXPECT_EQ(NativeDataStorage::GetFloat("volume"), 0.1f);
    NativeDataStorage::SetString("name", "Ann");
    // Numbers convert between the types, but a text that is no number throws and doesn't fall back
    // to a default.
    EXPECT_THROW(NativeDataStorage::GetInt("name"), std::invalid_argument);

    NativeDataStorage::RemoveKey("coins");
    NativeDataStorage::Synchronize();
    // The removed keys are gone and the others keep the order in which they came. lastSave is too
    // large for 32 bits and has to survive unchanged, and 0.1f is written in its short form.
    EXPECT_EQ(sdk.Preferences().GetText("cloudsave"),
              R"({"lastSave":5000000000,"level":5,"lastTimeTick":5000000000,)"
              R"("volume":0.1,"name":"Ann"})");
}

TEST(NativeDataStorage, StoresAllElseBesideANumberThatIsNone)
{
    SdkWorld sdk;
    sdk.Preferences().SetInt("GPGS_ENABLED", 0);
    NativeDataStorage::SetInt("level", 5);
    // JSON has no notation for infinity. The value stays readable in memory and must not spoil the
    // text that also holds the level.
    NativeDataStorage::SetFloat("damage", std::numeric_limits<float>::infinity());
    NativeDataStorage::Synchronize();
    EXPECT_TRUE(std::isinf(NativeDataStorage::GetFloat("damage")));
    EXPECT_EQ(AndroidNativeDataStorageData::Read(sdk.Preferences().GetText("cloudsave"))
                  .At("level")
                  .Int(),
              5);
}

TEST(NativeDataStorage, ServesNothingBeforeTheSignInIsSettled)
{
    SdkWorld sdk;
    // Lost, since the sign-in is still open: the next line gets its default of 7. After the failed
    // sign-in the same call has to be made again.
    NativeDataStorage::SetInt("level", 1);
    EXPECT_EQ(NativeDataStorage::GetInt("level", 7), 7);

    PluginManager::LoginInGCFailEvent();
    EXPECT_EQ(NativeDataStorage::State(), NativeDataStorage::SystemState::OfflineMode);
    NativeDataStorage::SetInt("level", 1);
    EXPECT_EQ(NativeDataStorage::GetInt("level", 7), 1);
}

TEST(NativeDataStorage, TellsADamagedCopyFromOneWithoutEntries)
{
    // Valid JSON without entries by key gives an empty result, while a missing brace throws, so a
    // caller can tell the two apart.
    EXPECT_TRUE(AndroidNativeDataStorageData::Read("[1, 2]").IsEmpty());
    EXPECT_THROW(AndroidNativeDataStorageData::Read(R"({"a": 1)"), engine::JsonError);
}

TEST(NativeDataStorage, KeepsADamagedCopyForWhoeverCanMendIt)
{
    SdkWorld sdk;
    const engine::LogCapture log;
    const std::string damaged = R"({"coins": 7)";
    sdk.Preferences().SetText("cloudsave", damaged);
    // Synchronizing before and after the sign-in fails must leave the damaged text as it is, with
    // a single error in the log.
    NativeDataStorage::Synchronize();
    PluginManager::LoginInGCFailEvent();
    EXPECT_EQ(sdk.Preferences().GetText("cloudsave"), damaged);
    EXPECT_EQ(log.Texts(engine::LogKind::Error).size(), 1u);

    NativeDataStorage::SetInt("level", 5);
    NativeDataStorage::Synchronize();
    // Only once there is something new to save does the damaged text give way, and it is moved to
    // a key of its own.
    EXPECT_EQ(sdk.Preferences().GetText("cloudsave_damaged"), damaged);
    EXPECT_NE(sdk.Preferences().GetText("cloudsave"), damaged);
}

TEST(NativeDataStorage, SavedGamesHoldUtf16)
{
    // Two bytes for each unit, the lower one first and no mark in front: the euro sign, U+20AC,
    // becomes AC 20.
    EXPECT_EQ(SomeUtils::GetBytes("a€"), (engine::Bytes{0x61, 0x00, 0xAC, 0x20}));
    // The emoji lies beyond 16 bits and takes a pair of units, so the text needs eight bytes.
    EXPECT_EQ(SomeUtils::GetString(SomeUtils::GetBytes("a€😀")), "a€😀");
    // One byte is half a unit.
    EXPECT_THROW(SomeUtils::GetString(engine::Bytes{1}), std::invalid_argument);
}
