/*
 * Makes the types of the driving controls and of the game pads known to a type registry. One
 * function adds them one after the other, under the same module name. It holds no state of its own
 * and only needs the registry it is given.
 */
#include "game/controls/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/BackButtonHandler.h"
#include "game/controls/ButtonSteer.h"
#include "game/controls/ChangeSteeringLayoutButtonCommand.h"
#include "game/controls/GearIndicator.h"
#include "game/controls/GearLabel.h"
#include "game/controls/GearStick.h"
#include "game/controls/GearshiftButtonCommand.h"
#include "game/controls/HandBrake.h"
#include "game/controls/InverseCameraCommand.h"
#include "game/controls/KeyboardControls.h"
#include "game/controls/PanelScaler.h"
#include "game/controls/Pedal.h"
#include "game/controls/SeamlessControllGroup.h"
#include "game/controls/SetSteeringLayoutHandCommand.h"
#include "game/controls/SetSteeringLayoutTypeCommand.h"
#include "game/controls/SteeringAccelerometer.h"
#include "game/controls/SteeringButtonsControll.h"
#include "game/controls/SteeringIndicator.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/controls/SteeringWheelGUI.h"
#include "game/controls/VehicleCommands.h"
#include "game/controls/WheelSensitivitySlider.h"
#include "game/controls/pads/InputManager.h"
#include "game/controls/pads/PadControls.h"
#include "game/controls/pads/PadInput.h"

// A new control needs its header above and a line here, as Add is a template over the class
// itself. Bases such as LitButtonCommand, which is abstract, are not in the list, and neither is
// PanelScaler::QualityDeviceChange, which is described as part of its panel's data.
void RegisterControlTypes(engine::TypeRegistry& types)
{
    // Shared by the calls below, so that the types can't end up under different names by a slip.
    constexpr std::string_view module = "Game";
    // Sorted by name with capitals before small letters, which is why GearStick stands before
    // GearshiftButtonCommand.
    types.Add<BackButtonHandler>(module);
    types.Add<BlinkersCommand>(module);
    types.Add<ButtonSteer>(module);
    types.Add<CarHornCommand>(module);
    types.Add<ChangeDoorCommand>(module);
    types.Add<ChangeGearCommand>(module);
    types.Add<ChangeSteeringLayoutButtonCommand>(module);
    types.Add<GearIndicator>(module);
    types.Add<GearLabel>(module);
    types.Add<GearStick>(module);
    types.Add<GearshiftButtonCommand>(module);
    types.Add<HandBrake>(module);
    types.Add<InverseCameraCommand>(module);
    types.Add<KeyboardControls>(module);
    types.Add<PanelScaler>(module);
    types.Add<Pedal>(module);
    types.Add<SeamlessControllGroup>(module);
    types.Add<SeatbeltCommand>(module);
    types.Add<SetSteeringLayoutHandCommand>(module);
    types.Add<SetSteeringLayoutTypeCommand>(module);
    types.Add<SpeedControlCommand>(module);
    types.Add<SportCommand>(module);
    types.Add<SteeringAccelerometer>(module);
    types.Add<SteeringButtonsControll>(module);
    types.Add<SteeringIndicator>(module);
    types.Add<SteeringOptionsManager>(module);
    types.Add<SteeringWheelGUI>(module);
    types.Add<WheelSensitivitySlider>(module);
    types.Add<WipersCommand>(module);

    // The types for game pads form a group of their own, outside the sorted list above.
    types.Add<PadInput>(module);
    types.Add<PadWatcher>(module);
    types.Add<ShowElementWithPadConnected>(module);
    types.Add<ControllerSteer>(module);
    types.Add<ControllerThrottle>(module);
    types.Add<ControllerBrake>(module);
    types.Add<ControllerHandBrake>(module);
    types.Add<ControllerButtonWrapper>(module);
    types.Add<ControllerGearShiftWrapper>(module);
    types.Add<ControllerFreeMoveCamWrapper>(module);
}
