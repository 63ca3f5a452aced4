#pragma once

#include "game/economy/IAPStoreData.h"
#include "game/ui/commands/ButtonCommand.h"

class DisplayIAPCurrencyCost;
class GarageVehicle;
class Label;
class SetGameModeAndTryStartGameCommand;

/// Shows what the player can do with the vehicle in the garage: drive it, buy it, or neither yet.
/// Only the vehicle of the next chapter is for sale.
class GarageVehicleSelectionButton final : public engine::Component
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    static void Describe(engine::TypeBuilder<GarageVehicleSelectionButton>& type);

    void SetState(VehicleType vehicleType);

    /// The vehicles of a mode in the order of its levels; a run of the same one counts once.
    static std::vector<VehicleType> DetermineVehiclesOrderInGameMode(GameMode gameMode);

    void OnFirstFrame() override;

    ObjectRef buyButtonScenode;
    ObjectRef selectButtonScenode;
    ObjectRef lockedButtonScenode;
    engine::Ref<DisplayIAPCurrencyCost> displayIAPCurrencyCost;        ///< may be absent
    engine::Ref<SetGameModeAndTryStartGameCommand> setGameModeCommand; ///< may be absent
    engine::Ref<Label> priceLabel;
    engine::Ref<Label> vehicleName; ///< may be absent

private:
    void SetLocking(VehicleType vehicleType, IAP::IAPItemID item);
    void HandleGarageVehicleChanged(GarageVehicle& vehicle);
    void HandleItemObtained(const std::string& name);
    void Refresh() { SetState(shownVehicle); }

    VehicleType shownVehicle = static_cast<VehicleType>(-1);
};

/// Offers the vehicle that the garage shows.
class OpenGarageOfferCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenGarageOfferCommand>& type);

    void HandlePressed(Button& pressed) override;
};
