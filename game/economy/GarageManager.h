#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/level/VehicleType.h"
#include "game/ui/commands/ButtonCommand.h"

class GarageVehicle;
class MenuWindow;

/// Runs the garage behind the window "Garage": shows one vehicle after the other, and remembers
/// which one the player leaves it with.
class GarageManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GarageManager>& type);

    /// Null while no garage is loaded.
    static engine::Ref<GarageManager> Instance();

    void CheckSwitchCarButtonsVisibility();
    void OnGarageVehicleChanged(GarageVehicle& vehicle);

    static inline engine::Event<> GarageManagerInitialized;
    engine::Event<GarageVehicle&> GarageVehicleChanged; ///< the one that is shown now

    void OnFirstFrame() override;

    /// Hidden while the window is open; an object called "Backgrounds" unless it is set.
    engine::Ref<engine::SceneObject> backgroundScenode;
    engine::Ref<Button> switchCarNextButton;
    engine::Ref<Button> switchCarPreviousButton;
    bool cyclicList = true;   ///< after the last vehicle comes the first
    bool colorPicker = false; ///< the player can choose colours

private:
    void HandleInitializedEvent();
    void HandleSwitchCarNextButtonPressed(Button& button);
    void HandleSwitchCarPreviousButtonPressed(Button& button);
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleMenuOpenedAfterClosingGarage(MenuWindow& menu);
    void HandleVehicleTypeChangedOutside(VehicleType vehicleType);
    void HandleCurrentGarageVehicleChangedOutside(VehicleType vehicleType);
    void TellCurrent();
};

/// Chooses a vehicle in the garage.
class SetGarageVehicleType final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SetGarageVehicleType>& type);

    void HandleButtonUp(Button& pressed) override;

    VehicleType vehicleType = VehicleType::ClassicAmerican;
};
