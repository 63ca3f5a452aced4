/*
 * Checks what the SDK derives from the phone it runs on: fitness, density, font size, vibration,
 * identifiers and stored dates. Tests set the scripted phone, screen or Java classes first and
 * then call the SDK's static helpers. The dates go through the preferences of an SdkWorld.
 */
#include "engine/core/Device.h"

#include "device/Java.h"
#include "device/Phone.h"
#include "engine/render/Screen.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

TEST(Device, IsGoodWithEnoughOfEverything)
{
    // The first row sits exactly on the three limits and passes. The others have plenty of two
    // things and too little of the third: 3 cores, 1499 of memory, 199 of graphics memory.
    const struct
    {
        int cores;
        int memory;
        int graphicsMemory;
        bool isGood;
    } cases[] = {
        {4, 1500, 200, true}, {3, 8000, 900, false}, {8, 1499, 900, false}, {8, 8000, 199, false}};
    for (const auto& [cores, memory, graphicsMemory, isGood] : cases)
    {
        DeviceInfoData data;
        data.ProcessorCores = cores;
        data.SystemMemorySize = memory;
        data.GraphicsMemorySize = graphicsMemory;
        EXPECT_EQ(data.Weakness().empty(), isGood);
    }
}

TEST(Device, DotsPerInchFallBackToTheScreensOwn)
{
    engine::Screen::SetDpi(420);
    device::JavaClass("android.util.DisplayMetrics")
        .Answer("xdpi", [](const device::JavaCall&) { return 0.0f; })
        .Answer("ydpi", [](const device::JavaCall&) { return 400.0f; });
    // The zero for xdpi is replaced by the screen's 420, and the mean with ydpi is (420 + 400) / 2
    // = 410.
    EXPECT_EQ(DeviceInfoData::GetDPI(), 410);
    EXPECT_EQ(DeviceInfoData::ShortenDeviceOS("Android OS 10 / API-29 (QKQ1)"), "AndroidOS10");
}

TEST(Device, LettersOfTheSdksScreensGrowWithTheScreen)
{
    const struct
    {
        int width;
        int height;
        // The sizes follow the longer side, whichever way the phone is held: 1400 / 70 = 20, and
        // 1920 / 70 = 27.4 gives 27.
        int size;
    } cases[] = {{769, 400, 11}, {770, 400, 11}, {1400, 700, 20}, {1080, 1920, 27}};
    for (const auto& [width, height, size] : cases)
    {
        engine::Screen::SetResolution(width, height, false);
        EXPECT_EQ(DeviceInfo::GetFontSizeForGUI(), size);
    }
}

TEST(Device, VibratesAsItsSystemCan)
{
    std::vector<engine::Value> shakes;
    device::JavaClass("android.os.Vibrator").Answer("vibrate", [&](const device::JavaCall& call) {
        shakes.push_back(call.arguments.at(0));
        return engine::Value();
    });
    // Below level 26 the vibrator takes a plain duration, here 100; from 26 on it is handed a Java
    // object instead.
    device::Phone::Current().apiLevel = 25;
    PluginManager::Vibrate(VibrationLevel::Highest);
    device::Phone::Current().apiLevel = 26;
    PluginManager::Vibrate(VibrationLevel::Lowest);
    PluginManager::DisableOnDemandVibration();
    PluginManager::Vibrate(VibrationLevel::Low);

    // Two, not three: the call after DisableOnDemandVibration must not reach the vibrator. An
    // assertion, because the indexes below rely on it.
    ASSERT_EQ(shakes.size(), 2u);
    EXPECT_EQ(shakes[0].Or(std::int64_t(0)), 100);
    EXPECT_NE(shakes[1].Object<device::JavaObject>(), nullptr);
}

TEST(Device, ThePlayersIdentifierStaysTheSameForTheRun)
{
    engine::Application::Current().identifier = "com.example.game";
    device::Phone::Current().advertisingId = "A";
    const std::string first = PMNativeUtils::GetZentiqId();
    device::Phone::Current().advertisingId = "B";
    EXPECT_EQ(PMNativeUtils::GetAdvertisingId(), "B");
    // Still the value from the time of \"A\", although the advertising identifier itself is read
    // afresh.
    EXPECT_EQ(PMNativeUtils::GetZentiqId(), first);
    EXPECT_EQ(first.size(), 32u);
}

TEST(Device, DatesInPreferencesKeepTheirSeconds)
{
    SdkWorld sdk;
    const engine::DateTime date = engine::DateTime::Of(2021, 3, 7, 9, 5, 1);
    PMUtils::PlayerPrefsSetDate("date", date);
    EXPECT_EQ(sdk.Preferences().GetText("date"), "03/07/2021 09:05:01");
    EXPECT_EQ(PMUtils::PlayerPrefsGetDate("date", {}), date);
    // A key that was never stored gives back the caller's default.
    EXPECT_EQ(PMUtils::PlayerPrefsGetDate("none", date), date);
}
