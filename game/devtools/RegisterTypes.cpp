/*
 * Enters the developers' components in the type registry, all under one module name.
 */
#include "game/devtools/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/devtools/DebugMode.h"
#include "game/devtools/DevGUITools.h"
#include "game/devtools/FlyThrough.h"
#include "game/devtools/HUDFPS.h"
#include "game/devtools/RenderTimeInMs.h"
#include "game/devtools/SceneAids.h"
#include "game/devtools/ScreenShotMaker.h"
#include "game/devtools/TestPanels.h"

void RegisterDevToolTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    // Sorted by name without regard to case, which also puts RenderTimeInMs before
    // TreeMultiplicator, whose Describe names it as base. PaxelWindow, the base of several of
    // these, isn't entered itself; its Draw is pure virtual, so no object of that class alone can
    // be made.
    types.Add<CameraAspectRatio>(module);
    types.Add<CarTest>(module);
    types.Add<DebugMode>(module);
    types.Add<DestroyOnLoad>(module);
    types.Add<DevGUITools>(module);
    types.Add<DrawBounds>(module);
    types.Add<FlyThrough>(module);
    types.Add<FontLightmapDebug>(module);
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
    types.Add<ResetTransformAtStart>(module);
    types.Add<ScreenShotMaker>(module);
    types.Add<SetFPS>(module);
    types.Add<ShowVelocity>(module);
    types.Add<SliderText>(module);
    types.Add<TreeMultiplicator>(module);
}
