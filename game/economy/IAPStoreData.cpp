/*
 * Builds the lookup tables of the coin shop from one list of offers, and converts between
 * vehicles, chapters, items and levels. The tables are filled once, at static initialization, so
 * static initializers in other source files must not count on them. A purchase goes from vehicle
 * to item through vehiclesToIAPsMap, then to the price through iapCurrencyCost; VehicleOfItem
 * leads back from an item's name. Chapters are positions in IAPvehicleTypesOrder, counted from 0.
 */
#include "game/economy/IAPStoreData.h"

#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace IAP
{

namespace
{

struct VehicleOffer
{
    IAPItemID item;
    int price; ///< coins
    VehicleType vehicle;
};

// Prices are set here and nowhere else: iap_unlock_car_26000 costs 25000 and iap_unlock_car_33000
// costs 30000. The rows follow the chapters from the second one on.
constexpr VehicleOffer vehicleOffers[] = {
    {IAPItemID::iap_unlock_car_500, 500, VehicleType::RIB},
    {IAPItemID::iap_unlock_car_800, 800, VehicleType::Quarnel},
    {IAPItemID::iap_unlock_car_2800, 2800, VehicleType::Ambulance},
    {IAPItemID::iap_unlock_car_4000, 4000, VehicleType::MotorBoat},
    {IAPItemID::iap_unlock_car_5200, 5200, VehicleType::Quad},
    {IAPItemID::iap_unlock_car_8700, 8700, VehicleType::QuarnelBoat},
    {IAPItemID::iap_unlock_car_15000, 15000, VehicleType::Six_Wheeler},
    {IAPItemID::iap_unlock_car_25000, 25000, VehicleType::FireTruck},
    {IAPItemID::iap_unlock_car_30000, 30000, VehicleType::Hovercraft},
    {IAPItemID::iap_unlock_car_26000, 25000, VehicleType::CrossMotorbike},
    {IAPItemID::iap_unlock_car_33000, 30000, VehicleType::Quad_Stretchers},
    {IAPItemID::iap_unlock_car_46000, 46000, VehicleType::BigFiretruck},
    {IAPItemID::iap_unlock_car_57000, 57000, VehicleType::Predator},
    {IAPItemID::iap_unlock_car_75000, 75000, VehicleType::Princes},
};

// Compares counts only, 14 + 1 against 15: a vehicle added to the order without a row here stops
// the build.
static_assert(std::size(vehicleOffers) + 1 == IAPStoreData::IAPvehicleTypesOrder.size(),
              "each chapter but the first one needs its offer");

// Callers must name Key and Item, because no parameter lets the compiler deduce them. The entry
// function turns one offer into such a pair.
template <class Key, class Item, class Entry>
engine::Dictionary<Key, Item> Collect(Entry entry)
{
    engine::Dictionary<Key, Item> result;
    for (const VehicleOffer& offer : vehicleOffers)
    {
        const auto [key, item] = entry(offer);
        result.Set(key, item);
    }
    return result;
}

engine::Dictionary<VehicleType, int> SecondLevelsOfChapters()
{
    engine::Dictionary<VehicleType, int> levels;
    for (const VehicleType vehicle : IAPStoreData::IAPvehicleTypesOrder)
    {
        // Quarnel has index 2, so its entry is 2 * 5 + 1 = 11, the second of levels 10 to 14.
        levels.Set(vehicle,
                   IAPStoreData::GetVehicleIndex(vehicle) * IAPStoreData::levelsPerChapter + 1);
    }
    return levels;
}

} // namespace

void Describe(engine::TypeBuilder<IAPItemID>& type)
{
    // Keep these strings as they are: stored purchases hold the names, and VehicleOfItem compares
    // against them.
    type.Value("iap_unlock_car_500", IAPItemID::iap_unlock_car_500)
        .Value("iap_unlock_car_800", IAPItemID::iap_unlock_car_800)
        .Value("iap_unlock_car_2800", IAPItemID::iap_unlock_car_2800)
        .Value("iap_unlock_car_4000", IAPItemID::iap_unlock_car_4000)
        .Value("iap_unlock_car_5200", IAPItemID::iap_unlock_car_5200)
        .Value("iap_unlock_car_8700", IAPItemID::iap_unlock_car_8700)
        .Value("iap_unlock_car_15000", IAPItemID::iap_unlock_car_15000)
        .Value("iap_unlock_car_25000", IAPItemID::iap_unlock_car_25000)
        .Value("iap_unlock_car_30000", IAPItemID::iap_unlock_car_30000)
        .Value("iap_unlock_car_26000", IAPItemID::iap_unlock_car_26000)
        .Value("iap_unlock_car_33000", IAPItemID::iap_unlock_car_33000)
        .Value("iap_unlock_car_46000", IAPItemID::iap_unlock_car_46000)
        .Value("iap_unlock_car_57000", IAPItemID::iap_unlock_car_57000)
        .Value("iap_unlock_car_75000", IAPItemID::iap_unlock_car_75000);
}

void Describe(engine::TypeBuilder<GameItemID>& type)
{
    type.Value("continue_level", GameItemID::continue_level);
}

const engine::Dictionary<IAPItemID, int> IAPStoreData::iapCurrencyCost = Collect<IAPItemID, int>(
    [](const VehicleOffer& offer) { return std::pair(offer.item, offer.price); });

const engine::Dictionary<GameItemID, int> IAPStoreData::gameItemCurrencyCost{
    {GameItemID::continue_level, 1}};

const engine::Dictionary<IAPItemID, int> IAPStoreData::starRequirements;

const engine::Dictionary<VehicleType, IAPItemID> IAPStoreData::vehiclesToIAPsMap =
    Collect<VehicleType, IAPItemID>(
        [](const VehicleOffer& offer) { return std::pair(offer.vehicle, offer.item); });

const engine::Dictionary<VehicleType, int> IAPStoreData::vehiclesToLevelToCheck =
    SecondLevelsOfChapters();

// An empty result tells a vehicle without a chapter from ClassicAmerican, whose chapter is 0;
// GetVehicleIndex returns 0 for both.
std::optional<int> IAPStoreData::ChapterOf(VehicleType vehicleType)
{
    const auto position =
        std::find(IAPvehicleTypesOrder.begin(), IAPvehicleTypesOrder.end(), vehicleType);
    return position != IAPvehicleTypesOrder.end()
               ? std::optional(static_cast<int>(position - IAPvehicleTypesOrder.begin()))
               : std::nullopt;
}

std::optional<VehicleType> IAPStoreData::VehicleOfChapter(int chapter)
{
    // A negative chapter turns into a huge unsigned number, so the single comparison below rejects
    // it too.
    const auto index = static_cast<std::size_t>(chapter);
    return index < IAPvehicleTypesOrder.size() ? std::optional(IAPvehicleTypesOrder[index])
                                               : std::nullopt;
}

std::size_t IAPStoreData::LevelsOnMap(std::size_t levels)
{
    // The division drops an unfinished chapter: 17 levels give 3 * 5 = 15. With 15 vehicles the
    // result stops at 75, even for 83 levels.
    return std::min(levels / levelsPerChapter, IAPvehicleTypesOrder.size()) * levelsPerChapter;
}

std::optional<VehicleType> IAPStoreData::VehicleOfItem(const std::string& name)
{
    for (const auto& [vehicle, item] : vehiclesToIAPsMap)
    {
        if (engine::NameOf(item) == name)
        {
            return vehicle;
        }
    }
    return std::nullopt;
}

} // namespace IAP
