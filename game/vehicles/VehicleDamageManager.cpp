/*
 * Reads the stored damage of the selected vehicle type when a vehicle has loaded, and writes it
 * back when the level finishes or restarts or when the game is paused. GameManager::InstanceInit
 * renews the subscriptions to the level's events, and loading a vehicle renews the one to its
 * collisions. In between, the value is held in currentVehicleDamage; in storage it has one key per
 * vehicle type.
 */
#include "game/vehicles/VehicleDamageManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collision.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/VehicleType.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::VehicleDamage
{

VehicleDamageManager& VehicleDamageManager::Instance()
{
    // The constructor is private, so the object is made in a lambda inside the class, which has
    // access to it.
    return engine::OnePerWorld([] { return new VehicleDamageManager; });
}

VehicleDamageManager::VehicleDamageManager()
{
    GameManager::InstanceInit.Add(this, &VehicleDamageManager::HandleInstanceInit);
    MenuManager::Instance().MenuOpened.Add(this, &VehicleDamageManager::HandleMenuOpened);
}

void VehicleDamageManager::Init()
{
    // Catches up with what happened before the constructor subscribed: an existing level is
    // listened to at once, and a vehicle already in it is treated as just loaded.
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr)
    {
        return;
    }
    HandleInstanceInit();
    if (level->Vehicle() != nullptr)
    {
        HandleVehicleLoaded();
    }
}

void VehicleDamageManager::HandleInstanceInit()
{
    GameManager& level = *GameManager::Instance();
    // Every car asks anew: one subscription is enough.
    level.VehicleLoaded.Remove(this, &VehicleDamageManager::HandleVehicleLoaded);
    level.GameFinished.Remove(this, &VehicleDamageManager::SaveCurrentVehicleDamage);
    level.GameRestart.Remove(this, &VehicleDamageManager::SaveCurrentVehicleDamage);
    level.VehicleLoaded.Add(this, &VehicleDamageManager::HandleVehicleLoaded);
    level.GameFinished.Add(this, &VehicleDamageManager::SaveCurrentVehicleDamage);
    level.GameRestart.Add(this, &VehicleDamageManager::SaveCurrentVehicleDamage);
}

void VehicleDamageManager::HandleVehicleLoaded()
{
    // Replaces the value in memory, so whatever was not saved before this vehicle loaded is gone.
    currentVehicleDamage = LoadCurrentVehicleDamage();
    ::Vehicle& vehicle = *GameManager::Instance()->Vehicle();
    // Removed first because Init and the event may both handle the same vehicle.
    vehicle.VehicleCollision.Remove(this, &VehicleDamageManager::HandleVehicleCollision);
    vehicle.VehicleCollision.Add(this, &VehicleDamageManager::HandleVehicleCollision);
}

void VehicleDamageManager::HandleVehicleCollision(const engine::Collision& collision)
{
    constexpr float smallestPenalty = 10.0f;
    constexpr float greatestPenalty = 100.0f;
    // The speed of the impact, held between 10 and 100: 4 gives 10 and 250 gives 100. The cast
    // below drops the fraction, so 37.8 is logged as 37.
    const float penalty =
        std::clamp(collision.relativeVelocity.Length(), smallestPenalty, greatestPenalty);
    engine::LogInfo("collision penalty " + engine::ToText(static_cast<int>(penalty)));
}

void VehicleDamageManager::HandleMenuOpened(MenuWindow& window)
{
    if (window.Name() == "PauseMenu" &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()))
    {
        SaveCurrentVehicleDamage();
    }
}

std::string VehicleDamageManager::GeneratePrefName(VehicleType vehicleType)
{
    // The type's name is part of the key: once it is renamed, the value stored under the old name
    // is no longer found.
    return "VehicleDamageState_" + engine::NameOf(vehicleType);
}

float VehicleDamageManager::GetVehicleDamage(VehicleType vehicleType)
{
    return RemotePrefsAgent::GetFloat(GeneratePrefName(vehicleType));
}

void VehicleDamageManager::SaveVehicleDamage(float damage, VehicleType vehicleType)
{
    RemotePrefsAgent::SetFloat(GeneratePrefName(vehicleType), damage);
}

float VehicleDamageManager::LoadCurrentVehicleDamage()
{
    return GetVehicleDamage(GameSettings::Instance().levelSettings.VehicleType());
}

void VehicleDamageManager::SaveCurrentVehicleDamage()
{
    // The type is read from the settings now and not remembered from loading, so the selection
    // must not change before the old vehicle's damage is saved.
    SaveVehicleDamage(currentVehicleDamage, GameSettings::Instance().levelSettings.VehicleType());
}

} // namespace VorurazIvoz::VehicleDamage
