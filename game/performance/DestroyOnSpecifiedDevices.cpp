/*
 * Leaves out objects, clip players or the sky where the device's class or model calls for it. Each
 * component makes its decision in a handler that reads the present state of DevicePerformance,
 * directly or through SpecifiedDevices. The handlers are attached in the first frame, and where
 * the class may be known by then they are also run at once. Those that follow later changes set
 * both states, on and off, so they can run repeatedly.
 */
#include "game/performance/DestroyOnSpecifiedDevices.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "game/level/ShowElementInLevel.h"
#include "game/performance/DevicePerformance.h"
#include "game/startup/ApplicationInitialization.h"

using Performance::DevicePerformance;
using Performance::PerformanceFunctionality;

void LeftOutOnSpecifiedDevices::Describe(engine::TypeBuilder<LeftOutOnSpecifiedDevices>& type)
{
    type.Field("functionalityType", &LeftOutOnSpecifiedDevices::functionalityType)
        .Field("performanceClass", &LeftOutOnSpecifiedDevices::performanceClass)
        .Field("devices", &LeftOutOnSpecifiedDevices::devices);
}

void LeftOutOnSpecifiedDevices::OnFirstFrame()
{
    // Must come before the handler is attached or called, because IsOff reads this optional
    // without checking that it is filled.
    specifiedFunctionality.emplace(functionalityType, performanceClass, devices);
    DevicePerformance& performance = DevicePerformance::Instance();
    performance.PerformanceInitialized.Add(this, &LeftOutOnSpecifiedDevices::CheckDestroy);
    // InitPerformance may have raised its event before this object's first frame; then the check
    // is made here instead.
    if (performance.IsInitialized())
    {
        CheckDestroy();
    }
}

void DestroyOnSpecifiedDevices::Describe(engine::TypeBuilder<DestroyOnSpecifiedDevices>& type)
{
    type.Base<LeftOutOnSpecifiedDevices>();
}

void DestroyOnSpecifiedDevices::OnFirstFrame()
{
    // The base class fills what IsOff reads, so it goes before the second event is attached.
    LeftOutOnSpecifiedDevices::OnFirstFrame();
    DevicePerformance::Instance().PerformanceClassChanged.Add(
        this, &DestroyOnSpecifiedDevices::CheckDestroy);
}

void DestroyOnSpecifiedDevices::CheckDestroy()
{
    const bool isMirror = functionalityType == PerformanceFunctionality::MIRRORS;
    // Ordinary objects follow IsOff both ways. A mirror is switched off here but never on: once
    // IsOff turns false its object is left as it is, and only the force below is lifted.
    if (IsOff() || !isMirror)
    {
        Object().SetActive(!IsOff());
    }
    const engine::Ref<EnableInCabView> mirror = GetComponent<EnableInCabView>();
    if (isMirror && mirror != nullptr)
    {
        mirror->SetForceMirrorOff(IsOff());
    }
}

void DestroyAnimOnSpecifiedDevices::Describe(
    engine::TypeBuilder<DestroyAnimOnSpecifiedDevices>& type)
{
    type.Base<LeftOutOnSpecifiedDevices>();
}

// Attached by the base class to PerformanceInitialized alone, so a class that is lowered later in
// the run doesn't remove the clip player.
void DestroyAnimOnSpecifiedDevices::CheckDestroy()
{
    if (IsOff())
    {
        engine::Destroy(GetComponent<engine::Animation>());
    }
}

void DisableSkyboxOnDevices::Describe(engine::TypeBuilder<DisableSkyboxOnDevices>& type)
{
    type.Field("disabledPerformanceClass", &DisableSkyboxOnDevices::disabledPerformanceClass)
        .Field("disabledDevices", &DisableSkyboxOnDevices::disabledDevices);
}

void DisableSkyboxOnDevices::OnFirstFrame()
{
    // SetSkybox reads this without a check, so it is filled before any of the three calls below
    // can lead there.
    specifiedFunctionalityParams.emplace(PerformanceFunctionality::SKYBOX, disabledPerformanceClass,
                                         disabledDevices);
    ApplicationInitialization::WhenInitialized(this, &DisableSkyboxOnDevices::SetSkybox);
    ApplicationInitialization::Refresh.Add(this, &DisableSkyboxOnDevices::SetSkybox);
    DevicePerformance::Instance().PerformanceClassChanged.Add(this,
                                                              &DisableSkyboxOnDevices::SetSkybox);
}

// Writes the clear mode in both cases, so the sky returns when the device is no longer among the
// specified ones. Without a camera on the object nothing happens.
void DisableSkyboxOnDevices::SetSkybox()
{
    if (const engine::Ref<engine::Camera> camera = GetComponent<engine::Camera>())
    {
        camera->clearMode = specifiedFunctionalityParams->ContainsCurrent()
                                ? engine::ClearMode::Colour
                                : engine::ClearMode::Sky;
    }
}

void SetActiveBasedOnDevicePerformance::Describe(
    engine::TypeBuilder<SetActiveBasedOnDevicePerformance>& type)
{
    type.Field("performance", &SetActiveBasedOnDevicePerformance::performance)
        .Field("SetTo", &SetActiveBasedOnDevicePerformance::SetTo);
}

void SetActiveBasedOnDevicePerformance::OnFirstFrame()
{
    DevicePerformance& device = DevicePerformance::Instance();
    device.PerformanceInitialized.Add(this, &SetActiveBasedOnDevicePerformance::DecideIfActive);
    if (device.IsInitialized())
    {
        DecideIfActive();
    }
}

void SetActiveBasedOnDevicePerformance::DecideIfActive()
{
    // With performance Slow and SetTo false, a Slow device gives true == false and the object is
    // hidden; a Fast one gives false == false and it is shown. SetTo true reverses both.
    Object().SetActive(DevicePerformance::Instance().ClassSlowerEqual(performance) == SetTo);
}
