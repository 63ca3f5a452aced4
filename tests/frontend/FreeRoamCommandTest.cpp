/*
 * Builds five mission buttons and a free roam button from JSON text, then raises star counts and
 * checks that the lock stays on until the fifth mission has a star, and which window each launch
 * opens.
 */
#include "game/frontend/LevelCommands.h"
#include "game/frontend/MissionButton.h"
#include "tests/support/GameScene.h"
#include "tests/support/Windows.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(FreeRoamCommand, AsksForFiveMissionsWithAStar)
{
    std::string buttons;
    std::string names;
    for (const char* name : {"a", "b", "c", "d", "e"})
    {
        // The comma after each object is valid JSON only because the Lock object follows the last
        // of them.
        buttons += R"({"name": ")" + std::string(name) +
                   R"(", "components": [{"type": "MissionButton"}]},)";
        names += (names.empty() ? "\"/" : ", \"/") + std::string(name) + "\"";
    }
    GameScene scene(buttons + R"({"name": "Lock"},
        {"name": "MissionInfo", "components": [{"type": "MenuWindow", "windowType": "PopupWindow"}]},
        {"name": "FinishToUnlock", "components": [{"type": "MenuWindow", "windowType": "PopupWindow"}]},
        {"name": "FreeRoam", "components": [{"type": "Button"}, {"type": "FreeRoamCommand", "lockedState": "/Lock", "buttons": [)" +
                    names + "]}]}");
    FreeRoamCommand& command = scene.Get<FreeRoamCommand>("FreeRoam");
    // Index 4 is left out: four of five missions have a star, which must not be enough.
    for (std::size_t index = 0; index < 4; ++index)
    {
        command.buttons[index]->SetStarCount(1);
    }
    command.SetProperState();
    EXPECT_TRUE(command.lockedState->IsActive());
    command.LaunchFreeRoam();
    scene.Step(5);
    EXPECT_TRUE(IsWindowOpen("FinishToUnlock"));

    // SetProperState is called again after the change, before the lock is read.
    command.buttons[4]->SetStarCount(3);
    command.SetProperState();
    EXPECT_FALSE(command.lockedState->IsActive());
    command.LaunchFreeRoam();
    scene.Step(5);
    EXPECT_TRUE(IsWindowOpen("MissionInfo"));

    EXPECT_EQ(PlayMission::GetFreeRoamForVehicle(VehicleType::Predator), "FreeRoam_Water");
    EXPECT_EQ(PlayMission::GetFreeRoamForVehicle(VehicleType::MotorBoat_Towing), "FreeRoam");
}
