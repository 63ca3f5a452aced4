/*
 * Adds the enums, data rows and components for performance to the type registry, under one module
 * name. It has no logic beyond that list: a new type of this kind needs its own line here, and the
 * include that declares it. The groups follow the way of the data, from measuring and choosing a
 * class to what reacts to it or to the screen.
 */
#include "game/performance/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/performance/ChangeCameraDistanceRealtime.h"
#include "game/performance/ChangeCameraParamsOnTargetPerformance.h"
#include "game/performance/ChangeEffectsTargetPerformance.h"
#include "game/performance/ChangeLightingOnTargetPerformance.h"
#include "game/performance/ChangeParticleOnSpecifiedDevices.h"
#include "game/performance/ChangeQualitySettings.h"
#include "game/performance/ChangeShadersOnTargetPerformance.h"
#include "game/performance/DestroyOnSpecifiedDevices.h"
#include "game/performance/ExClippingShaderHandler.h"
#include "game/performance/FPSQualityChanger.h"
#include "game/performance/QualityChangeButtonCommand.h"
#include "game/performance/ScreenSizeSwitches.h"
#include "game/performance/SetDrawDistanceToFPS.h"
#include "game/performance/TextureQualityLoader.h"

void RegisterPerformanceTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    // The names behind this enum and iOSDeviceType are also what ReadClass and ReadDevice accept
    // in the publisher's texts.
    types.Add<Performance::DevicePerformanceClass>(module);
    types.Add<Performance::PerformanceFunctionality>(module);
    types.Add<Performance::iOSDeviceType>(module);

    // --- Measuring and choosing
    types.Add<FPSQualityChanger>(module);
    // The counterpart to FPSQualityChanger: a choice made through it sets the first run to done,
    // after which Judge changes nothing more.
    types.Add<QualityChangeButtonCommand>(module);

    // --- What follows the choice
    types.Add<ChangeQualitySettings>(module);
    types.Add<VorurazIvoz::HUDScaler::HookBehaviour>(module);
    types.Add<ChangeCameraParamsOnTargetPerformance>(module);
    types.Add<ChangeCameraDistanceRealtime>(module);
    types.Add<VorurazIvoz::SetDrawDistanceToFPS>(module);
    types.Add<LightingType>(module);
    types.Add<ChangeLightingOnTargetPerformance>(module);
    types.Add<StandardShaderMode>(module);
    types.Add<ChangeShadersOnTargetPerformance>(module);
    types.Add<ChangeEffectsTargetPerformance>(module);
    types.Add<ChangeParticleOnSpecifiedDevices>(module);
    types.Add<RemoveLightMapsOnOpenGLES2>(module);
    types.Add<DestroyOnSpecifiedDevices>(module);
    types.Add<DestroyAnimOnSpecifiedDevices>(module);
    types.Add<DisableSkyboxOnDevices>(module);
    types.Add<SetActiveBasedOnDevicePerformance>(module);

    // --- What follows the screen
    types.Add<EnableObjectForDevice>(module);
    types.Add<MoveObjectOnDevice>(module);
    types.Add<ScaleObjectToDevice>(module);
    types.Add<CameraQualitySettings>(module);
    types.Add<ExClippingShaderHandler>(module);
    // A type nested in the loader needs a line of its own; adding the loader is a separate call.
    types.Add<TextureQualityLoader::MaterialData>(module);
    types.Add<TextureQualityLoader>(module);
}
