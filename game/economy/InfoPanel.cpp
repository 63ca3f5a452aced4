/*
 * Fills the text fields of the garage panel with the figures of the current vehicle. GarageManager
 * reports a change of vehicle, HandleVehicleChanged asks for its entry at normal difficulty,
 * LoadCarInfo searches vehicleInfos and ApplyInfo writes the texts. The garage's manager and
 * vehicle list must both exist by the panel's first frame.
 */
#include "game/economy/InfoPanel.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"

#include <algorithm>

void InfoPanel::InputFields::Describe(engine::TypeBuilder<InputFields>& type)
{
    type.Field("speed", &InputFields::speed)
        .Field("steering", &InputFields::steering)
        .Field("axles", &InputFields::axles)
        .Field("weight", &InputFields::weight)
        .Field("lenght", &InputFields::lenght);
}

void InfoPanel::Units::Describe(engine::TypeBuilder<Units>& type)
{
    type.Field("speed", &Units::speed)
        .Field("weight", &Units::weight)
        .Field("length", &Units::length);
}

void InfoPanel::VehicleInfo::Describe(engine::TypeBuilder<VehicleInfo>& type)
{
    type.Field("gameMode", &VehicleInfo::gameMode)
        .Field("carType", &VehicleInfo::carType)
        .Field("speed", &VehicleInfo::speed)
        .Field("steering", &VehicleInfo::steering)
        .Field("length", &VehicleInfo::length)
        .Field("weight", &VehicleInfo::weight)
        .Field("axles", &VehicleInfo::axles);
}

void InfoPanel::Describe(engine::TypeBuilder<InfoPanel>& type)
{
    type.Field("inputFields", &InfoPanel::inputFields)
        .Field("units", &InfoPanel::units)
        .Field("vehicleInfos", &InfoPanel::vehicleInfos);
}

void InfoPanel::OnFirstFrame()
{
    GarageManager::Instance()->GarageVehicleChanged.Add(this, &InfoPanel::HandleVehicleChanged);
    // The event tells only of later changes, so the vehicle already on show is loaded by hand.
    HandleVehicleChanged(GarageVehiclesList::Instance()->CurrentGarageVehicle());
}

void InfoPanel::HandleVehicleChanged(GarageVehicle& vehicle)
{
    LoadCarInfo(vehicle.vehicleType, GameDifficulty::Normal);
}

void InfoPanel::LoadCarInfo(VehicleType type, GameDifficulty difficulty)
{
    const auto info =
        std::find_if(vehicleInfos.begin(), vehicleInfos.end(), [&](const VehicleInfo& candidate) {
            // Vehicle and difficulty must both match. If two entries do, the first in the list
            // wins.
            return candidate.carType == type && candidate.gameMode == difficulty;
        });
    // Returning here keeps the texts of the previous vehicle on the panel, so a missing entry
    // shows up only in the log.
    if (info == vehicleInfos.end())
    {
        engine::LogInfo("INFO NOT FOUND");
        return;
    }
    ApplyInfo(*info);
}

void InfoPanel::ApplyInfo(const VehicleInfo& info)
{
    // Skips a field that is not set, so a panel may leave out some of the figures.
    const auto write = [](const engine::Ref<engine::SpriteFont>& field, const std::string& text) {
        if (field != nullptr)
        {
            field->SetText(text);
        }
    };
    // The unit is appended with no space between; a gap has to be part of the unit's own text.
    write(inputFields.speed, engine::ToText(info.speed) + units.speed);
    write(inputFields.steering, info.steering);
    // An axle count of 0, the default of an entry, is shown as a dash instead of a number.
    write(inputFields.axles, info.axles > 0.0f ? engine::ToText(info.axles) : "-");
    write(inputFields.weight, engine::ToText(info.weight) + units.weight);
    write(inputFields.lenght, engine::ToText(info.length) + units.length);
}
