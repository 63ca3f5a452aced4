/*
 * Fills a fixed set of rows with the upgrade descriptions of the current garage vehicle and
 * switches on a mark beside each fitted one. It refreshes once on the first frame and then
 * whenever GarageManager reports another vehicle.
 */
#include "game/economy/GarageUpgradesPanel.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageUpgrades.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/ui/displays/Label.h"

using Garage::GarageUpgrades;

void GarageUpgradesPanel::Describe(engine::TypeBuilder<GarageUpgradesPanel>& type)
{
    type.Field("content", &GarageUpgradesPanel::content)
        .Field("descriptions", &GarageUpgradesPanel::descriptions)
        .Field("fittedMarks", &GarageUpgradesPanel::fittedMarks);
}

void GarageUpgradesPanel::OnFirstFrame()
{
    GarageManager::Instance()->GarageVehicleChanged.Add(this,
                                                        &GarageUpgradesPanel::HandleVehicleChanged);
    Refresh();
}

void GarageUpgradesPanel::Refresh()
{
    const GarageVehicle& vehicle = GarageVehiclesList::Instance()->CurrentGarageVehicle();
    const int level = vehicle.serializableParameters->upgradeLevel;
    const int maxLevel = vehicle.serializableParameters->maxUpgradeLevel;
    content->SetActive(level > 0);
    for (std::size_t row = 0; row < descriptions.size(); ++row)
    {
        // Rows count from 0 and levels from 1. With level 2 of 3 and four rows, the first three
        // get a text, the fourth is emptied, and the first two are marked.
        const int rowLevel = static_cast<int>(row) + 1;
        descriptions[row]->SetText(
            rowLevel <= maxLevel ? GarageUpgrades::GetDescription(vehicle.vehicleType, rowLevel)
                                 : "");
        // Each description needs a mark at the same index; at() throws if there are fewer marks.
        fittedMarks.at(row)->SetActive(rowLevel <= level);
    }
}
