/*
 * Feeds the publisher's texts to their parsers, then checks how DevicePerformance and the traffic
 * pool answer with them. Read turns a parsed result back into one line, so that a table of cases
 * can be compared as strings. The later tests share the DevicePerformance singleton; where the
 * publisher's parameters matter, the SdkWorld that holds them is built before InitPerformance is
 * called.
 */
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "game/performance/DevicePerformance.h"
#include "game/traffic/lanegraph/TrafficPool.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using namespace Performance;

namespace
{

std::string ToText(const std::string& name, const Parameters& parameters)
{
    std::string text = name;
    for (const auto& [key, value] : parameters)
    {
        text += "@" + key + ":" + value;
    }
    return text + ";";
}

/// What was understood, written as one text.
std::string Read(const std::string& text)
{
    const auto params = DisabledFunctionalityParams::ParseFromString(text);
    if (!params)
    {
        return "nothing";
    }
    // Classes stand before the bar and devices after it, so that an empty half still shows:
    // "devices=CLEAR" gives "|clear ".
    std::string result = params->clearClassSettings ? "clear " : "";
    for (const DisabledClassParam& entry : params->classParams)
    {
        result += ToText(engine::NameOf(entry.performanceClass), entry.parameters);
    }
    result += params->clearDeviceSettings ? "|clear " : "|";
    for (const DisabledDeviceParam& entry : params->deviceParams)
    {
        result += ToText(entry.deviceIdentifier, entry.parameters);
    }
    return result;
}

} // namespace

TEST(RemotePerformanceText, IsUnderstoodAsFarAsItIsSound)
{
    // Blanks around names are dropped, and of two sections of one kind the later names replace the
    // earlier, while a "clear" is remembered beside them. Damaged parts are left out one by one:
    // of "Slow@a:b:c@quality;slow;@" just Slow remains, as neither parameter is one key with one
    // value. The comma in "iPhone10,3" belongs to the name.
    const std::vector<std::array<std::string, 2>> cases = {
        {"classes=Medium@distance:300;Fast@distance:600",
         "Medium@distance:300;Fast@distance:600;|"},
        {"devices = iPhone4 ;\n iPad2 @ quality : Low", "|iPhone4;iPad2@quality:Low;"},
        {"devices=CLEAR", "|clear "},
        {"classes=Medium|classes=clear", "clear Medium;|"},
        {"classes=Medium|classes=Fast", "Fast;|"},
        {"classes==Slow", "Slow;|"},
        {"devices=iPhone10,3@quality:Low;iPhone99", "|iPhone10,3@quality:Low;"},
        {"classes=Slow@a:b:c@quality;slow;@", "Slow;|"},
    };
    for (const auto& [text, understood] : cases)
    {
        EXPECT_EQ(Read(text), understood) << text;
    }
    // Here nothing usable remains, so the whole text is refused. "classes=slow" fails for that
    // reason, although a misspelt class beside a good one is merely skipped.
    for (const char* damaged : {"Classes=Slow", "classes=slow", "classes=Slow=Fast", "rubbish"})
    {
        // A new capture for each text, so that the one warning belongs to this text alone.
        const engine::LogCapture log;
        EXPECT_EQ(Read(damaged), "nothing");
        EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u) << damaged;
    }
    EXPECT_EQ(Read(""), "nothing");
}

TEST(RemotePerformanceText, PutsModelsIntoClasses)
{
    // iPod4 is listed twice and the later class counts. Fast without models and the unknown x do
    // not spoil the rest.
    const auto classes =
        PerformanceClassConfig::ParseFromString("Slow=iPhone4;iPod4|Medium=iPad2;iPod4|Fast|x=y");
    ASSERT_TRUE(classes);
    EXPECT_EQ(classes->ClassOf("iPhone4"), DevicePerformanceClass::Slow);
    EXPECT_EQ(classes->ClassOf("iPod4"), DevicePerformanceClass::Medium);
    EXPECT_EQ(classes->ClassOf("iPad1"), std::nullopt);
    EXPECT_FALSE(PerformanceClassConfig::ParseFromString("Slow"));
}

