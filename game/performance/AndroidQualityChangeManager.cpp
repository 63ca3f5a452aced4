/*
 * Settles the performance class for this run and keeps it in the preferences. Init waits for two
 * parts, the device's performance and the plugin manager; each sets its flag and calls
 * PartInitialized, which goes on once both flags are set, whichever came first. It then hands the
 * stored class to DevicePerformance, and from there on a change of class is written back. The
 * state of the first run and of the quality button goes through the same preferences.
 */
#include "game/performance/AndroidQualityChangeManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/scene/Preferences.h"
#include "game/online/PluginManagerUtil.h"
#include "game/performance/DevicePerformance.h"
#include "sdk/core/PluginManager.h"

using Performance::DevicePerformance;

namespace
{

constexpr const char* firstRunFPSCheck = "FirstRunFPSCheck";
constexpr const char* lowQualityButtonState = "LowQualityButtonState";
constexpr const char* qualitySelected = "QualitySelected";

// Flushes after each value, so that a choice does not wait in memory for a later save.
void Store(const char* key, int value)
{
    engine::Preferences().SetInt(key, value);
    engine::Preferences().Flush();
}

/// Takes over a parameter of the publisher. One that is no number is 0: nothing is judged by it.
template <class Number, class Parse>
void ReadParameter(const char* name, Number& value, Parse parse)
{
    const std::string text = PluginManagerUtil::GetRemoteParameter(name);
    // Without a text the value keeps what it had: minFPSToChangeQuality stays at 25, whereas a
    // text such as "abc" would make it 0.
    if (text.empty())
    {
        return;
    }
    const std::optional<Number> number = parse(text);
    if (!number)
    {
        engine::LogWarning(engine::Format("{0} is no number: \"{1}\"", name, text));
    }
    value = number.value_or(Number());
}

void ReadParameter(const char* name, float& value)
{
    ReadParameter(name, value, [](const std::string& text) { return engine::ParseFloat(text); });
}

void ReadParameter(const char* name, int& value)
{
    ReadParameter(name, value, [](const std::string& text) { return engine::ParseInt(text); });
}

} // namespace

AndroidQualityChangeManager& AndroidQualityChangeManager::Instance()
{
    return engine::OnePerWorld([] { return new AndroidQualityChangeManager; });
}

// --- Becoming ready

void AndroidQualityChangeManager::Init()
{
    using Self = AndroidQualityChangeManager;
    isInitialized = false;
    doFPSMesurement = false;
    // Back to the defaults, because ReadParameter leaves a number alone when the publisher sends
    // none, and one from an earlier start would otherwise remain.
    thresholds = {};

    // The services may start more than once in a run, and the class begins anew each time.
    DevicePerformance& performance = DevicePerformance::Instance();
    // Removing before adding keeps one subscription however often Init runs.
    performance.PerformanceInitialized.Remove(this, &Self::DevicePerformanceInitialized);
    performance.PerformanceInitialized.Add(this, &Self::DevicePerformanceInitialized);
    // The event may have been raised before this subscription, so the handler is then called
    // directly.
    if (performance.IsInitialized())
    {
        DevicePerformanceInitialized();
    }
    if (PluginManager::IsPluginManagerReady())
    {
        UpdateParameters();
    }
    else
    {
        PluginManager::PluginManagerIsReadyEvent.Add(this, &Self::UpdateParameters);
    }
}

void AndroidQualityChangeManager::DevicePerformanceInitialized()
{
    constexpr int none = static_cast<int>(DevicePerformanceClass::None);
    currentQuality =
        static_cast<DevicePerformanceClass>(engine::Preferences().GetInt(qualitySelected, none));
    // The comparison relies on the order of the enum. A stored number outside Slow to Fast, which
    // includes the default None, gives way to the class DevicePerformance has now, and that is
    // stored at once.
    if (currentQuality < DevicePerformanceClass::Slow ||
        currentQuality > DevicePerformanceClass::Fast)
    {
        currentQuality = DevicePerformance::Instance().PerformanceClass();
        Store(qualitySelected, static_cast<int>(currentQuality));
    }
    initializationDevicePerformance = true;
    PartInitialized();
}

void AndroidQualityChangeManager::UpdateParameters()
{
    // Unsubscribes first, so that the event leads here once for each wait that Init begins.
    PluginManager::PluginManagerIsReadyEvent.Remove(this,
                                                    &AndroidQualityChangeManager::UpdateParameters);
    ReadParameter("MIN_FPS_TO_CHANGE_QUALITY", thresholds.minFPSToChangeQuality);
    ReadParameter("MIN_FPS_TO_MEDIUM_QUALITY", thresholds.minFPSToMediumQuality);
    ReadParameter("RAM_MEMORY_TO_SLOW_PERFORMANCE", thresholds.RAM_MemoryToSlowPerformance);
    ReadParameter("RAM_MEMORY_TO_MEDIUM_PERFORMANCE", thresholds.RAM_MemoryToMediumPerformance);
    forceFPSMeasure = PluginManagerUtil::GetRemoteParamBool("FORCE_FPS_MEASURE", false);
    initializationPluginManager = true;
    PartInitialized();
}

void AndroidQualityChangeManager::PartInitialized()
{
    // currentQuality has to be set before its flag is, since the second part to arrive passes it
    // on from here.
    if (!initializationDevicePerformance || !initializationPluginManager)
    {
        return;
    }
    DevicePerformance& performance = DevicePerformance::Instance();
    // On the first pass the handler below is not yet subscribed, so this call does not come back
    // through it.
    performance.SetPerformanceClass(currentQuality);
    // The exchange yields the old value, so listeners are told once after each Init. A later
    // UpdateParameters sets the class again but raises nothing.
    if (!std::exchange(isInitialized, true))
    {
        using Self = AndroidQualityChangeManager;
        performance.PerformanceClassChanged.Remove(this, &Self::PerformanceClassChangedHandler);
        performance.PerformanceClassChanged.Add(this, &Self::PerformanceClassChangedHandler);
        IsInitializedEvent();
    }
}

void AndroidQualityChangeManager::PerformanceClassChangedHandler()
{
    currentQuality = DevicePerformance::Instance().PerformanceClass();
    Store(qualitySelected, static_cast<int>(currentQuality));
}

// --- What is stored

bool AndroidQualityChangeManager::RunFPSMesurement() const
{
    // One reason is enough: the switch in this object, the publisher's demand, or a first run that
    // is still due.
    return doFPSMesurement || forceFPSMeasure || GetFirstRunState() == FirstRunState::FirstRun;
}

FirstRunState AndroidQualityChangeManager::GetFirstRunState() const
{
    return static_cast<FirstRunState>(engine::Preferences().GetInt(firstRunFPSCheck));
}

void AndroidQualityChangeManager::ChangeFirstRunState(FirstRunState state)
{
    Store(firstRunFPSCheck, static_cast<int>(state));
}

ButtonQualityState AndroidQualityChangeManager::GetLowQualityButtonState() const
{
    // The default is -1, so a button nobody has touched is not mistaken for lowQuality, which is
    // 0.
    return static_cast<ButtonQualityState>(engine::Preferences().GetInt(
        lowQualityButtonState, static_cast<int>(ButtonQualityState::notSet)));
}

void AndroidQualityChangeManager::ChangeLowQualityButtonState(ButtonQualityState state)
{
    Store(lowQualityButtonState, static_cast<int>(state));
}
