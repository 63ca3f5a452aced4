/*
 * Turns level names into mission numbers and vehicle types into the names shown to the player; it
 * keeps no state but a constant table.
 */
#include "game/frontend/MissionNames.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"

#include <map>

std::optional<int> MissionNames::NumberOf(const std::string& levelName)
{
    // "level07" becomes "07" and then 7; what is left must be a number, or the result is empty.
    return engine::ParseInt(engine::Replace(levelName, "level", ""));
}

std::string MissionNames::DisplayNameOf(VehicleType vehicleType)
{
    // Built once, at the first call, and shared by later ones. A new vehicle needs an entry only
    // if its type name should not be shown.
    static const std::map<VehicleType, const char*> aliases{
        {VehicleType::ClassicAmerican, "LIFE GUARD PICKUP"},
        {VehicleType::Quad, "QUAD BIKE PATROL"},
        {VehicleType::RIB, "RIB RESCUE BOAT"},
        {VehicleType::QuarnelBoat, "QUARNEL BOAT"},
        {VehicleType::MotorBoat, "MOTOR DINGHY"},
        {VehicleType::Hovercraft, "HOVERCRAFT"},
        {VehicleType::Quarnel, "QUARNEL TRUCK"},
        {VehicleType::Six_Wheeler, "BEACH PATROL TRUCK"},
        {VehicleType::FireTruck, "FIRE RESCUE TRUCK"},
        {VehicleType::Ambulance, "AMBULANCE"},
        {VehicleType::CrossMotorbike, "OFF-ROAD BIKE"},
        {VehicleType::Quad_Stretchers, "QUAD BIKE RESCUE"},
        {VehicleType::BigFiretruck, "FIRE ENGINE"},
        {VehicleType::Predator, "FIRE BOAT"},
        {VehicleType::Princes, "RESCUE BOAT"}};
    const auto alias = aliases.find(vehicleType);
    return alias != aliases.end() ? alias->second : engine::NameOf(vehicleType);
}