TEST(DevicePerformance, AsksThePublisherBeforeTheScene)
{
    const SdkWorld sdk(
        Parameter("MIRRORS", "classes=clear") + Parameter("SKYBOX", "classes=Medium;Slow") +
        Parameter("VIDEO_ADS", "devices=Undefined") + Parameter("LIGHTING", "classes=dark"));
    DevicePerformance& device = DevicePerformance::Instance();
    EXPECT_TRUE(device.ClassSlowerEqual(DevicePerformanceClass::Slow)) << "until it is known";

    device.InitPerformance();
    EXPECT_FALSE(device.ClassSlowerEqual(DevicePerformanceClass::Medium_Fast));
    device.SetPerformanceClass(DevicePerformanceClass::Medium);

    using enum PerformanceFunctionality;
    // By class alone this would be true, as Medium is slower than Fast; the publisher's "clear"
    // overrules it.
    EXPECT_FALSE(device.ClassSlowerEqual(MIRRORS, DevicePerformanceClass::Fast));
    // The other way round: Medium is not as slow as Slow, but the publisher lists it for SKYBOX.
    EXPECT_TRUE(device.ClassSlowerEqual(SKYBOX, DevicePerformanceClass::Slow));
    EXPECT_TRUE(device.IsFunctionalityDisabledOnDevice(VIDEO_ADS));
    // "dark" is no class, so no settings are kept for LIGHTING.
    EXPECT_EQ(device.GetRemoteSettings(LIGHTING), nullptr);
}

TEST(DevicePerformance, TakesTheSlowestClassThatCoversIt)
{
    DevicePerformance& device = DevicePerformance::Instance();
    // The classes are out of order on purpose: the choice must not depend on their place in the
    // list. On Medium_Fast, Slow and Medium are too slow to cover it, which leaves Fast; on Medium
    // both Medium and Fast do, and the slower one is taken.
    auto settings = *DisabledFunctionalityParams::ParseFromString("classes=Fast;Slow;Medium");
    const auto classOn = [&](DevicePerformanceClass present) {
        device.SetPerformanceClass(present);
        const DisabledClassParam* const entry = device.GetValueForCurrentClass(settings);
        return entry != nullptr ? entry->performanceClass : DevicePerformanceClass::None;
    };
    EXPECT_EQ(classOn(DevicePerformanceClass::Medium_Fast), DevicePerformanceClass::Fast);
    EXPECT_EQ(classOn(DevicePerformanceClass::Medium), DevicePerformanceClass::Medium);
    EXPECT_EQ(classOn(DevicePerformanceClass::Slow), DevicePerformanceClass::Slow);
    settings = *DisabledFunctionalityParams::ParseFromString("classes=Medium;Slow");
    EXPECT_EQ(classOn(DevicePerformanceClass::Fast), DevicePerformanceClass::None);
}

TEST(TrafficPool, HasAsManyCarsAsThePublisherAllowsTheClass)
{
    using namespace VorurazIvoz::Traffic_v2::Pool;
    using VorurazIvoz::TrafficCommon::TrafficVehicleType;
    const std::vector<TrafficVehiclePoolData> cars = {
        {TrafficVehicleType::Car0, nullptr, 5, {{DevicePerformanceClass::Slow, 2}}},
        {TrafficVehicleType::Car3, nullptr, 6, {}},
    };
    const auto sizes = [&cars] {
        return std::vector{SizeOnThisDevice(cars[0], cars).value(),
                           SizeOnThisDevice(cars[1], cars).value()};
    };
    DevicePerformance& device = DevicePerformance::Instance();
    // No class has been set in this test, and the Slow entry applies: 2 of Car0. Car3 has no
    // entries and keeps its 6.
    EXPECT_EQ(sizes(), (std::vector{2, 6}));
    device.SetPerformanceClass(DevicePerformanceClass::Fast);
    EXPECT_FALSE(SizeOnThisDevice(cars[0], cars).has_value()) << "no class covers it";

    // Names are matched whatever their case, so car3 gets 1. "many" is no number, so Car0 falls
    // back to its full 5.
    const SdkWorld sdk(Parameter("TRAFFIC", "classes=Fast@car3:1@Car0:many"));
    device.InitPerformance();
    EXPECT_EQ(sizes(), (std::vector{5, 1}));
}
