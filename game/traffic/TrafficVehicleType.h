#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace VorurazIvoz::TrafficCommon
{

/// The kinds of traffic car. The names are also keys of the TRAFFIC remote parameter.
enum class TrafficVehicleType : std::int32_t
{
    Car0 = 0,
    Car1 = 1,
    Car2 = 2,
    Car3 = 3,
    Car4 = 4,
    Car5 = 5,
    Car6 = 6,
    Car7 = 7,
    Car8 = 8,
    Car9 = 9,
    Car10 = 10,
    Car11 = 11,
    Car12 = 12,
    Car13 = 13
};
void Describe(engine::TypeBuilder<TrafficVehicleType>& type);

} // namespace VorurazIvoz::TrafficCommon
