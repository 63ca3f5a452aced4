#include "game/controls/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/ButtonSteer.h"
#include "game/controls/ChangeSteeringLayoutButtonCommand.h"
#include "game/controls/GearIndicator.h"
#include "game/controls/GearStick.h"
#include "game/controls/GearshiftButtonCommand.h"
#include "game/controls/HandBrake.h"
#include "game/controls/InverseCameraCommand.h"
#include "game/controls/KeyboardControls.h"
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
#include "game/controls/pads/InputManager.h"
#include "game/controls/pads/PadControls.h"
#include "game/controls/pads/PadInput.h"
#include "game/hud/BrakingMeter.h"
#include "game/hud/ComfortBar.h"
#include "game/hud/FollowIndicator.h"
#include "game/hud/GaugeColumn.h"
#include "game/hud/HUDElementAnimationController.h"
#include "game/hud/InfoPanel.h"
#include "game/hud/LevelDescription.h"
#include "game/hud/LevelLabels.h"
#include "game/hud/MessageBubble.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/hud/MessageLabel.h"
#include "game/hud/MessageManager.h"
#include "game/hud/ProgressBar.h"
#include "game/hud/ProgressBarSteady.h"
#include "game/hud/SpeedMeter.h"
#include "game/hud/StarsBar.h"
#include "game/hud/TargetTime.h"
#include "game/hud/TimeProgressBar.h"
#include "game/hud/radar/MRMap.h"
#include "game/hud/radar/MRRadar.h"

void RegisterControlTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<BlinkersCommand>(module);
    types.Add<BrakingMeter>(module);
    types.Add<ButtonSteer>(module);
    types.Add<CarHornCommand>(module);
    types.Add<ChangeDoorCommand>(module);
    types.Add<ChangeGearCommand>(module);
    types.Add<ChangeSteeringLayoutButtonCommand>(module);
    types.Add<GaugeColumn>(module);
    types.Add<GearIndicator>(module);
    types.Add<GearStick>(module);
    types.Add<GearshiftButtonCommand>(module);
    types.Add<HUDElementAnimationController>(module);
    types.Add<HandBrake>(module);
    types.Add<InfoPanel>(module);
    types.Add<InverseCameraCommand>(module);
    types.Add<KeyboardControls>(module);
    types.Add<LevelDescription>(module);
    types.Add<MRCameraFollowAfterTarget>(module);
    types.Add<MRMap>(module);
    types.Add<MRMap::MapHelperClass>(module);
    types.Add<MRObjectDetectedOnRadar>(module);
    types.Add<MRRadar>(module);
    types.Add<MRRadarPointer>(module);
    types.Add<Radar3DObjectType>(module);
    types.Add<MessageBubble>(module);
    types.Add<MessageDisplayManager>(module);
    types.Add<MessageIcon>(module);
    types.Add<MessageLabel>(module);
    types.Add<MessageManager>(module);
    types.Add<MessageStyle>(module);
    types.Add<Pedal>(module);
    types.Add<ProgressBar>(module);
    types.Add<ProgressBarSteady>(module);
    types.Add<SeamlessControllGroup>(module);
    types.Add<SeatbeltCommand>(module);
    types.Add<SetSteeringLayoutHandCommand>(module);
    types.Add<SetSteeringLayoutTypeCommand>(module);
    types.Add<SpeedControlCommand>(module);
    types.Add<SpeedMeter>(module);
    types.Add<SportCommand>(module);
    types.Add<StarsBar>(module);
    types.Add<SteeringAccelerometer>(module);
    types.Add<SteeringButtonsControll>(module);
    types.Add<SteeringIndicator>(module);
    types.Add<SteeringOptionsManager>(module);
    types.Add<SteeringWheelGUI>(module);
    types.Add<TargetTime>(module);
    types.Add<TimeProgressBar>(module);
    types.Add<WipersCommand>(module);
    types.Add<ComfortBar>(module);
    types.Add<FollowIndicator>(module);
    types.Add<SetGameModeName>(module);
    types.Add<SetGarageVehicleName>(module);
    types.Add<SetLevelName>(module);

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
