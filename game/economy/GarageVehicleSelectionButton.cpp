/*
 * Switches between the select, buy and locked buttons for one vehicle, and also works out a mode's
 * vehicle order and opens the offer for the vehicle on show. All events lead to SetState, which
 * asks the store about ownership and leaves vehicles that are not owned to SetLocking. The vehicle
 * last shown is remembered, so that store events, which name no vehicle, can repeat the same
 * check.
 */
#include "game/economy/GarageVehicleSelectionButton.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/economy/StoreDisplays.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/LevelCommands.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameConfigDataManager.h"
#include "game/ui/displays/Label.h"

#include <map>

using IAP::IAPStoreData;
using IAP::StoreManager;

void GarageVehicleSelectionButton::Describe(engine::TypeBuilder<GarageVehicleSelectionButton>& type)
{
    type.Field("buyButtonScenode", &GarageVehicleSelectionButton::buyButtonScenode)
        .Field("selectButtonScenode", &GarageVehicleSelectionButton::selectButtonScenode)
        .Field("lockedButtonScenode", &GarageVehicleSelectionButton::lockedButtonScenode)
        .Field("displayIAPCurrencyCost", &GarageVehicleSelectionButton::displayIAPCurrencyCost)
        .Field("setGameModeCommand", &GarageVehicleSelectionButton::setGameModeCommand)
        .Field("priceLabel", &GarageVehicleSelectionButton::priceLabel)
        .Field("vehicleName", &GarageVehicleSelectionButton::vehicleName);
}

void GarageVehicleSelectionButton::OnFirstFrame()
{
    using Self = GarageVehicleSelectionButton;
    Garage::GarageConfig& garage = Garage::CurrentConfig();
    garage.CurrentGarageVehicleTypeChanged.Add(this, &Self::SetState);
    StoreManager::Instance().CurrencyEarningSuccess.Add(this, &Self::Refresh);
    StoreManager::Instance().InAppPurchuaseSuccess.Add(this, &Self::HandleItemObtained);
    if (const engine::Ref<GarageManager> manager = GarageManager::Instance())
    {
        manager->GarageVehicleChanged.Add(this, &Self::HandleGarageVehicleChanged);
    }
    // The events report later changes only, so the first state is set by hand.
    SetState(garage.CurrentVehicleType());
}

void GarageVehicleSelectionButton::HandleGarageVehicleChanged(GarageVehicle& vehicle)
{
    SetState(vehicle.vehicleType);
}

void GarageVehicleSelectionButton::HandleItemObtained(const std::string&)
{
    Refresh();
}

void GarageVehicleSelectionButton::SetState(VehicleType vehicleType)
{
    // Stored before anything else, because Refresh passes it back in after currency is earned or a
    // purchase succeeds.
    shownVehicle = vehicleType;
    const bool isOwned = StoreManager::Instance().OwnsVehicle(vehicleType);
    selectButtonScenode->SetActive(isOwned);
    if (isOwned)
    {
        buyButtonScenode->SetActive(false);
        lockedButtonScenode->SetActive(false);
    }
    else
    {
        // The item is looked up only for vehicles that are not owned, so an owned one needs no
        // entry in the map.
        SetLocking(vehicleType, IAPStoreData::vehiclesToIAPsMap.At(vehicleType));
    }
    const std::optional<GameMode> mode =
        GameConfigDataManager::Instance().Config().TryGetGameModeWithDefaultVehicle(vehicleType);
    // A vehicle that is no mode's default leaves the command with the mode it had before.
    if (mode && setGameModeCommand != nullptr)
    {
        setGameModeCommand->gameMode = *mode;
    }
    if (vehicleName != nullptr)
    {
        vehicleName->SetText(MissionNames::DisplayNameOf(vehicleType));
    }
}

void GarageVehicleSelectionButton::SetLocking(VehicleType vehicleType, IAP::IAPItemID item)
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    // Without a map nothing counts as for sale, and the vehicle appears locked. Exactly one of the
    // two buttons is active after this.
    const bool isNext =
        map != nullptr && map->IsForSale(IAPStoreData::GetVehicleIndex(vehicleType));
    buyButtonScenode->SetActive(isNext);
    lockedButtonScenode->SetActive(!isNext);
    if (displayIAPCurrencyCost != nullptr)
    {
        displayIAPCurrencyCost->SetItemID(item);
    }
    // The price is written only for a vehicle on sale; for a locked one the label keeps its last
    // text.
    if (isNext)
    {
        priceLabel->SetText(std::to_string(StoreManager::Instance().GetItemCurrencyCost(item)));
    }
}

std::vector<VehicleType> GarageVehicleSelectionButton::DetermineVehiclesOrderInGameMode(
    GameMode gameMode)
{
    std::vector<VehicleType> order;
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(gameMode);
    if (mode == nullptr)
    {
        return order;
    }
    // The ordered map sorts the levels by name, so the result does not depend on how LevelsConfig
    // is ordered. The comparison goes character by character: "10" would come before "2", so
    // numbers in names need equal length.
    std::map<std::string, VehicleType> byLevel;
    for (const auto& [level, config] : mode->LevelsConfig)
    {
        byLevel[level] = config->VehicleType;
    }
    for (const auto& [level, vehicle] : byLevel)
    {
        // Only neighbours are compared: levels with vehicles A, A, B, A give A, B, A, so a vehicle
        // can appear again later in the order.
        if (order.empty() || order.back() != vehicle)
        {
            order.push_back(vehicle);
        }
    }
    return order;
}

void OpenGarageOfferCommand::Describe(engine::TypeBuilder<OpenGarageOfferCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenGarageOfferCommand::HandlePressed(Button&)
{
    // The vehicle is asked for at the press, so the offer follows whatever the garage shows at
    // that moment.
    CurrencyMenus::OpenCommon(GarageVehiclesList::Instance()->CurrentGarageVehicle().vehicleType);
}
