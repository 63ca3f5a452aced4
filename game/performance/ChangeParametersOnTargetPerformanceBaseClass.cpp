/*
 * Looks up the parameters for one functionality and passes them to the derived class. OnCreate
 * subscribes to DevicePerformance, and both events lead to ChangeParameters, which rebuilds the
 * local table and then tries the device's entry before the class's. Derived classes must have set
 * their functionality by the time OnCreate runs here.
 */
#include "game/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

#include "engine/core/TypeBuilder.h"
#include "game/performance/DevicePerformance.h"

using Performance::DevicePerformance;
using Performance::DisabledFunctionalityParams;

void ChangeParametersOnTargetPerformanceBaseClass::Describe(
    engine::TypeBuilder<ChangeParametersOnTargetPerformanceBaseClass>& type)
{
    type.Field("functionality", &ChangeParametersOnTargetPerformanceBaseClass::functionality);
}

void ChangeParametersOnTargetPerformanceBaseClass::OnCreate()
{
    using Self = ChangeParametersOnTargetPerformanceBaseClass;
    DevicePerformance& performance = DevicePerformance::Instance();
    performance.PerformanceInitialized.Add(this, &Self::HandlePerformanceInitializedEvent);
    performance.PerformanceClassChanged.Add(this, &Self::HandlePerformanceClassChanged);
    if (performance.IsInitialized())
    {
        ChangeParameters(functionality);
    }
}

void ChangeParametersOnTargetPerformanceBaseClass::HandlePerformanceInitializedEvent()
{
    ChangeParameters(functionality);
}

void ChangeParametersOnTargetPerformanceBaseClass::HandlePerformanceClassChanged()
{
    ChangeParameters(functionality);
}

void ChangeParametersOnTargetPerformanceBaseClass::ChangeParameters(PerformanceFunctionality func)
{
    // Begins with an empty table, since this runs again at each change of class and the rows would
    // otherwise pile up.
    localParameters = {};
    localParameters.functionalityType = func;
    InitFunctionalityParams(func);

    DevicePerformance& performance = DevicePerformance::Instance();
    DisabledFunctionalityParams* const remote = performance.GetRemoteSettings(func);

    const bool isDeviceRemote = remote != nullptr && remote->DevicesDefined();
    // Publisher and scene are weighed separately for device and class: if the publisher defines
    // only classes, the device's entry still comes from the scene. Both sides of the choice are
    // lvalues of one type, so nothing is copied and the pointer stays valid.
    const auto* device = (isDeviceRemote ? *remote : localParameters).GetParamsForCurrentDevice();
    if (device != nullptr && SetParameters(device->parameters))
    {
        return;
    }
    const bool isClassRemote = remote != nullptr && remote->ClassDefined();
    const auto* entry =
        performance.GetValueForCurrentClass(isClassRemote ? *remote : localParameters);
    if (entry != nullptr)
    {
        // The last resort, so the result is not looked at.
        SetParameters(entry->parameters);
    }
}
