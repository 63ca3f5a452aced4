/*
 * Fills a panel with the data of one vehicle at one difficulty. LoadCarInfo searches the rows in
 * vehicleInfos, and ApplyInfo writes the row it finds into the text fields, adding the units that
 * are set for the panel.
 */
#include "game/hud/InfoPanel.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/sprites/SpriteFont.h"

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

void InfoPanel::LoadCarInfo(VehicleType type, GameDifficulty difficulty)
{
    // Both the vehicle and the difficulty must match. If two rows have the same pair, the first in
    // the list wins.
    const auto info =
        std::find_if(vehicleInfos.begin(), vehicleInfos.end(), [&](const VehicleInfo& candidate) {
            return candidate.carType == type && candidate.gameMode == difficulty;
        });
    if (info == vehicleInfos.end())
    {
        // Without a matching row the fields are not touched, so they go on showing whatever was
        // written before.
        engine::LogInfo("INFO NOT FOUND");
        return;
    }
    ApplyInfo(*info);
}

void InfoPanel::ApplyInfo(const VehicleInfo& info)
{
    // The unit follows the number directly, so any space between them must be part of the unit: 90
    // with "km/h" gives "90km/h". Steering is written as it stands, and axles is a bare number.
    inputFields.speed->SetText(engine::ToText(info.speed) + units.speed);
    inputFields.steering->SetText(info.steering);
    inputFields.axles->SetText(engine::ToText(info.axles));
    inputFields.weight->SetText(engine::ToText(info.weight) + units.weight);
    inputFields.lenght->SetText(engine::ToText(info.length) + units.length);
}
