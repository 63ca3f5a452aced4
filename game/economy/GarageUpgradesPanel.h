#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <vector>

class GarageVehicle;
class Label;

/// Lists what the upgrades of the garage's vehicle change, and marks those that are fitted.
class GarageUpgradesPanel final : public engine::Component
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    static void Describe(engine::TypeBuilder<GarageUpgradesPanel>& type);

    /// Null while no garage is loaded.
    static engine::Ref<GarageUpgradesPanel> Instance();

    void Refresh();

    void OnFirstFrame() override;

    ObjectRef content; ///< hidden for vehicles without upgrades, and for those of others
    std::vector<engine::Ref<Label>> descriptions;
    std::vector<ObjectRef> fittedMarks;
    ObjectRef upgradeButton;
    ObjectRef downgradeButton;

private:
    void HandleVehicleChanged(GarageVehicle&) { Refresh(); }
};

/// Fits the next upgrade to the garage's vehicle, or takes the last one off.
class ChangeUpgradeCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ChangeUpgradeCommand>& type);

    void HandlePressed(Button& pressed) override;

    bool fits = true;
};
