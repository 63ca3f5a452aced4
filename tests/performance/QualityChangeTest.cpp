/*
 * Puts three switches in a scene, each with a command for one performance class, and checks that
 * they act as one choice: once the class has been set and announced the switch of that class is
 * on, and a tap on another moves the choice there.
 */
#include "game/performance/DevicePerformance.h"
#include "game/performance/QualityChangeButtonCommand.h"
#include "game/ui/buttons/SwitchButton.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(QualityChangeButtonCommand, OfThreeSwitchesTheChosenOneIsOn)
{
    const auto choice = [](const std::string& name, float x) {
        return Control(name, x,
                       R"({"type": "SwitchButton", "buttonAnimationType": "None"},
            {"type": "QualityChangeButtonCommand", "setPerformanceTo": ")" +
                           name + "\"}");
    };
    InterfaceScene scene(choice("Slow", -60) + "," + choice("Medium_Fast", 0) + "," +
                         choice("Fast", 60));
    Performance::DevicePerformance::Instance().InitPerformance();
    Performance::DevicePerformance::Instance().PerformanceClassChanged();
    scene.Step(3);
    const auto chosen = [&scene] {
        std::string names;
        for (const char* const name : {"Slow", "Medium_Fast", "Fast"})
        {
            names += scene.Get<SwitchButton>(name).State() ? std::string(name) + " " : "";
        }
        return names;
    };
    EXPECT_EQ(chosen(), "Fast ");
    scene.Tap({-60, 0});
    scene.Step(30);
    EXPECT_EQ(chosen(), "Slow ");
    // The switch is on already, and a second tap must not turn it off, or no class would be
    // chosen.
    scene.Tap({-60, 0});
    scene.Step(30);
    EXPECT_EQ(chosen(), "Slow ") << "there is always one";
}
