/*
 * Checks which steering layout is on the screen after vehicles and player choices change. A
 * vehicle brings the name of a setup, and the player's hand and steering type pick one layout
 * within it. The scene offers two types for cars, one for boats and none for jets, so the
 * fallbacks are covered too.
 */
#include "game/controls/SteeringOptionsManager.h"

#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringButtonsControll.h"
#include "game/vehicles/VehicleSettingsManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::VehicleSettings;

namespace
{

void LoadVehicleWith(SteeringSetupName setup)
{
    auto settings = std::make_shared<VehicleSettingsData>();
    settings->SteeringSettings->SteeringSetup = setup;
    // The settings must be in place before InputSettingsLoaded tells the controls to look at them.
    VehicleSettingsManager::Instance().CurrentVehicleSettings = settings;
    PlayerInput::Instance().InputSettingsLoaded();
}

/// The names of the layouts that are shown.
std::string Shown()
{
    std::string names;
    for (const Transform* layout : FindObject("Layouts")->Transform().Children())
    {
        // Each name is followed by a space, so a second layout left on by mistake would show up in
        // the comparison.
        names += layout->Object().IsActive() ? layout->Name() + " " : "";
    }
    return names;
}

} // namespace

TEST(SteeringLayouts, FollowTheVehicleAndThePlayersStoredChoice)
{
    GameScene scene(R"({"name": "Layouts",
        "components": [{"type": "SteeringButtonsControll"}, {"type": "SteeringOptionsManager",
            "steeringSetups": [
                {"setupName": "Car", "steeringTypes": [
                    {"left": "/Layouts/CarLeft", "right": "/Layouts/CarRight"},
                    {"left": "/Layouts/TiltLeft", "right": "/Layouts/TiltRight"}]},
                {"setupName": "Boat", "steeringTypes": [
                    {"left": "/Layouts/BoatLeft", "right": "/Layouts/BoatRight"}]}]}],
        "children": [{"name": "CarLeft"}, {"name": "CarRight"}, {"name": "TiltLeft"},
                     {"name": "TiltRight"}, {"name": "BoatLeft"}, {"name": "BoatRight"}]})");
    SteeringButtonsControll& choice = scene.Get<SteeringButtonsControll>("Layouts");

    LoadVehicleWith(SteeringSetupName::Car);
    EXPECT_EQ(Shown(), "CarRight ");
    choice.SetSteeringHand(SteeringHand::Left);
    choice.SetSteeringType(1);
    EXPECT_EQ(Shown(), "TiltLeft ");

    // Type 1 does not exist for boats, so their only one is used. The stored choice stays at 1,
    // which is why the next car shows the tilt layout again.
    LoadVehicleWith(SteeringSetupName::Boat);
    EXPECT_EQ(Shown(), "BoatLeft ") << "boats have no tilt here, but the same hand";
    LoadVehicleWith(SteeringSetupName::Car);
    EXPECT_EQ(Shown(), "TiltLeft ");

    LoadVehicleWith(SteeringSetupName::Jet);
    EXPECT_EQ(Shown(), "TiltLeft ") << "without controls of its own it keeps those that are there";
    // Only the missing jet setup is an error; the boat's missing type is not reported.
    EXPECT_EQ(scene.log.Texts(LogKind::Error).size(), 1u);
}
