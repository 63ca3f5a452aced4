#pragma once

#include "engine/core/Dictionary.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <array>
#include <optional>
#include <string>

namespace IAP
{

/// What coins unlock for good. The names stand in the stored list of what the player owns.
enum class IAPItemID : std::int32_t
{
    iap_unlock_car_500 = 20,
    iap_unlock_car_800 = 21,
    iap_unlock_car_2800 = 22,
    iap_unlock_car_4000 = 23,
    iap_unlock_car_5200 = 24,
    iap_unlock_car_8700 = 25,
    iap_unlock_car_15000 = 26,
    iap_unlock_car_25000 = 27,
    iap_unlock_car_30000 = 28,
    iap_unlock_car_26000 = 29,
    iap_unlock_car_33000 = 30,
    iap_unlock_car_46000 = 31,
    iap_unlock_car_57000 = 32,
    iap_unlock_car_75000 = 33
};
void Describe(engine::TypeBuilder<IAPItemID>& type);

/// What coins buy by the piece.
enum class GameItemID : std::int32_t
{
    continue_level = 1
};
void Describe(engine::TypeBuilder<GameItemID>& type);

/// The catalogue of the coin shop, and the vehicles in the order of the campaign's chapters.
struct IAPStoreData
{
    static constexpr int levelsPerChapter = 5;

    /// Chapter i is driven with vehicle i. All but the first are bought: IAPStoreData.cpp has the
    /// prices.
    static constexpr std::array IAPvehicleTypesOrder{
        VehicleType::ClassicAmerican, VehicleType::RIB,
        VehicleType::Quarnel,         VehicleType::Ambulance,
        VehicleType::MotorBoat,       VehicleType::Quad,
        VehicleType::QuarnelBoat,     VehicleType::Six_Wheeler,
        VehicleType::FireTruck,       VehicleType::Hovercraft,
        VehicleType::CrossMotorbike,  VehicleType::Quad_Stretchers,
        VehicleType::BigFiretruck,    VehicleType::Predator,
        VehicleType::Princes};

    /// The mode whose levels the chapters divide.
    static constexpr GameMode LevelsGameMode = GameMode::Quarnel;

    /// Prices in coins; the number in an item's name is not its price.
    static const engine::Dictionary<IAPItemID, int> iapCurrencyCost;
    static const engine::Dictionary<GameItemID, int> gameItemCurrencyCost;

    /// Stars that an item asks for; none does at present.
    static const engine::Dictionary<IAPItemID, int> starRequirements;

    static const engine::Dictionary<VehicleType, IAPItemID> vehiclesToIAPsMap;

    /// The level, from 0, that decides whether a vehicle counts as reached: the second of its
    /// chapter.
    static const engine::Dictionary<VehicleType, int> vehiclesToLevelToCheck;

    /// The vehicle's chapter; 0 for one that has none.
    static int GetVehicleIndex(VehicleType vehicleType)
    {
        return ChapterOf(vehicleType).value_or(0);
    }

    static std::optional<int> ChapterOf(VehicleType vehicleType);
    static std::optional<VehicleType> VehicleOfChapter(int chapter);

    /// How many of so many levels the map shows: whole chapters that have a vehicle. The others
    /// wait for theirs.
    static std::size_t LevelsOnMap(std::size_t levels);

    /// The vehicle that an item unlocks, by the item's name.
    static std::optional<VehicleType> VehicleOfItem(const std::string& name);
};

} // namespace IAP
