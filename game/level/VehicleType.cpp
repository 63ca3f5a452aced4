/*
 * Answers which vehicles are boats and gives each vehicle its text for the type builder. Both work
 * from hand-written lists, so a new vehicle has to be entered here as well as in the enumeration.
 */
#include "game/level/VehicleType.h"

#include "engine/core/TypeBuilder.h"

// Whatever is not listed counts as no boat: RIB (122) gives true, Quad (121) gives false, and so
// does noVehicle (-1). A boat that tows is a value of its own and needs its own case.
bool IsBoat(VehicleType type)
{
    switch (type)
    {
    case VehicleType::RIB:
    case VehicleType::MotorBoat:
    case VehicleType::MotorBoat_Towing:
    case VehicleType::QuarnelBoat:
    case VehicleType::QuarnelBoat_Towing:
    case VehicleType::Hovercraft:
    case VehicleType::Predator:
    case VehicleType::Princes:
        return true;
    default:
        return false;
    }
}

// All nineteen values from 115 to 133 are here, in the order of the enumeration. noVehicle is left
// out and so has no text.
void Describe(engine::TypeBuilder<VehicleType>& type)
{
    type.Value("Six_Wheeler", VehicleType::Six_Wheeler)
        .Value("Ambulance", VehicleType::Ambulance)
        .Value("Quarnel", VehicleType::Quarnel)
        .Value("ClassicAmerican", VehicleType::ClassicAmerican)
        .Value("FireTruck", VehicleType::FireTruck)
        .Value("Binoculars", VehicleType::Binoculars)
        .Value("Quad", VehicleType::Quad)
        .Value("RIB", VehicleType::RIB)
        .Value("MotorBoat", VehicleType::MotorBoat)
        .Value("Hovercraft", VehicleType::Hovercraft)
        .Value("QuarnelBoat", VehicleType::QuarnelBoat)
        .Value("CrossMotorbike", VehicleType::CrossMotorbike)
        .Value("Quad_Stretchers", VehicleType::Quad_Stretchers)
        .Value("BigFiretruck", VehicleType::BigFiretruck)
        .Value("Predator", VehicleType::Predator)
        .Value("Princes", VehicleType::Princes)
        .Value("MotorBoat_Towing", VehicleType::MotorBoat_Towing)
        .Value("QuarnelBoat_Towing", VehicleType::QuarnelBoat_Towing)
        .Value("Quad_Stretchers_Loaded", VehicleType::Quad_Stretchers_Loaded);
}
