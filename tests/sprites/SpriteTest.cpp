/*
 * Covers sprites, their atlases and fonts, text layout, animations and clipping by their numbers,
 * without looking at a drawn picture. The fixture registers the engine types, points Resources at
 * the built content and captures the log, since several tests count errors as well as results.
 * Layout tests set a text and a greatest width and then ask for lines and sizes, while the damage
 * tests feed broken files to the loaders, which have to refuse them or cope.
 */
#include "engine/sprites/Sprite.h"

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "engine/sprites/Font.h"
#include "engine/sprites/SpriteAnimation.h"
#include "engine/sprites/SpriteBorder.h"
#include "engine/sprites/SpriteClipping.h"
#include "engine/sprites/SpriteFont.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class SpriteTest : public testing::Test
{
protected:
    SpriteTest()
    {
        RegisterEngineTypes();
        Resources::SetFolders({BuiltContentFolder()});
    }

    TestWorld test;
    LogCapture log;
};

} // namespace

TEST_F(SpriteTest, SizesArePixelsAndATenthOfThemInTheWorld)
{
    Sprite& star = test.Add<Sprite>("Star");
    star.SetFrame("star");
    EXPECT_EQ(star.Width(), 200.0f);
    // 200 pixels are 20 units, and the bounds are given as centre and size.
    EXPECT_EQ(star.Bounds(), (Bounds{{}, {20, 20, 0}}));

    star.SetWidth(100);
    star.SetScale({1.0f, 0.5f});
    star.SetAnchor(SpriteAnchor::BottomLeft);
    star.Transform().SetPosition({100, 0, 5});
    // The width of 100 gives 10 units; the height stays 200 and is halved by the scale, which
    // gives 10 as well. With its bottom left corner at 100, 0 the sprite has its centre at 105, 5.
    EXPECT_EQ(star.Bounds(), (Bounds{{105, 5, 5}, {10, 10, 0}}));

    SpriteBorder& panel = test.Add<SpriteBorder>("Panel");
    panel.SetWidth(1500);
    panel.SetHeight(800);
    EXPECT_EQ(panel.Bounds().size, (Vector3{150, 80, 0}));
    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
}

TEST_F(SpriteTest, WhatIsMissingGivesOneErrorAndAStandIn)
{
    for (int count = 0; count < 3; ++count)
    {
        Sprite& sprite = test.Add<Sprite>();
        sprite.SetFrame("unicorn");
        EXPECT_GT(sprite.Bounds().size.x, 0.0f);
    }
    // Three sprites ask for the same missing frame, but it is reported once, so a frame asked for
    // again and again does not flood the log.
    ASSERT_EQ(log.Texts(LogKind::Error).size(), 1u);
    EXPECT_EQ(log.Texts(LogKind::Error)[0], "the atlas Interface has no frame \"unicorn\"");
}

TEST_F(SpriteTest, DamagedAtlasesAndFontsAreRefused)
{
    const TemporaryFolder folder;
    Resources::SetFolders({folder.Path()});
    WriteFile(folder / "outside.png", Texture(8, 8).ToPng());
    // The frame starts at 4 and is 5 wide, so it ends at 9, outside a picture of 8.
    WriteFile(folder / "outside.atlas.json",
              R"({"width": 8, "height": 8,
                  "frames": [{"name": "a", "area": [4, 0, 5, 8], "border": [0, 0, 0, 0]}]})");
    // Has neither a width nor a height.
    WriteFile(folder / "bare.atlas.json", R"({"frames": []})");
    WriteFile(folder / "noise.ttf", std::string(5000, 'x'));
    // A valid signature for a font, with nothing behind it.
    WriteFile(folder / "short.ttf", "OTTO");
    EXPECT_EQ(Resources::Load<SpriteAtlas>("outside"), nullptr);
    EXPECT_EQ(Resources::Load<SpriteAtlas>("bare"), nullptr);
    EXPECT_EQ(Resources::Load<Font>("noise"), nullptr);
    EXPECT_EQ(Resources::Load<Font>("short"), nullptr);
    // One error for each of the four files.
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 4u);

    // The description is in order this time, but no picture lies beside it, so the atlas loads and
    // its picture is replaced.
    WriteFile(folder / "lost.atlas.json",
              R"({"width": 8, "height": 8,
                  "frames": [{"name": "a", "area": [0, 0, 8, 8], "border": [0, 0, 0, 0]}]})");
    const SpriteFrame& lost = SpriteAtlas::FrameOf(Resources::Load<SpriteAtlas>("lost"), "a");
    EXPECT_NE(lost.Picture().texture, nullptr) << "something stands in for the picture";
    // Asking again must not report the missing picture a second time.
    lost.Picture();
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 5u);
}

