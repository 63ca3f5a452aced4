/*
 * Switches objects on and off by what the player has chosen to play, as held in the shared level
 * settings. The ShowElementWith components subscribe to the event of one choice and then judge the
 * present value once, since a choice made earlier raises no event for them. DisableObjectInMode
 * and ToggleObjectInSandboxMode subscribe to nothing and judge whenever they are enabled.
 * EnableObjectForVehicle follows the level's vehicle loading instead, and binds itself again when
 * a new GameManager appears.
 */
#include "game/level/ShowElementWithSelection.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

namespace
{

// Returns the shared settings by reference, so that subscriptions land on the object whose setters
// raise the events.
Settings::LevelSettings& Selection()
{
    return GameSettings::Instance().levelSettings;
}

template <class Value>
bool Contains(const std::vector<Value>& values, Value value)
{
    return std::find(values.begin(), values.end(), value) != values.end();
}

/// What hides with its parent keeps its own switch.
void Show(engine::SceneObject& object, bool isShown)
{
    if (isShown != object.IsActiveInHierarchy())
    {
        object.SetActive(isShown);
    }
}

} // namespace

void ShowElementWithDifficulty::Describe(engine::TypeBuilder<ShowElementWithDifficulty>& type)
{
    type.Field("difficultiesActive", &ShowElementWithDifficulty::difficultiesActive)
        .Field("stateWithDifficulty", &ShowElementWithDifficulty::stateWithDifficulty);
}

void ShowElementWithDifficulty::OnFirstFrame()
{
    Selection().GameDifficultyChanged.Add(this, &ShowElementWithDifficulty::HandleChange);
    HandleChange(Selection().GameDifficulty());
}

void ShowElementWithDifficulty::HandleChange(GameDifficulty difficulty)
{
    // With only Normal in the list, true shows the object on Normal and false shows it on the
    // others. An empty list with false shows it on every difficulty.
    Object().SetActive(Contains(difficultiesActive, difficulty) == stateWithDifficulty);
}

void ShowElementWithGameplayType::Describe(engine::TypeBuilder<ShowElementWithGameplayType>& type)
{
    type.Field("gameplayTypeEnabled", &ShowElementWithGameplayType::gameplayTypeEnabled);
}

void ShowElementWithGameplayType::OnCreate()
{
    // Subscribes at creation already, while the rules for difficulty, mode and vehicle wait for
    // the first frame.
    Selection().GameplayTypeChanged.Add(this, &ShowElementWithGameplayType::HandleChange);
    HandleChange(Selection().GameplayType());
}

void ShowElementWithGameplayType::HandleChange(GameplayType gameplayType)
{
    Show(Object(), gameplayType == gameplayTypeEnabled);
}

void ShowElementWithMode::Describe(engine::TypeBuilder<ShowElementWithMode>& type)
{
    type.Field("gameModeActive", &ShowElementWithMode::gameModeActive);
}

void ShowElementWithMode::OnFirstFrame()
{
    Selection().GameModeChanged.Add(this, &ShowElementWithMode::HandleChange);
    HandleChange(Selection().GameMode());
}

void ShowElementWithMode::HandleChange(GameMode mode)
{
    Show(Object(), mode == gameModeActive);
}

void ShowElementWithVehicle::Describe(engine::TypeBuilder<ShowElementWithVehicle>& type)
{
    type.Field("gameModeActive", &ShowElementWithVehicle::gameModeActive);
}

void ShowElementWithVehicle::OnFirstFrame()
{
    Selection().VehicleTypeChanged.Add(this, &ShowElementWithVehicle::HandleChange);
    HandleChange(Selection().VehicleType());
}

void ShowElementWithVehicle::HandleChange(VehicleType)
{
    // Asks the settings again instead of using the event's value, because the mode's configuration
    // may name another vehicle than the one just chosen.
    Show(Object(), Selection().VehicleType() == gameModeActive);
}

void DisableObjectInMode::Describe(engine::TypeBuilder<DisableObjectInMode>& type)
{
    type.Field("gameMode", &DisableObjectInMode::gameMode);
}

void DisableObjectInMode::OnEnable()
{
    // Works one way: it switches off in a listed mode and does not switch on again when the mode
    // changes.
    if (Contains(gameMode, Selection().GameMode()))
    {
        Object().SetActive(false);
    }
}

void EnableObjectForVehicle::Describe(engine::TypeBuilder<EnableObjectForVehicle>& type)
{
    type.Field("vehicles", &EnableObjectForVehicle::vehicles)
        .Field("aeroplanes", &EnableObjectForVehicle::aeroplanes)
        .Field("disableForSelected", &EnableObjectForVehicle::disableForSelected);
}

void EnableObjectForVehicle::OnCreate()
{
    // Covers a GameManager that comes later, while the direct call below binds to one that is
    // already there. Choose then sets the state without waiting for a vehicle to load.
    GameManager::InstanceInit.Add(this, &EnableObjectForVehicle::BindToLevel);
    BindToLevel();
    Choose();
}

/// A step may be played with another vehicle than the one before.
void EnableObjectForVehicle::BindToLevel()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Removed first, so that binding twice to the same manager leaves one subscription and
        // Choose runs once for a loaded vehicle.
        level->VehicleLoaded.Remove(this, &EnableObjectForVehicle::Choose);
        level->VehicleLoaded.Add(this, &EnableObjectForVehicle::Choose);
    }
}

void EnableObjectForVehicle::Choose()
{
    // In flight the vehicle list is not looked at; the aeroplanes flag alone decides.
    const bool isSelected = VehicleSettingsManager::Instance().IsFlying()
                                ? aeroplanes
                                : Contains(vehicles, Selection().VehicleType());
    // The flag turns the rule round: a listed vehicle gives true != false, so the object shows,
    // but with disableForSelected it gives true != true and hides.
    Object().SetActive(isSelected != disableForSelected);
}

void ToggleObjectInSandboxMode::Describe(engine::TypeBuilder<ToggleObjectInSandboxMode>& type)
{
    type.Field("ActiveInSandbox", &ToggleObjectInSandboxMode::ActiveInSandbox);
}

void ToggleObjectInSandboxMode::OnEnable()
{
    // Runs only on enabling. Once this has switched the object off, something else must switch it
    // on before the mode is looked at again.
    Object().SetActive(Selection().IsModeSandbox() == ActiveInSandbox);
}
