/*
 * Enters the UI types of the game in the engine's type registry, all under one module name. Each
 * entry only hands over a type as a template argument; what a type such as Button consists of
 * stands in its own Describe, which is a static member for classes and structs and a free function
 * for enums. Components, enums and small nested structs go through the same call. The function
 * keeps no state, so whatever it leaves behind is in the registry that was passed in.
 */
#include "game/ui/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/TextUtils.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/buttons/ButtonCondition.h"
#include "game/ui/buttons/ConditionalButton.h"
#include "game/ui/buttons/EnablingStateControll.h"
#include "game/ui/buttons/InGameButton.h"
#include "game/ui/buttons/SeamlessButtonGroup.h"
#include "game/ui/buttons/StateControll.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/buttons/SwitchButtonGroup.h"
#include "game/ui/commands/ButtonCommand.h"
#include "game/ui/commands/MenuCommands.h"
#include "game/ui/commands/PrefSwitchButtonCommand.h"
#include "game/ui/commands/StateControlCommand.h"
#include "game/ui/commands/SwitchButtonCommand.h"
#include "game/ui/commands/SwitchObjectCommand.h"
#include "game/ui/dimmers/DimmManager.h"
#include "game/ui/dimmers/Dimmer.h"
#include "game/ui/dimmers/VoskDimmer.h"
#include "game/ui/displays/BarProgress.h"
#include "game/ui/displays/Credits.h"
#include "game/ui/displays/DisplayItemCount.h"
#include "game/ui/displays/DragSlider.h"
#include "game/ui/displays/ElementsBar.h"
#include "game/ui/displays/Label.h"
#include "game/ui/displays/PrefSlider.h"
#include "game/ui/displays/RoundProgress.h"
#include "game/ui/displays/StarDisplay.h"
#include "game/ui/displays/exSpriteFontLayout.h"
#include "game/ui/lists/ElementClipping.h"
#include "game/ui/lists/ElementIndicator.h"
#include "game/ui/lists/GridListManager.h"
#include "game/ui/lists/ListElementClipping.h"
#include "game/ui/lists/ListManager.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/lists/SlideListElementHider.h"
#include "game/ui/menu/BackButtonAndLogoSwitch.h"
#include "game/ui/menu/CloseMenuAtStart.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/navigation/ButtonHighlightController.h"
#include "game/ui/navigation/ControllerMenuSupportSettings.h"
#include "game/ui/navigation/MenuNavigation.h"
#include "game/ui/placement/CentredWhenAlone.h"
#include "game/ui/placement/CorneredElement.h"
#include "game/ui/placement/IgnorParentScale.h"
#include "game/ui/placement/PlaceOnGrid.h"
#include "game/ui/placement/SetSpriteScaleToAspect.h"
#include "game/ui/placement/StretchBackgroundToScreen.h"
#include "game/ui/placement/StretchBorderToScreen.h"
#include "game/ui/placement/StretchBoxColliderToScreen.h"
#include "game/ui/placement/StretchColliderToScreen.h"
#include "game/ui/placement/StretchScaleToScreen.h"
#include "game/ui/placement/WideViewport.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ExtendedObserverCollider.h"
#include "game/ui/touch/GUIMember.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/ui/touch/TouchSurface.h"
#include "game/ui/tween/GuiTranslateObject.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "game/ui/visibility/ScreenChangeHandler.h"
#include "game/ui/visibility/ShowElement.h"
#include "game/ui/visibility/ShowElementOnMenu.h"

