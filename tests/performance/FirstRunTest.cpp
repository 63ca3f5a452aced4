/*
 * Checks how a device gets its performance class: from its memory at start, from the frame rate
 * measured in the menu, and from remote parameters. Phone prepares the device and the stored
 * first-run state, starts the services and waits for them; tests then feed frames of chosen length
 * and read the class and the stored preferences. The class and the first-run state live in shared
 * singletons and preferences, so the order of these steps matters.
 */
#include "engine/core/Device.h"
#include "engine/scene/Preferences.h"
#include "game/performance/AndroidQualityChangeManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/performance/FPSQualityChanger.h"
#include "game/scenes/VantorSceneManager.h"
#include "sdk/config/RemoteConfig.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using Performance::DevicePerformance;
using Performance::DevicePerformanceClass;

namespace
{

/// A phone with a memory of so many MB on which the game starts, maybe not for the first time.
class Phone : public SdkWorld
{
public:
    // Memory and stored state have to be set before InitPerformance, which chooses the class from
    // them. The changer is added and stepped once before the services start. The wait ends after
    // 500 frames at the latest, so services that never get ready cannot hang the test.
    explicit Phone(int memory = 8000, FirstRunState state = FirstRunState::FirstRun)
    {
        Device::Current().memorySize = memory;
        SdkWorld::Preferences().SetInt("FirstRunFPSCheck", static_cast<int>(state));
        changer = &test.Add<FPSQualityChanger>();
        test.Step();
        PluginManager::StartPluginManager();
        DevicePerformance::Instance().InitPerformance();
        for (int frame = 0; frame < 500 && !PluginManager::IsPluginManagerReady(); ++frame)
        {
            test.Step();
        }
    }

    DevicePerformanceClass Class() const
    {
        return DevicePerformance::Instance().PerformanceClass();
    }
    // Gives -1 for a key that was never stored, which differs from the stored values expected in
    // these tests.
    int Stored(const char* key) { return SdkWorld::Preferences().GetInt(key, -1); }

    Ref<FPSQualityChanger> changer;
};

} // namespace

TEST(FirstRun, LittleMemoryMakesADeviceSlow)
{
    // 1400 MB is the highest memory that still counts as slow; one more, as in the next test,
    // gives the medium class.
    Phone phone(1400);
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Slow);
    EXPECT_EQ(phone.Stored("QualitySelected"), 0);
    EXPECT_EQ(phone.Stored("FirstRunFPSCheck"), 0) << "nothing is left to measure";
}

TEST(FirstRun, SomeMoreMemoryMakesItMedium)
{
    Phone phone(1401);
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Medium_Fast);
    EXPECT_EQ(phone.Stored("FirstRunFPSCheck"), 1);
    // Destroying the changer imitates a game that ends before the measurement does. The step lets
    // the destruction take effect.
    Destroy(phone.changer->Object());
    phone.test.Step();
    EXPECT_EQ(phone.Stored("FirstRunFPSCheck"), 0) << "an unfinished measurement begins anew";
}

TEST(FirstRun, AMeasurementThatNeverEndedCountsAsSlow)
{
    // The stored state says that an earlier run began measuring and did not finish. Even 8000 MB
    // do not help then.
    Phone phone(8000, FirstRunState::FirstRunNotInGame);
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Slow);
    EXPECT_EQ(phone.Stored("FirstRunFPSCheck"), 2);
}

TEST(FirstRun, TheMenusFrameRateLowersTheClass)
{
    Phone phone;
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Fast);
    // The frames spent on starting the services must not count in the measurement.
    phone.changer->ResetCount();
    VantorSceneManager::LoadSceneFinished("menu");
    // Both measurements last five seconds: 200 frames at 40 a second lower the class by one step,
    // then 100 frames at 20 a second lower it to slow.
    phone.test.Step(200, 1.0 / 40);
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Medium_Fast);
    VantorSceneManager::LoadSceneFinished("menu");
    phone.test.Step(100, 1.0 / 20);
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Slow);
}

TEST(FirstRun, LoadingALevelIsNotMeasured)
{
    Phone phone;
    phone.changer->ResetCount();
    VantorSceneManager::LoadSceneFinished("menu");
    // 123 frames at 60 a second are just over two seconds, not yet enough to finish the
    // measurement.
    phone.test.Step(123, 1.0 / 60); // the menu's test has begun
    VantorSceneManager::LoadSceneStarted("game");
    // Three seconds at ten frames a second would lower the class if they were counted.
    phone.test.Step(30, 0.1);
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Fast);
    EXPECT_EQ(phone.Stored("FirstRunFPSCheck"), 1) << "it is still due";
}

TEST(AndroidQualityChangeManager, KeepsTheChoiceWhenTheServicesStartAgain)
{
    Phone phone(8000, FirstRunState::FirstRunDone);
    DevicePerformance& device = DevicePerformance::Instance();
    device.SetPerformanceClass(DevicePerformanceClass::Medium_Fast);
    EXPECT_EQ(phone.Stored("QualitySelected"), 3);
    // A second start must not choose again by the 8000 MB of memory, which would give the fast
    // class.
    device.InitPerformance();
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Medium_Fast);
}

TEST(DevicePerformance, TheLateWordOfThePublisherCountsUntilTheClassIsChosen)
{
    Phone phone;
    const auto publish = [](const std::string& classes) {
        TextDictionary change;
        change.Set("PERFORMANCE_CLASS_REDEFINE", classes);
        // The difference is merged into the configuration first; UpdateParameters then makes the
        // device class read it.
        RemoteConfig::Instance().UpdateConfigWithDiff(change);
        DevicePerformance::Instance().UpdateParameters();
    };
    // The entry names the class to use. It takes effect while the first-run state is open,
    // lowering the fast class that the memory gave.
    publish("Medium_Fast=Undefined");
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Medium_Fast);
    // From here on the choice is final, so the later entry for Slow leaves the class as it is.
    AndroidQualityChangeManager::Instance().ChangeFirstRunState(FirstRunState::FirstRunDone);
    publish("Slow=Undefined");
    EXPECT_EQ(phone.Class(), DevicePerformanceClass::Medium_Fast);
}
