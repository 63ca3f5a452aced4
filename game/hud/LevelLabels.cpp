/*
 * Writes the current game mode, garage vehicle and level onto labels. The first two components
 * show the present value in OnFirstFrame and again whenever it changes, while the level name is
 * written only when a vehicle has been loaded. All of them reach their label through LabelOf.
 */
#include "game/hud/LevelLabels.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/displays/Label.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// The label that a component writes on.
Label& LabelOf(const engine::Component& component, engine::Ref<Label>& label)
{
    // The label is passed by reference, so the one found is kept in the component's field and
    // looked up only once. The result is dereferenced, so the object must have a Label if none is
    // set.
    if (label == nullptr)
    {
        label = component.GetComponent<Label>();
    }
    return *label;
}

} // namespace

void SetGameModeName::GameModeDisplay::Describe(engine::TypeBuilder<GameModeDisplay>& type)
{
    type.Field("gameMode", &GameModeDisplay::gameMode)
        .Field("displayName", &GameModeDisplay::displayName);
}

void SetGameModeName::Describe(engine::TypeBuilder<SetGameModeName>& type)
{
    type.Field("label", &SetGameModeName::label)
        .Field("displayNames", &SetGameModeName::displayNames);
}

void SetGameModeName::OnFirstFrame()
{
    Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    selected.GameModeChanged.Add(this, &SetGameModeName::Show);
    // The event reports only later changes, so the present mode is shown here.
    Show(selected.GameMode());
}

void SetGameModeName::Show(GameMode mode)
{
    const auto display =
        std::find_if(displayNames.begin(), displayNames.end(),
                     [mode](const GameModeDisplay& entry) { return entry.gameMode == mode; });
    // The first entry for the mode wins.
    LabelOf(*this, label)
        .SetText(display != displayNames.end() ? display->displayName : engine::NameOf(mode));
}

void SetGarageVehicleName::Describe(engine::TypeBuilder<SetGarageVehicleName>& type)
{
    type.Field("label", &SetGarageVehicleName::label);
}

void SetGarageVehicleName::OnFirstFrame()
{
    Garage::GarageConfig& garage = Garage::CurrentConfig();
    garage.CurrentGarageVehicleTypeChanged.Add(this, &SetGarageVehicleName::Show);
    // The garage may hold a value that is no defined vehicle type; the vehicle of the level
    // settings is shown then.
    const bool hasChosen =
        engine::TypeOf<VehicleType>().IsDefined(static_cast<int>(garage.CurrentVehicleType()));
    Show(hasChosen ? garage.CurrentVehicleType()
                   : GameSettings::Instance().levelSettings.VehicleType());
}

void SetGarageVehicleName::Show(VehicleType vehicle)
{
    LabelOf(*this, label).SetText(MissionNames::DisplayNameOf(vehicle));
}

void SetLevelName::Describe(engine::TypeBuilder<SetLevelName>& type)
{
    type.Field("label", &SetLevelName::label);
}

void SetLevelName::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &SetLevelName::HandleVehicleLoaded);
    }
}

std::string SetLevelName::DisplayName(const std::string& levelName)
{
    // "level05" leaves "05", which is parsed as 5 and written without the zero.
    const std::string rest = engine::Replace(levelName, "level", "");
    std::optional<int> number = engine::ParseInt(rest);
    // For "level05b" the rest is "05b"; if that does not parse as a whole, its first two
    // characters, "05", give 5. A shorter rest has already been tried in full.
    if (!number && rest.size() >= 2)
    {
        number = engine::ParseInt(rest.substr(0, 2));
    }
    // A name such as "intro" yields no number either way and is shown whole.
    return number ? std::to_string(*number) : levelName;
}

void SetLevelName::HandleVehicleLoaded()
{
    LabelOf(*this, label).SetText(DisplayName(GameSettings::Instance().levelSettings.LevelName()));
}