// The groups have the names of the header folders included above, so a new type goes into the
// group of its folder. TextDisplayMode is the exception, as its header lies directly in game/ui.
// No type stands in the list twice, and no result of Add is looked at.
void RegisterUiTypes(engine::TypeRegistry& types)
{
    // Shared by every entry, so that the UI types stay together under one name. It is a view of a
    // literal, which lives as long as the program, so the characters stay valid even for someone
    // who keeps the view.
    constexpr std::string_view module = "Game";

    // --- tween
    types.Add<GuiTranslateObject>(module);
    // Button refers to this type in its described field scenodeAnimation, which is one of its ways
    // to show a press.
    types.Add<ScenodeAnimation>(module);
    // A nested type needs a line of its own, since the line for the class around it names only
    // that class.
    types.Add<ScenodeAnimation::ActionOnAwake>(module);

    // --- placement
    types.Add<CorneredElement>(module);
    types.Add<CentredWhenAlone>(module);
    types.Add<IgnorParentScale>(module);
    types.Add<PlaceBoundsObjectsOnGrid>(module);
    types.Add<PlaceChildrenOnGrid>(module);
    types.Add<PlaceChildrenReorderedOnGrid>(module);
    types.Add<SetSpriteScaleToAspect>(module);
    types.Add<StretchBackgroundToScreen>(module);
    types.Add<StretchBorderToScreen>(module);
    types.Add<StretchBoxColliderToScreen>(module);
    types.Add<StretchColliderToScreen>(module);
    types.Add<StretchScaleToScreen>(module);
    types.Add<WideViewport>(module);

    // --- navigation
    types.Add<ControllerMenuSupportSettings>(module);
    types.Add<MenuConfiguration>(module);
    types.Add<MenuNavigation>(module);
    types.Add<ButtonHighlightController>(module);

    // --- touch
    types.Add<DragObserver>(module);
    types.Add<ExtendedObserverCollider>(module);
    // Button names this type as its base in Button::Describe, and ConditionalButton in turn names
    // Button. The three stand here in that order, base before derived.
    types.Add<GUIMember>(module);
    types.Add<ObserverCollider>(module);
    types.Add<TouchSurface>(module);

    // --- buttons
    types.Add<Button::StateObjects>(module);
    types.Add<Button>(module);
    // Stands after Button although Button has a described field of this enum, while StateObjects
    // stands before it. The list is therefore not sorted strictly by parts first.
    types.Add<Button::ButtonAnimationType>(module);
    types.Add<ButtonCondition>(module);
    // Adds nothing to the description of ButtonCondition but the link to that base. Both classes
    // are abstract, through IsFullfiled and TryFulfilling, so being abstract does not keep a type
    // out of the list.
    types.Add<ButtonConditionAsync>(module);
    // Has a described reference to a SlideList, which is entered only further down, among the
    // lists.
    types.Add<ConditionalButton>(module);
    // This enum and the next are described by the names of their values: NextTap and Immediate
    // here, AND and OR there. Renaming a value in C++ leaves these names as they are, because they
    // are separate strings.
    types.Add<ConditionalButton::ConditionFullfiledAction>(module);
    types.Add<ConditionalButton::ConditionLogicMerger>(module);
    types.Add<EnablingStateControll>(module);
    types.Add<InGameButton>(module);
    types.Add<SeamlessButtonGroup>(module);
    types.Add<StateControll>(module);
    types.Add<StateControll::Axis>(module);
    types.Add<SwitchButton>(module);
    types.Add<SwitchButtonGroup>(module);

    // --- commands
    types.Add<ButtonCommand>(module);
    types.Add<OpenMenuCommand>(module);
    types.Add<CloseMenuCommand>(module);
    types.Add<CloseMenuOrOpenScene>(module);
    types.Add<MenuBackCommand>(module);
    types.Add<PrefSwitchButtonCommand>(module);
    types.Add<FloatPrefSwitchButtonCommand>(module);
    types.Add<AudioSwitchButtonCommand>(module);
    types.Add<StateControlCommand>(module);
    types.Add<PrefStateControlCommand>(module);
    types.Add<SwitchButtonCommand>(module);
    types.Add<SwitchObjectCommand>(module);

    // --- menu
    types.Add<BackButtonAndLogoSwitch>(module);
    types.Add<CloseMenuAtStart>(module);
    types.Add<MenuWindowType>(module);
    types.Add<MenuWindow>(module);

    // --- dimmers
    types.Add<Dimmer>(module);
    types.Add<DimmLayer>(module);
    types.Add<DimmManager::DimmedMenu>(module);
    types.Add<DimmManager::DimmerSetup>(module);
    types.Add<DimmManager>(module);
    types.Add<DimmRateMe>(module);
    types.Add<VoskDimmer::DimHelperClass>(module);
    types.Add<VoskDimmer>(module);

    // --- lists
    types.Add<ClippingArea>(module);
    types.Add<ElementClipping>(module);
    types.Add<ElementIndicator>(module);
    types.Add<GridListManager>(module);
    types.Add<ListElementClipping>(module);
    types.Add<ListElementClipping::ClipArea>(module);
    types.Add<ListManager>(module);
    // ConditionalButton can refer to such a list, and then drops taps for as long as the list is
    // animating.
    types.Add<SlideList>(module);
    types.Add<SlideList::SlideMode>(module);
    types.Add<SlideList::SnapMode>(module);
    types.Add<SlideList::ElementMovementBounds>(module);
    types.Add<SlideListElementHider>(module);
    types.Add<SlideListElementHider::HideArea>(module);

    // --- displays
    types.Add<BarProgress::ColorZone>(module);
    types.Add<BarProgress>(module);
    types.Add<Credits>(module);
    types.Add<CreditData>(module);
    types.Add<Credit>(module);
    types.Add<DisplayItemCount>(module);
    types.Add<DragSlider>(module);
    types.Add<ElementsBar>(module);
    types.Add<ElementsBar::BarOrientation>(module);
    types.Add<ElementsBarSlider>(module);
    types.Add<Label>(module);
    types.Add<Label::TextFormat>(module);
    types.Add<PrefSlider>(module);
    types.Add<AudioSlider>(module);
    types.Add<RoundProgress>(module);
    types.Add<StarDisplay>(module);
    types.Add<exSpriteFontLayout>(module);

    // --- visibility
    types.Add<ScreenChangeHandler>(module);
    types.Add<ShowElement>(module);
    types.Add<ShowElementOnMenu>(module);
    // Its Describe is in TextUtils.cpp. The class TextUtils has no entry, as it consists of static
    // functions and holds no data.
    types.Add<TextDisplayMode>(module);
}
