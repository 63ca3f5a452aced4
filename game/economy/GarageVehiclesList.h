#pragma once

#include "engine/core/Component.h"
#include "game/level/VehicleType.h"

#include <vector>

class GarageVehicle;

/// The vehicles of the garage, one on each object below, in order. One of them is shown.
class GarageVehiclesList final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GarageVehiclesList>&) {}

    /// Null while no garage is loaded.
    static engine::Ref<GarageVehiclesList> Instance();

    GarageVehicle& CurrentGarageVehicle() const;
    bool IsSelectedFirst() const { return currentIndex == 0; }
    bool IsSelectedLast() const { return currentIndex + 1 == garageVehicles.size(); }

    void ShowNext();
    void ShowPrevious();

    /// False, and nothing changes, when the garage does not have the vehicle.
    bool TryShowSpecificVehicle(VehicleType vehicleType);
    engine::Ref<GarageVehicle> GetGarageVehicleOfVehicleType(VehicleType vehicleType) const;

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Show(std::size_t index);

    std::vector<engine::Ref<GarageVehicle>> garageVehicles;
    std::size_t currentIndex = 0;
};
