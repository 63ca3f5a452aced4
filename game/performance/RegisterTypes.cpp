#include "game/performance/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/devtools/DebugMode.h"
#include "game/devtools/DevGUITools.h"
#include "game/devtools/FlyThrough.h"
#include "game/devtools/HUDFPS.h"
#include "game/devtools/RenderTimeInMs.h"
#include "game/devtools/SceneAids.h"
#include "game/devtools/ScreenShotMaker.h"
#include "game/devtools/TestPanels.h"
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

void RegisterPerformanceTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<Performance::DevicePerformanceClass>(module);
    types.Add<Performance::PerformanceFunctionality>(module);
    types.Add<Performance::iOSDeviceType>(module);

    // --- Measuring and choosing
    types.Add<FPSQualityChanger>(module);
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

    // --- Developers' tools
    types.Add<CameraAspectRatio>(module);
    types.Add<CarTest>(module);
    types.Add<DebugMode>(module);
    types.Add<DevGUITools>(module);
    types.Add<DrawBounds>(module);
    types.Add<FlyThrough>(module);
    types.Add<GarageUpgradesTest>(module);
    types.Add<GUICameraFarClipPlane>(module);
    types.Add<GUIDebugLabel>(module);
    types.Add<GUIDisplayLevelSettings>(module);
    types.Add<GUIObjectEnabler>(module);
    types.Add<GUITimeScale>(module);
    types.Add<GUIUnlockAll>(module);
    types.Add<HUDFPS>(module);
    types.Add<LoadSceneGUI>(module);
    types.Add<RenderTimeInMs>(module);
    types.Add<ScreenShotMaker>(module);
    types.Add<ShowVelocity>(module);
    types.Add<FontLightmapDebug>(module);
    types.Add<SetFPS>(module);
    types.Add<DestroyOnLoad>(module);
    types.Add<ResetTransformAtStart>(module);
    types.Add<SliderText>(module);
    types.Add<TreeMultiplicator>(module);
}
