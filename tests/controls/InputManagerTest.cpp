#include "game/controls/pads/InputManager.h"

#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace
{

std::string diary;

void NoteConnected(IInputDevice& device)
{
    diary += "+" + device.Name() + " ";
}

void NoteDisconnected(IInputDevice& device)
{
    diary += "-" + device.Name() + " ";
}

void NoteActive(IInputDevice* device)
{
    diary += "*" + (device != nullptr ? device->Name() : "none") + " ";
}

} // namespace

TEST(InputManager, TellsWhichPadsComeAndGoAndWhichOneDrives)
{
    TestWorld test;
    test.Add<PadWatcher>();
    InputManager::DeviceConnected.Add(&NoteConnected);
    InputManager::DeviceDisconnected.Add(&NoteDisconnected);
    InputManager::ActiveDeviceChanged.Add(&NoteActive);

    std::vector<engine::GamePad>& pads = test.input->next.pads;
    pads = {{.id = 1, .name = "A"}, {.id = 2, .name = "B"}};
    test.Step(2);
    EXPECT_EQ(diary, "*A +A *B +B ");
    EXPECT_EQ(InputManager::ConnectedDevices().size(), 2u);

    diary.clear();
    pads.front().buttons.insert(0); // the player takes the other one
    test.Step(2);
    pads = {{.id = 1, .name = "A"}};
    test.Step(2);
    pads.clear();
    test.Step(2);
    EXPECT_EQ(diary, "*A -B *none -A ");
}
