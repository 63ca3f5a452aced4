/*
 * Picks the setup whose name matches the loaded vehicle and shows one layout of it, chosen by type
 * and hand. Loading input settings leads through ChooseSetup to ShowLayout, and SteeringSetupSet
 * then lets listeners apply the stored preferences. The setters and the connecting or
 * disconnecting of devices also end in ShowLayout. The player's type is kept apart from the type
 * shown, so a pad or a vehicle with fewer kinds does not overwrite it.
 */
#include "game/controls/SteeringOptionsManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/controls/GearStick.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/pads/InputManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <algorithm>

using VorurazIvoz::Util;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

namespace
{

// An index into steeringTypes, so a setup needs at least four entries to have a pad layout.
constexpr int padType = 3; ///< the layout for a game pad

} // namespace

void Describe(engine::TypeBuilder<SteeringHand>& type)
{
    type.Value("Right", SteeringHand::Right).Value("Left", SteeringHand::Left);
}

void SteeringOptionsManager::SteeringType::Describe(engine::TypeBuilder<SteeringType>& type)
{
    type.Field("left", &SteeringType::left).Field("right", &SteeringType::right);
}

void SteeringOptionsManager::SteeringSetup::Describe(engine::TypeBuilder<SteeringSetup>& type)
{
    type.Field("setupName", &SteeringSetup::setupName)
        .Field("defaultHand", &SteeringSetup::defaultHand)
        .Field("defaultType", &SteeringSetup::defaultType)
        .Field("steeringTypes", &SteeringSetup::steeringTypes);
}

void SteeringOptionsManager::Describe(engine::TypeBuilder<SteeringOptionsManager>& type)
{
    type.Field("steeringSetups", &SteeringOptionsManager::steeringSetups);
}

engine::Ref<SteeringOptionsManager> SteeringOptionsManager::Instance()
{
    return SceneSingleton<SteeringOptionsManager>::Find();
}

void SteeringOptionsManager::OnCreate()
{
    PlayerInput::Instance().InputSettingsLoaded.Add(
        this, &SteeringOptionsManager::HandleInputSettingsLoaded);
    InputManager::DeviceConnected.Add(this, &SteeringOptionsManager::HandleDevicesChanged);
    InputManager::DeviceDisconnected.Add(this, &SteeringOptionsManager::HandleDevicesChanged);
}

void SteeringOptionsManager::HandleInputSettingsLoaded()
{
    const SteeringSetupName wanted =
        VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings->SteeringSetup;
    // A vehicle with the same setup name keeps its layout, and SteeringSetupSet is not raised
    // again; the gear sticks and SteeringSetupLoaded below still follow each load.
    if (currentSteeringSetup == nullptr || currentSteeringSetup->setupName != wanted)
    {
        ChooseSetup(wanted);
    }
    ShowGearSticks();
    SteeringSetupLoaded();
}

void SteeringOptionsManager::ChooseSetup(SteeringSetupName name)
{
    const auto setup =
        std::find_if(steeringSetups.begin(), steeringSetups.end(),
                     [&](const SteeringSetup& candidate) { return candidate.setupName == name; });
    // Leaving here keeps the previous setup and its layout, or none if there was none yet.
    if (setup == steeringSetups.end())
    {
        engine::LogError("there are no controls for steering setup " + engine::NameOf(name));
        return;
    }
    // Goes through all setups and not just shownLayout, since layouts may be active in the scene
    // before one was ever chosen.
    HideAll();
    // Points into steeringSetups, so that vector must not grow, shrink or be reordered while the
    // pointer is in use.
    currentSteeringSetup = &*setup;
    ShowLayout();
    // Raised last, because SteeringButtonsControll::Init reads the current setup at once and calls
    // back into the setters.
    SteeringSetupSet();
}

void SteeringOptionsManager::HideAll()
{
    for (const SteeringSetup& setup : steeringSetups)
    {
        for (const SteeringType& type : setup.steeringTypes)
        {
            for (const engine::Ref<engine::SceneObject>& layout : {type.left, type.right})
            {
                if (layout != nullptr)
                {
                    layout->SetActive(false);
                }
            }
        }
    }
}

void SteeringOptionsManager::ShowGearSticks()
{
    // Cars give back the opposite of what they are asked for.
    const bool isChosen = !PlayerInput::Instance().ManualReverse();
    // The levers change layer and are not deactivated, so showing them again is the same call with
    // the other layer.
    const int layer = engine::Layers::Number(isChosen ? "GUI" : "GUIInvisible");
    for (const engine::Ref<GearStick>& gearStick : GetComponentsInChildren<GearStick>(true))
    {
        Util::MoveToLayer(gearStick->Transform(), layer);
    }
}

int SteeringOptionsManager::ShownType() const
{
    // The choice is the same for all vehicles, but not all have every kind of controls.
    const int types = static_cast<int>(currentSteeringSetup->steeringTypes.size());
    // With four kinds a connected device selects index 3; with three it is ignored, and the
    // player's type counts.
    if (InputManager::IsAnyConnected() && padType < types)
    {
        return padType;
    }
    // With two kinds and a currentType of 3, the setup's default is shown, while currentType stays
    // 3 for the next vehicle that has it.
    return currentType >= 0 && currentType < types ? currentType
                                                   : currentSteeringSetup->defaultType;
}

void SteeringOptionsManager::ShowLayout()
{
    // A device can connect before a vehicle has loaded, when there is nothing to lay out yet.
    if (currentSteeringSetup == nullptr)
    {
        return;
    }
    // Hidden before the new one is shown, so the order also works when both are the same object.
    if (shownLayout != nullptr)
    {
        shownLayout->SetActive(false);
    }
    const auto kinds = currentSteeringSetup->steeringTypes.size();
    if (InputManager::IsAnyConnected() && kinds <= static_cast<std::size_t>(padType))
    {
        engine::LogWarning("Steering layout for MFi controller not defined");
    }
    // The setup's defaultType must be a valid index, as at() throws otherwise; the other results
    // of ShownType are checked against the size.
    const SteeringType& layouts =
        currentSteeringSetup->steeringTypes.at(static_cast<std::size_t>(ShownType()));
    // A layout may be null for a hand: then nothing is shown, and the next call has nothing to
    // hide.
    shownLayout = currentHand == SteeringHand::Left ? layouts.left : layouts.right;
    if (shownLayout != nullptr)
    {
        shownLayout->SetActive(true);
    }
}

void SteeringOptionsManager::SetSteeringHand(SteeringHand hand)
{
    // An unchanged hand needs no work, as ChooseSetup has already shown the layout for
    // currentHand.
    if (currentSteeringSetup != nullptr && hand != currentHand)
    {
        currentHand = hand;
        ShowLayout();
    }
}

void SteeringOptionsManager::SetSteeringType(int type)
{
    // Compares with the player's type and not the one shown, so a choice made while a pad is
    // connected is remembered and appears once the pad is gone.
    if (currentSteeringSetup != nullptr && type != currentType)
    {
        currentType = type;
        ShowLayout();
    }
}
