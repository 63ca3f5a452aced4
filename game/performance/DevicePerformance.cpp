/*
 * Keeps the device's performance class and the remote settings for single functionalities, and
 * answers questions about them. InitPerformance reads the remote texts, settles the class and
 * raises PerformanceInitialized; from then on changes go through SetPerformanceClass, which raises
 * PerformanceClassChanged. The settings are stored by functionality, and the questions combine
 * them with the current class or the device's name. That name is also the key to the remote class,
 * so the device has to be identified before InitPerformance.
 */
#include "game/performance/DevicePerformance.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Type.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/performance/AndroidQualityChangeManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/ui/placement/BoundsObject.h"

#include <algorithm>

namespace Performance
{

DevicePerformance& DevicePerformance::Instance()
{
    return engine::OnePerWorld([] { return new DevicePerformance; });
}

void DevicePerformance::InitPerformance()
{
    ReadRemoteSettings();
    // Assigned directly, so PerformanceClassChanged isn't raised for the first class. Class and
    // flag are both in place before the event, since its listeners read them.
    performanceClass = namedClass.value_or(DevicePerformanceClass::Fast);
    isInitialized = true;
    PerformanceInitialized();
}

void DevicePerformance::UpdateParameters()
{
    // Taken before ReadRemoteSettings overwrites it. Only a difference counts: if the texts said
    // Slow before and still do, a class set in the meantime stays.
    const std::optional<DevicePerformanceClass> before = namedClass;
    ReadRemoteSettings();
    const bool isChosen = // by a measurement or by the player
        AndroidQualityChangeManager::Instance().GetFirstRunState() == FirstRunState::FirstRunDone;
    if (namedClass && namedClass != before && !isChosen && PluginManager::IsFirstSession())
    {
        SetPerformanceClass(*namedClass);
    }
}

void DevicePerformance::ReadRemoteSettings()
{
    const auto classes = PerformanceClassConfig::ParseFromString(
        PluginManagerUtil::GetRemoteParameter(RemoteParamName::PERFORMANCE_CLASS_REDEFINE));
    // A text that can't be parsed leaves no named class at all, unlike the settings below, which
    // keep their earlier value.
    namedClass = classes ? classes->ClassOf(GetCurrentStringIdentifier()) : std::nullopt;
    // The name of each enumeration value is also the name of its remote parameter, so renaming a
    // value changes which parameter is read.
    for (const engine::EnumerationValue& entry : engine::TypeOf<PerformanceFunctionality>().values)
    {
        const auto functionality = static_cast<PerformanceFunctionality>(entry.number);
        auto settings = DisabledFunctionalityParams::ParseFromString(
            PluginManagerUtil::GetRemoteParameter(entry.name));
        if (settings) // what was there before outlives an empty or damaged text
        {
            // Set from the enumeration, because ClassSlowerEqual disregards settings whose type is
            // NONE.
            settings->functionalityType = functionality;
            remotePerformanceSettings[functionality] = std::move(*settings);
        }
    }
}

void DevicePerformance::SetPerformanceClass(DevicePerformanceClass newClass)
{
    // Setting the same class again is silent, which spares the listeners needless work.
    if (performanceClass != newClass)
    {
        performanceClass = newClass;
        engine::LogWarning("-----> Device Performace changed to: " + engine::NameOf(newClass));
        PerformanceClassChanged();
    }
}

// --- Questions

bool DevicePerformance::ClassSlowerEqual(const DisabledFunctionalityParams* functionality,
                                         DevicePerformanceClass other) const
{
    // Settings that are null or of type NONE have no say, and the caller's class is used.
    // Otherwise the caller's class is merely the default: if it asks with Slow and the settings
    // begin with Fast, the device is compared with Fast.
    const bool isAboutSomething = functionality != nullptr && functionality->functionalityType !=
                                                                  PerformanceFunctionality::NONE;
    return ClassSlowerEqual(isAboutSomething ? GetDefaultFunctionalityClass(functionality, other)
                                             : other);
}

bool DevicePerformance::ClassSlowerEqual(PerformanceFunctionality functionality,
                                         DevicePerformanceClass other) const
{
    return ClassSlowerEqual(GetRemoteSettings(functionality), other);
}

DisabledFunctionalityParams* DevicePerformance::GetRemoteSettings(
    PerformanceFunctionality functionality)
{
    const auto found = remotePerformanceSettings.find(functionality);
    return found != remotePerformanceSettings.end() ? &found->second : nullptr;
}

const DisabledFunctionalityParams* DevicePerformance::GetRemoteSettings(
    PerformanceFunctionality functionality) const
{
    const auto found = remotePerformanceSettings.find(functionality);
    return found != remotePerformanceSettings.end() ? &found->second : nullptr;
}

DevicePerformanceClass DevicePerformance::GetDefaultFunctionalityClass(
    const DisabledFunctionalityParams* functionality, DevicePerformanceClass defaultClass) const
{
    // Settings that define no classes differ from settings that define an empty list: the first
    // leave the caller's default, the second give None.
    if (functionality == nullptr || !functionality->ClassDefined())
    {
        return defaultClass;
    }
    return functionality->classParams.empty() ? DevicePerformanceClass::None
                                              : functionality->classParams.front().performanceClass;
}

// Sorts from slow to fast and takes the first entry not below the device's class. With entries for
// Slow and Fast, a Slow device gets the first and a Fast one the second; with Slow alone, a Fast
// device gets null. Among entries of the same class the stable sort lets the earlier one win. The
// result points into settings.classParams, so it must not be kept beyond a change to that list,
// such as the next successful read of the remote text.
const DisabledClassParam* DevicePerformance::GetValueForCurrentClass(
    DisabledFunctionalityParams& settings) const
{
    std::ranges::stable_sort(settings.classParams, {}, &DisabledClassParam::performanceClass);
    const auto found = std::ranges::find_if(settings.classParams, [this](const auto& entry) {
        return entry.performanceClass >= performanceClass;
    });
    return found != settings.classParams.end() ? &*found : nullptr;
}

const DisabledClassParam* DevicePerformance::GetValueForCurrentClass(
    PerformanceFunctionality functionality)
{
    DisabledFunctionalityParams* const settings = GetRemoteSettings(functionality);
    return settings != nullptr ? GetValueForCurrentClass(*settings) : nullptr;
}

bool DevicePerformance::ContainsCurrentDevice(
    const DisabledFunctionalityParams* functionality) const
{
    return functionality != nullptr && functionality->GetParamsForCurrentDevice() != nullptr;
}

bool DevicePerformance::IsFunctionalityDisabledOnDevice(
    PerformanceFunctionality functionality) const
{
    return ContainsCurrentDevice(GetRemoteSettings(functionality));
}

// The type is set through here so that the layout flag in BoundsObject stays in step with it, and
// is cleared again for other models.
void DevicePerformance::SetDeviceType(iOSDeviceType type)
{
    deviceType = type;
    BoundsObject::isOnIPhoneX = type == iOSDeviceType::iPhoneX;
}

std::string DevicePerformance::GetCurrentStringIdentifier() const
{
    // A known model goes by its enumeration name, whatever DeviceIndentifier holds; that text
    // counts only while the type is Undefined.
    return deviceType != iOSDeviceType::Undefined ? engine::NameOf(deviceType) : DeviceIndentifier;
}

} // namespace Performance
