#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/performance/DevicePerformanceClass.h"

#include <cstdint>
#include <string>

/// How far the test of the device has come, as it is stored.
enum class FirstRunState : std::int32_t
{
    FirstRun = 0,          ///< a measurement is due
    FirstRunNotInGame = 1, ///< one was begun and has not ended
    FirstRunDone = 2
};

enum class ButtonQualityState : std::int32_t
{
    notSet = -1,
    lowQuality = 0,
    hiQuality = 1
};

/// Keeps the device's class from one start to the next, and says what the test of the device
/// demands. It is ready as soon as the class has its first value and the SDK its parameters.
class AndroidQualityChangeManager final : public engine::Referable
{
public:
    using DevicePerformanceClass = Performance::DevicePerformanceClass;

    static AndroidQualityChangeManager& Instance();

    void Init();
    bool IsInitialized() const { return isInitialized; }
    engine::Event<> IsInitializedEvent;

    /// Takes over what the publisher says.
    void UpdateParameters();

    /// Whether the frame rate is to be measured in this run.
    bool RunFPSMesurement() const;

    FirstRunState GetFirstRunState() const;
    void ChangeFirstRunState(FirstRunState state);
    ButtonQualityState GetLowQualityButtonState() const;
    void ChangeLowQualityButtonState(ButtonQualityState state);

    /// What the device must reach. The publisher can change all but the menu's numbers.
    struct Thresholds
    {
        float minFPSToChangeQuality = 25; ///< in a level, frames per second; below: slow
        float minFPSToMediumQuality = 45; ///< below: medium
        float minFPSInMenuToSlowQuality = 30;
        float minFPSInMenuToMediumQuality = 45;
        int RAM_MemoryToSlowPerformance = 1400; ///< MB; up to here: slow
        int RAM_MemoryToMediumPerformance = 2200;
    };
    Thresholds thresholds;

    DevicePerformanceClass slowQualityName = DevicePerformanceClass::Slow;
    DevicePerformanceClass mediumQualityName = DevicePerformanceClass::Medium_Fast;

    /// Slower devices are not judged in a level.
    DevicePerformanceClass maxPerformanceLevel = DevicePerformanceClass::Slow;
    bool doFPSMesurement = false; ///< measures in every run

private:
    void DevicePerformanceInitialized();
    void PartInitialized();
    void PerformanceClassChangedHandler();

    bool isInitialized = false;
    bool initializationDevicePerformance = false;
    bool initializationPluginManager = false;
    bool forceFPSMeasure = false;
    DevicePerformanceClass currentQuality = DevicePerformanceClass::None; ///< as it is stored
};
