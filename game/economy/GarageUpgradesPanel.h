#pragma once

#include "engine/core/Component.h"

#include <vector>

class GarageVehicle;
class Label;

/// Lists what the upgrades of the garage's vehicle change, and marks those that are fitted. Players
/// get none: missions are timed for vehicles as they were built. The developers' console fits them.
class GarageUpgradesPanel final : public engine::Component
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    static void Describe(engine::TypeBuilder<GarageUpgradesPanel>& type);

    void OnFirstFrame() override;

    ObjectRef content; ///< hidden for a vehicle as it was built
    std::vector<engine::Ref<Label>> descriptions;
    std::vector<ObjectRef> fittedMarks;

private:
    void Refresh();
    void HandleVehicleChanged(GarageVehicle&) { Refresh(); }
};
