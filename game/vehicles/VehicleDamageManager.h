#pragma once

#include "engine/core/Ref.h"

#include <string>

namespace engine
{
struct Collision;
}
class MenuWindow;
enum class VehicleType : std::int32_t;

namespace VorurazIvoz::VehicleDamage
{

/// Keeps how damaged each of the player's vehicles is, from level to level.
class VehicleDamageManager final : public engine::Referable
{
public:
    static VehicleDamageManager& Instance();

    /// Listens to the level manager there is.
    void Init();

    static float GetVehicleDamage(VehicleType vehicleType);
    static void SaveVehicleDamage(float damage, VehicleType vehicleType);

    /// The same for the selected vehicle.
    static float LoadCurrentVehicleDamage();
    void SaveCurrentVehicleDamage();

    static std::string GeneratePrefName(VehicleType vehicleType);

private:
    VehicleDamageManager();

    void HandleInstanceInit();
    void HandleVehicleLoaded();
    void HandleVehicleCollision(const engine::Collision& collision);
    void HandleMenuOpened(MenuWindow& window);

    float currentVehicleDamage = 0.0f;
};

} // namespace VorurazIvoz::VehicleDamage
