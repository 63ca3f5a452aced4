/*
 * Describes the vehicle kinds in a loop that builds each name from its number, so 13 becomes
 * Car13.
 */
#include "game/traffic/TrafficVehicleType.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::TrafficCommon
{

void Describe(engine::TypeBuilder<TrafficVehicleType>& type)
{
    type.FormerName("VorurazIvoz.Traffic.TrafficVehicleType"); // in levels with older traffic
    // Has to match the enum, which runs without gaps from 0 to 13.
    constexpr int count = 14;
    for (int number = 0; number < count; ++number)
    {
        type.Value("Car" + std::to_string(number), static_cast<TrafficVehicleType>(number));
    }
}

} // namespace VorurazIvoz::TrafficCommon