TEST_F(SpriteTest, ATextMeasuresItselfLetterByLetter)
{
    SpriteFont& font = test.Add<SpriteFont>("Text");
    font.SetSize(50);
    font.SetText("Łódź 12");
    const std::vector<Rect> rects = font.CharacterRects();
    // Ł, ó and ź take two bytes each, so the 7 characters give 10 rectangles. Later bytes of a
    // character have no width, so the widths still add up to that of the text.
    ASSERT_EQ(rects.size(), font.Text().size()) << "one for each byte";
    EXPECT_EQ(rects[1].width, 0.0f) << "the second byte of Ł";
    float sum = 0;
    for (const Rect& rect : rects)
    {
        sum += rect.width;
    }
    EXPECT_NEAR(sum / SpritePlane::pixelsPerUnit, font.BoundingWidth(), 1e-3f);
    EXPECT_TRUE(font.Font().HasCharacter(U'Ł'));
    EXPECT_FALSE(font.Font().HasCharacter(U'\u4E00'));

    const float lineHeight = font.BoundingHeight();
    font.SetText("one two\nthree");
    EXPECT_EQ(font.LineCount(), 2);
    // Slightly less than twice, as two lines need not be exactly double the height of one.
    EXPECT_GT(font.BoundingHeight(), lineHeight * 1.9f);
    font.SetMultiLine(false);
    EXPECT_EQ(font.LineCount(), 1);
    // The spare pixel keeps rounding from breaking a line that just fits.
    font.SetMaxWidth(font.Measure("two three").width + 1.0f);
    EXPECT_EQ(font.LineCount(), 2) << "one / two three";
    font.SetMaxWidth(1.0f);
    // The words have 3 + 3 + 5 = 11 letters, and the two blanks take no line of their own.
    EXPECT_EQ(font.LineCount(), 11) << "a letter a line, blanks hang over";
}

TEST_F(SpriteTest, NoLastWordStandsAlone)
{
    SpriteFont& font = test.Add<SpriteFont>("Text");
    const float width = font.Measure("one two three four").width;
    font.SetMaxWidth(width + 1.0f);
    // Filling the first line would put four words on it and leave "five" alone. A width below 0.8
    // of those four words shows that a word has moved down to join it.
    const TextLayout layout = font.Measure("one two three four five");
    EXPECT_EQ(layout.lineCount, 2);
    EXPECT_LT(layout.width, width * 0.8f);

    const TextLayout sentences = font.Measure("One. Two three four.");
    // Letter 5 is the T of "Two", after "One." and a blank, and lines count from 0.
    EXPECT_EQ(sentences.letters[5].line, 1) << "each has its line";
}

TEST_F(SpriteTest, AnimationsStepThroughTheirFramesAndEnd)
{
    SpriteAnimation& animation = test.Add<SpriteAnimation>("Star");
    const Ref<Sprite> sprite = animation.GetComponent<Sprite>();
    // Ten frames a second, so each lasts 0.1 s, and the clip does not repeat.
    animation.clips = {{"lose", nullptr, {"star-empty", "star", "coin"}, 10.0f, false}};
    animation.SetFrame(1);
    EXPECT_EQ(sprite->Frame(), "star");
    EXPECT_FALSE(animation.IsPlaying());

    animation.Play("lose");
    EXPECT_EQ(sprite->Frame(), "star-empty");
    // 0.15 s lies in the second frame, which lasts from 0.1 to 0.2 s.
    test.Step(1, 0.15);
    EXPECT_EQ(sprite->Frame(), "star");
    // At 0.45 s the clip of 0.3 s is over: the last frame stays and playing ends.
    test.Step(2, 0.15);
    EXPECT_EQ(sprite->Frame(), "coin");
    EXPECT_FALSE(animation.IsPlaying());
}

