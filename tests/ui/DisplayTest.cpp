/*
 * Checks what the displays of the interface show: labels, laid out text, running counts and bars.
 * Apart from the table of formats, which calls a static method, the tests build an object from
 * JSON, set a value and read the font, the label or the scale of the transform. Counts and bars
 * move over time and need frames to arrive, while label texts and line breaks are there at once.
 * Zones listens to a bar and writes down the zones it reports.
 */
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteFont.h"
#include "game/ui/displays/BarProgress.h"
#include "game/ui/displays/DisplayItemCount.h"
#include "game/ui/displays/Label.h"
#include "game/ui/displays/exSpriteFontLayout.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Zones : Referable
{
    explicit Zones(BarProgress& bar) { bar.ZoneChanged.Add(this, &Zones::HandleZoneChanged); }

    // Zones are joined as digits, so one string shows their order and any repeat.
    void HandleZoneChanged(int zone) { text += std::to_string(zone); }

    std::string text;
};

} // namespace

TEST(Labels, WriteNumbersAndTimes)
{
    using enum Label::TextFormat;
    struct Case
    {
        Label::TextFormat format;
        const char* text;
        const char* shown;
    };
    // 75.5 seconds are one minute and 15.50 seconds. A text that is no number, such as abc, passes
    // through unchanged.
    const Case cases[] = {
        {Time, "75.5", "1:15.50"},
        {Time, "0", "0:00.00"},
        {Int, "007", "7"},
        {Int, "abc", "abc"},
        {Float, "3.14159", "3.14"},
        {IntCommaSeparated, "1234567", "1,234,567"},
        {IntCommaSeparated, "-1234", "-1,234"},
        {Default, "x 1", "x 1"},
    };
    for (const Case& entry : cases)
    {
        EXPECT_EQ(Label::FormatText(entry.text, entry.format), entry.shown);
    }
}

TEST(Labels, ShrinkLongTextsOnly)
{
    GameScene scene(R"({"name": "Text", "components": [{"type": "SpriteFont", "size": 50},
        {"type": "Label", "scaleToArea": true, "limitBoxSize": [30, 30]}]})");
    // As another object's first frame may do.
    Label& label = SceneObject::Create("Early").AddComponent<Label>();
    // The font is added after the label and no frame has passed, so SetText has to find it by
    // itself.
    SpriteFont& font = label.Object().AddComponent<SpriteFont>();
    label.scaleToArea = true;
    label.SetText("a text that is much too long for its box");
    EXPECT_LT(font.Scale().x, 0.9f);
    EXPECT_NEAR(font.Bounds().size.x, label.limitBoxSize.x, 0.1f);
    scene.Step();
    // A short text must bring the scale back to 1: the shrinking of the long text may not stay,
    // nor may the text be enlarged to fill the box.
    label.SetText("a");
    EXPECT_EQ(font.Scale(), Vector2(1, 1));
}

TEST(TextLayout, BreaksLinesBetweenWords)
{
    GameScene scene(R"({"name": "Text", "components": [
        {"type": "SpriteFont", "size": 50}, {"type": "exSpriteFontLayout", "maxRows": 1}]})");
    exSpriteFontLayout& layout = scene.Get<exSpriteFontLayout>("Text");
    layout.SetText("mmm");
    const float word = scene.Get<SpriteFont>("Text").BoundingWidth() * 10;
    // Four words cannot fit into the width of 3.9. Filling the first line as far as possible would
    // leave one word over, so the words are split two and two.
    layout.MaxWidth = word * 3.9f;
    layout.SetText("mmm mmm mmm mmm");
    EXPECT_EQ(layout.Text(), "mmm mmm \nmmm mmm") << "no last word stands alone";
    EXPECT_EQ(layout.Rows(), 2);
    // Two rows where maxRows allows one halve the scale.
    EXPECT_EQ(layout.SetFontScale(), Vector2(0.5f, 0.5f));
}

TEST(Counts, RunToTheirValueAndBeat)
{
    GameScene scene(R"({"name": "Coins", "components": [{"type": "SpriteFont"}, {"type": "Label"},
        {"type": "DisplayItemCount", "displayFormat": "x{0}"}]})");
    DisplayItemCount& coins = scene.Get<DisplayItemCount>("Coins");
    Label& label = scene.Get<Label>("Coins");
    coins.SetCount(1000);
    EXPECT_EQ(coins.Count(), 1000);
    // Count gives the new value at once, while the label starts from the old one and catches up
    // over the next frames.
    EXPECT_EQ(label.Text(), "x0");
    scene.Step(8);
    EXPECT_NE(label.Text(), "x1000");
    EXPECT_NEAR(coins.Transform().LocalScale().x, 1.25f, 0.02f);
    scene.Step(25);
    EXPECT_EQ(label.Text(), "x1000");
    EXPECT_EQ(coins.Transform().LocalScale().x, 1);
}

TEST(Bars, TellTheirZonesOnce)
{
    GameScene scene(R"({"name": "Bar", "components": [{"type": "Sprite", "colour": "#0000ff"},
        {"type": "BarProgress", "bar": ".", "barSprite": ".", "colorZones": [
            {"changeValue": 0.3, "color": "#00ff00"}, {"changeValue": 0.7, "color": "#ff0000"}]}]})");
    BarProgress& bar = scene.Get<BarProgress>("Bar");
    const Zones zones(bar);
    // 0.1 lies in the zone the bar starts in and tells nothing; 0.5 gives 1, 0.8 gives 2, 2.0 is
    // cut to a full bar in the same zone, and the last 0.1 goes straight to 0. Setting the same
    // progress 100 times must not tell a zone again.
    for (const float progress : {0.1f, 0.5f, 0.8f, 2.0f, 0.1f})
    {
        for (int frame = 0; frame < 100; ++frame)
        {
            bar.SetProgress(progress);
            scene.Step();
        }
        EXPECT_NEAR(bar.Transform().LocalScale().x, std::min(progress, 1.0f), 0.01f);
    }
    EXPECT_EQ(zones.text, "120");
    // Below the first changeValue the bar has its own blue again.
    EXPECT_NEAR(scene.Get<Sprite>("Bar").Colour().b, 1, 0.01f);
}
