/*
 * Enters the SDK's interface types in the engine's type registry, under one module name. The
 * entries form two groups, those shared with the game's interface and the SDK's own. The function
 * keeps no state and works on the registry that the caller passes in.
 */
#include "sdk/ui/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/ui/FibrelHelper.h"
#include "sdk/ui/MeshMaster.h"
#include "sdk/ui/PadController.h"
#include "sdk/ui/camera/PellorCameraScript.h"
#include "sdk/ui/lists/ListClipping.h"
#include "sdk/ui/lists/ListElementPMGUI.h"
#include "sdk/ui/lists/ListManagerPMGUI.h"
#include "sdk/ui/lists/SlideListElementHiderPMGUI.h"
#include "sdk/ui/lists/SlideListPMGUI.h"
#include "sdk/ui/menu/MenuWindowPMGUI.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/placement/Grid.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"
#include "sdk/ui/tween/AnimMaster.h"
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"

void RegisterSdkUiTypes(engine::TypeRegistry& types)
{
    // One constant for the whole list, so that the entries cannot differ in their module.
    constexpr const char* module = "ZQSDK";

    // --- shared with the game's interface
    types.Add<AnimationContainers::TimeMode>(module);
    // The nested types follow with entries of their own, so a type newly nested in AnimationData
    // needs its own line here to be registered by this function.
    types.Add<AnimationData>(module);
    types.Add<AnimationData::AnimationType>(module);
    types.Add<AnimationData::PositionType>(module);
    types.Add<AnimationData::ScaleType>(module);
    types.Add<AnimationData::RotationType>(module);
    types.Add<AnimationData::ColorType>(module);
    types.Add<AnimationData::AlphaType>(module);
    types.Add<BaseScenodeAnimation::AnimationWrapMode>(module);
    types.Add<Ease>(module);
    types.Add<BoundsObject>(module);
    types.Add<BoundsObject::BoundsCalculation>(module);
    types.Add<Grid>(module);
    types.Add<Margin>(module);
    types.Add<ScreenEdgePosition>(module);
    types.Add<Alignment>(module);
    types.Add<Direction>(module);
    types.Add<ListClipping>(module);
    types.Add<ListElement>(module);
    types.Add<MenuElement>(module);
    // Two types nested in BaseMenuWindow are entered here, while the window class itself has no
    // line in this function.
    types.Add<BaseMenuWindow::WindowPlacementData>(module);
    types.Add<BaseMenuWindow::MenuAnimationMode>(module);

    // --- the SDK's own
    types.Add<AnimMaster>(module);
    // No include above bears this name; like GridListManagerPMGUI, the type arrives through a
    // header named after something else. An include that looks unused may therefore be needed.
    types.Add<DisableFogPerCamera>(module);
    types.Add<DragObserverPMGUI>(module);
    types.Add<ExtendedObserverColliderPMGUI>(module);
    // Its Describe is empty, as is PadController's, so neither names fields or methods;
    // MeshMaster's names three fields.
    types.Add<FibrelHelper>(module);
    types.Add<GridListManagerPMGUI>(module);
    types.Add<ListElementPMGUI>(module);
    types.Add<ListManagerPMGUI>(module);
    types.Add<MenuWindowPMGUI>(module);
    types.Add<MeshMaster>(module);
    types.Add<ObserverColliderPMGUI>(module);
    types.Add<PadController>(module);
    types.Add<PellorCameraScript>(module);
    types.Add<ScenodeAnimationPMGUI>(module);
    types.Add<ScenodeAnimationPMGUI::ActionOnAwake>(module);
    types.Add<SlideListElementHiderPMGUI>(module);
    types.Add<SlideListPMGUI>(module);
    types.Add<SlideListPMGUI::SnapMode>(module);
}
