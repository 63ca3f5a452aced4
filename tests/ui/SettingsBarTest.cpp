/*
 * Checks a bar of lights that shows a value from 0 to 1, and the two components that work with it.
 * SetValue turns the value into a number of lit elements, which ValueInt reports;
 * ElementsBarSlider changes that number while a button is held, and AudioSlider carries the value
 * on to the volume and the stored preference.
 */
#include "engine/sprites/Sprite.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/sound/AudioManager.h"
#include "game/ui/displays/ElementsBar.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The text of more adds components to the bar's own object, so it must be empty or begin with a
// comma.
std::string Bar(const std::string& more)
{
    return R"({"name": "Bar", "components": [{"type": "ElementsBar", "elementCount": 10,
            "bounds": {"centre": [0, 0, 0], "size": [100, 10, 0]}})" +
           more + R"(], "children": [{"name": "Light", "components": [{"type": "Sprite"}]}]})";
}

} // namespace

TEST(ElementsBars, LightAsManyElementsAsTheValueCovers)
{
    GameScene scene(Bar(""));
    ElementsBar& bar = scene.Get<ElementsBar>("Bar");
    ASSERT_EQ(bar.elements.size(), 10u);
    // Ten elements share a width of 100, so each has 10 and the outer ones are centred at -45 and
    // 45.
    EXPECT_NEAR(bar.elements[0]->Transform().Position().x, -45, 0.1f);
    EXPECT_NEAR(bar.elements[9]->Transform().Position().x, 45, 0.1f);
    struct Case
    {
        float value;
        int lit;
    };
    // The value times 10 is rounded, with halves going to the even number: 2.5 lights 2 and 3.5
    // lights 4. Values outside 0 to 1 stop at none or all ten.
    for (const Case& entry : {Case{0.25f, 2}, {0.35f, 4}, {0.36f, 4}, {1.5f, 10}, {-1.0f, 0}})
    {
        bar.SetValue(entry.value);
        EXPECT_EQ(bar.ValueInt(), entry.lit) << entry.value;
        EXPECT_EQ(
            std::ranges::count_if(bar.elements, [](const auto& light) { return light->Enabled(); }),
            entry.lit);
    }
}

TEST(ElementsBars, AreSteppedEverFasterWhileAButtonIsHeld)
{
    InterfaceScene scene(Control("Up", -60, R"({"type": "Button"})") + "," +
                         Control("Down", 60, R"({"type": "Button"})") + "," +
                         Bar(R"(, {"type": "ElementsBarSlider", "buttons": ["/Up", "/Down"]})"));
    const ElementsBar& bar = scene.Get<ElementsBar>("Bar");
    scene.Down({-60, 0});
    scene.Step(2);
    EXPECT_EQ(bar.ValueInt(), 1) << "at once";
    scene.Step(19); // 0.4 s
    EXPECT_EQ(bar.ValueInt(), 1);
    scene.Step(5);
    EXPECT_EQ(bar.ValueInt(), 2);
    // Another 20 steps bring at least two more elements, where the first repeat took over 19 steps
    // to come.
    scene.Step(20);
    EXPECT_GE(bar.ValueInt(), 4);
    scene.Up({-60, 0});
    const int reached = bar.ValueInt();
    scene.Step(30);
    EXPECT_EQ(bar.ValueInt(), reached);
    scene.Down({60, 0});
    scene.Step(2);
    EXPECT_EQ(bar.ValueInt(), reached - 1);
}

TEST(ElementsBars, KeepAndApplyAVolume)
{
    GameScene scene(
        R"({"name": "Audio", "components": [{"type": "AudioManager"}, {"type": "AudioSource"}]},)" +
        Bar(R"(, {"type": "AudioSlider", "pref": "Sound", "minSensitivity": 0.2, "maxSensitivity": 0.8})"));
    ElementsBar& bar = scene.Get<ElementsBar>("Bar");
    EXPECT_EQ(bar.ValueInt(), 5);
    // 0.2 + 0.5 * (0.8 - 0.2) is 0.5 again, so the range shows up first with the full bar below,
    // which gives 0.8. What is stored is the bar's value 1, not that volume.
    EXPECT_NEAR(AudioManager::Instance()->SoundVolume(), 0.5f, 0.001f);
    bar.SetValue(1.0f);
    EXPECT_NEAR(AudioManager::Instance()->SoundVolume(), 0.8f, 0.001f);
    EXPECT_EQ(RemotePrefsAgent::GetFloat("Sound"), 1.0f);
}
