#pragma once

#include "engine/core/Event.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}
class Vehicle;

namespace VorurazIvoz::VehicleModifications
{

/// Something about a vehicle that gets better with each level. What one level brings stands in the
/// vehicle's configuration, how many levels there are in the player's documents.
class VehicleUpgrade
{
public:
    virtual ~VehicleUpgrade() = default;

    virtual void Upgrade();
    virtual void Downgrade();

    /// Adds to what the vehicle has: once for each vehicle that was loaded.
    virtual void ApplyUpgrade(::Vehicle& vehicle) = 0;

    const std::string& Name() const { return name; }

    /// Tells of a level that was set.
    void OnLevelChanged() { LevelChanged(); }

    float Level = 0.0f;
    engine::Event<> LevelChanged;

    bool UpgradeAvailable() const { return upgradeAvailable; }
    engine::Event<bool> UpgradeAvailableChanged;

    static void Describe(engine::TypeBuilder<VehicleUpgrade>&) {}

protected:
    explicit VehicleUpgrade(std::string newName) : name(std::move(newName)) {}

    /// For upgrades that can be had at times only.
    void OnUpgradeAvailableChanged(bool isAvailable)
    {
        upgradeAvailable = isAvailable;
        UpgradeAvailableChanged(isAvailable);
    }

private:
    std::string name;
    bool upgradeAvailable = false;
};

class VantorCarGearUpgrade final : public VehicleUpgrade
{
public:
    VantorCarGearUpgrade() : VehicleUpgrade("Gears") {}
    void ApplyUpgrade(::Vehicle& vehicle) override;
    static void Describe(engine::TypeBuilder<VantorCarGearUpgrade>& type);

    float GearTimeDecrease = 0.15f; ///< s
};

class VantorCarSpeedUpgrade final : public VehicleUpgrade
{
public:
    VantorCarSpeedUpgrade() : VehicleUpgrade("Speed") {}
    void ApplyUpgrade(::Vehicle& vehicle) override;
    static void Describe(engine::TypeBuilder<VantorCarSpeedUpgrade>& type);

    float MaxTorqueIncrease = 50.0f; ///< Nm
    float MaxPowerIncrease = 50.0f;  ///< kW
};

class VantorCarSteerUpgrade final : public VehicleUpgrade
{
public:
    VantorCarSteerUpgrade() : VehicleUpgrade("Steer") {}
    void ApplyUpgrade(::Vehicle& vehicle) override;
    static void Describe(engine::TypeBuilder<VantorCarSteerUpgrade>& type);

    float SteerReleaseTimeDecrease = 0.15f; ///< s
    float SteerTimeDecrease = 0.15f;        ///< s
};

class VantorCarGripUpgrade final : public VehicleUpgrade
{
public:
    VantorCarGripUpgrade() : VehicleUpgrade("Grip") {}
    void ApplyUpgrade(::Vehicle& vehicle) override;
    static void Describe(engine::TypeBuilder<VantorCarGripUpgrade>& type);

    float GripForwardIncrease = 0.1f;
    float GripSidewaysIncrease = 0.1f;
};

class VantorCarBrakesUpgrade final : public VehicleUpgrade
{
public:
    VantorCarBrakesUpgrade() : VehicleUpgrade("Brakes") {}
    void ApplyUpgrade(::Vehicle& vehicle) override;
    static void Describe(engine::TypeBuilder<VantorCarBrakesUpgrade>& type);

    float BrakeIncreaseFront = 300.0f; ///< Nm
    float BrakeIncreaseRear = 300.0f;
    float BrakeIncreaseOther = 300.0f;
};

/// All upgrades of a vehicle.
class VehicleUpgrades
{
public:
    virtual ~VehicleUpgrades() = default;

    virtual void ApplyUpgrades(::Vehicle& vehicle);

    /// Fills the list, unless the configuration has.
    virtual void InitUpgrades() = 0;

    std::vector<std::shared_ptr<VehicleUpgrade>> Upgrades;

    static void Describe(engine::TypeBuilder<VehicleUpgrades>& type);
};

/// Those of a car. Other vehicles stay as they are.
class VantorCarUpgrades final : public VehicleUpgrades
{
public:
    void ApplyUpgrades(::Vehicle& vehicle) override;
    void InitUpgrades() override;

    std::shared_ptr<VantorCarGearUpgrade> GearUpgrade = std::make_shared<VantorCarGearUpgrade>();
    std::shared_ptr<VantorCarSpeedUpgrade> SpeedUpgrade = std::make_shared<VantorCarSpeedUpgrade>();
    std::shared_ptr<VantorCarSteerUpgrade> SteerUpgrade = std::make_shared<VantorCarSteerUpgrade>();
    std::shared_ptr<VantorCarGripUpgrade> GripUpgrade = std::make_shared<VantorCarGripUpgrade>();
    std::shared_ptr<VantorCarBrakesUpgrade> BrakesUpgrade =
        std::make_shared<VantorCarBrakesUpgrade>();

    static void Describe(engine::TypeBuilder<VantorCarUpgrades>& type);
};

} // namespace VorurazIvoz::VehicleModifications
