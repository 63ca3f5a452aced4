#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The vehicles of the player. The names stand in resource paths, stored keys and file names.
enum class VehicleType : std::int32_t
{
    Six_Wheeler = 115,
    Ambulance = 116,
    Quarnel = 117,
    ClassicAmerican = 118,
    FireTruck = 119,
    Binoculars = 120,
    Quad = 121,
    RIB = 122,
    MotorBoat = 123,
    Hovercraft = 124,
    QuarnelBoat = 125,
    CrossMotorbike = 126,
    Quad_Stretchers = 127,
    BigFiretruck = 128,
    Predator = 129,
    Princes = 130,
    MotorBoat_Towing = 131,
    QuarnelBoat_Towing = 132,
    Quad_Stretchers_Loaded = 133
};

void Describe(engine::TypeBuilder<VehicleType>& type);

/// Whether it floats, if only when it leaves the road.
bool IsBoat(VehicleType type);

/// Stands for "no vehicle" wherever one may be absent.
inline constexpr VehicleType noVehicle = static_cast<VehicleType>(-1);
