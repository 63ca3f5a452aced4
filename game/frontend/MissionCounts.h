#pragma once

#include "engine/core/Component.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/GameDifficulty.h"

#include <map>
#include <string>

namespace engine
{
class SpriteFont;
}

/// Base of what counts finished missions: counts anew when one ends, and when the player chooses
/// another mode, difficulty or vehicle.
class MissionCount : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MissionCount>& type);

    virtual void Refresh() = 0;

    void OnCreate() override;
    void OnFirstFrame() override { Refresh(); }

    engine::Ref<engine::SpriteFont> title;
    std::string titleAppendix; ///< written after the numbers

protected:
    /// "17/120"
    void Write(int passed, int total);

private:
    void HandleInstanceInit();
    void HandleGameModeChanged(GameMode mode);
    void HandleGameDifficultyChanged(GameDifficulty difficulty);
    void HandleVehicleTypeChanged(VehicleType vehicle);
};

class MissionCountForAllGameModes final : public MissionCount
{
public:
    static void Describe(engine::TypeBuilder<MissionCountForAllGameModes>& type);

    void Refresh() override;
};

/// With a picture of the chosen vehicle.
class MissionCountForCurrentGameMode final : public MissionCount
{
public:
    static void Describe(engine::TypeBuilder<MissionCountForCurrentGameMode>& type);

    void Refresh() override;
    void OnCreate() override;

    engine::Ref<engine::Transform> imagesParent; ///< a picture for each vehicle, by its name

private:
    std::map<VehicleType, engine::Ref<engine::SceneObject>> images;
    VehicleType currentVehicleType = static_cast<VehicleType>(-1);
};

/// Whether a vehicle of the garage is unlocked, and how many of its five missions are done.
class MissionCountForSpecifiedVehicle final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MissionCountForSpecifiedVehicle>& type);

    void Refresh();
    void SetGarageVehicle(VehicleType newVehicleType);
    void Calculate();
    int PassedLevels() const { return passedLevels; }
    int TotalLevels() const { return totalLevels; }

    void OnCreate() override;
    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> stateUnlocked;
    engine::Ref<engine::SceneObject> stateLocked;
    VehicleType vehicleType = static_cast<VehicleType>(-1); ///< -1: that of the object or above
    int VehicleIndex = 0;                                   ///< the vehicle's block of missions

private:
    engine::Routine WaitForSubLevelsDone();
    void HandleGameModeChanged(GameMode mode);
    void HandleGameDifficultyChanged(GameDifficulty difficulty);
    void HandleItemObtained(const std::string& name);

    IAP::IAPItemID iap = static_cast<IAP::IAPItemID>(-1);
    int passedLevels = 0;
    int totalLevels = 0;
};