TEST(SpriteShape, ClippingKeepsOnlyWhatLiesInsideWithItsPartOfThePicture)
{
    SpriteShape shape;
    shape.Add({0, 0, 10, 10}, {nullptr, {0, 0, 1, 1}}, Colour::White());
    // Moves the shape, which runs from 0 to 10, to -5 to 5, so the clipping area, which ends at 0,
    // cuts it in half.
    const Matrix pose = Matrix::Pose({-5, 0, 0}, Quaternion(), Vector3::One());

    const SpriteShape left = shape.Clipped({-100, -100, 100, 200}, pose);
    ASSERT_EQ(left.Pieces().size(), 1u);
    float right = 0;
    float textureRight = 0;
    for (const SpriteShape::Corner& corner : left.Pieces()[0].corners)
    {
        right = std::max(right, corner.position.x);
        textureRight = std::max(textureRight, corner.textureCoordinate.x);
    }
    // The result stays in the shape's own coordinates: the cut at 0 is 5 there, and half of the
    // picture is left.
    EXPECT_FLOAT_EQ(right, 5.0f);
    EXPECT_FLOAT_EQ(textureRight, 0.5f);
    EXPECT_TRUE(shape.Clipped({50, 50, 10, 10}, pose).Pieces().empty());
}

TEST_F(SpriteTest, ADamagedFontIsRefusedOrCanBeDrawn)
{
    const Bytes whole = Font::Default().File();
    // Loads a damaged font and then measures and draws the printable ASCII characters, pairing
    // each with the next. A runtime_error counts as refusal; any other exception or a crash fails
    // the test, which therefore needs no EXPECT.
    const auto tryIt = [](Bytes file) {
        try
        {
            Font font(std::move(file));
            for (char32_t character = U' '; character <= U'~'; ++character)
            {
                font.Advance(character, character + 1);
                font.Draw(character);
            }
        }
        catch (const std::runtime_error&) // it is refused
        {
        }
    };
    // A fixed seed gives the same damage on every run, so a failure can be repeated.
    Random random(7);
    const auto placeUpTo = [&](std::size_t end) {
        return static_cast<std::size_t>(random.Int(0, static_cast<int>(end)));
    };
    constexpr std::size_t tableList = 300; // bytes, with the header
    for (int damage = 0; damage < 30; ++damage)
    {
        // Half of the damage falls on the first 300 bytes, where the table list stands; spread
        // over the whole file it would seldom hit them.
        for (const std::size_t end : {whole.size(), tableList})
        {
            Bytes file = whole;
            // The change is never 0, so the byte really differs. The index relies on Int staying
            // below its upper bound.
            file[placeUpTo(end)] ^= static_cast<std::uint8_t>(random.Int(1, 256));
            tryIt(file);
            // The copy that is already damaged is cut short as well, possibly down to nothing.
            file.resize(placeUpTo(end));
            tryIt(file);
        }
    }
    constexpr std::size_t records = 12;
    // The table count is a 16-bit number at byte 4 with its high byte first, so byte 5 is enough
    // for up to 255 tables.
    const std::size_t tables = whole[5];
    for (std::size_t table = 0; table < tables; ++table)
    {
        // A record of 16 bytes holds tag, checksum, offset and length, four bytes each. For table
        // 2 it starts at 12 + 32 = 44, with the checksum at 48 and the length at 56.
        const std::size_t record = records + table * 16;
        Bytes file = whole;
        std::fill_n(file.begin() + record + 12, 4, 0); // its length
        tryIt(file);
        // An empty table has a checksum of 0, so with both cleared the record agrees with itself,
        // and comparing sums no longer reveals the damage.
        std::fill_n(file.begin() + record + 4, 4, 0); // and the sum that goes with it
        tryIt(file);
    }
}
