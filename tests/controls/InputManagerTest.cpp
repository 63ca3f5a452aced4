/*
 * Checks how game pads are announced and how their raw state becomes named controls. The tests
 * change the input that the next frames will read, then step the world so that PadWatcher or
 * PadInput notices. The first test compares the order of events as one text, the second reads the
 * shared pad data.
 */
#include "game/controls/pads/InputManager.h"

#include "game/controls/pads/PadInput.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace
{

// Collects the events in order: + for a pad that came, - for one that went and * for the active
// one.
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
    // Each new pad becomes the active one, and that is told before its connection.
    EXPECT_EQ(diary, "*A +A *B +B ");
    EXPECT_EQ(InputManager::ConnectedDevices().size(), 2u);

    diary.clear();
    pads.front().buttons.insert(0); // the player takes the other one
    test.Step(2);
    pads = {{.id = 1, .name = "A"}};
    test.Step(2);
    pads.clear();
    test.Step(2);
    // B leaves without a change of the active pad, since A had taken over. When A goes, "none" is
    // told first.
    EXPECT_EQ(diary, "*A -B *none -A ");
}

TEST(PadInput, ReadsAPadByTheMappingOfItsName)
{
    TestWorld test;
    test.Add<PadInput>();
    std::vector<engine::GamePad>& pads = test.input->next.pads;
    pads = {{.id = 1, .name = "AMAZON fire game controller, black"}};
    test.Step(1, 1.1);
    ASSERT_TRUE(PadInput::padInputData.padConnected);

    pads.front().leftStick = {0.5f, 0.01f};
    pads.front().directionPad = {-1.0f, 0.0f};
    test.input->next.keys = {{engine::PadButton(8), true}};
    test.Step(2);
    const PadInputData& data = PadInput::padInputData;
    EXPECT_EQ(data.leftStick, engine::Vector2(0.5f, 0.0f)); // the rest is noise
    EXPECT_EQ(data.dPadAxis, engine::Vector2(-1.0f, 0.0f));
    EXPECT_TRUE(data.L2);
    // The button stays held for both steps, and the press counts in the first one only.
    EXPECT_FALSE(data.L2Press); // it went down in the frame before

    pads = {{.id = 2, .name = "MOGA"}};
    test.Step(1, 1.1);
    // A changed pad takes two steps: the old one is reported as lost before the new one is taken
    // on.
    EXPECT_FALSE(data.padConnected);
    test.Step(1, 1.1);
    EXPECT_EQ(data.padName, "MOGA");
}
