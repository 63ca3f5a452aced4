/*
 * Checks the two ways of steering the program from outside: the words of its command line and a
 * script that plays input at given times. Options are parsed from words without the program's name
 * in front. The script is read whole when it is made, and each Read then reports what is due by
 * the test world's time, so every Read here follows a Step.
 */
#include "engine/app/Program.h"

#include "engine/app/InputScript.h"
#include "engine/files/Files.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

TEST(ProgramOptions, TakeWhatIsKnownAndExplainWhatIsNot)
{
    const char* words[] = {"--scene", "yard", "--size", "800x600", "--headless", "--frames", "5"};
    const ProgramOptions options = ProgramOptions::Parse(7, words);
    EXPECT_EQ(options.scene, "yard");
    EXPECT_EQ(options.size.height, 600);
    EXPECT_TRUE(options.isHeadless);
    EXPECT_EQ(options.frames, 5);

    // An unknown option, a missing value, a value that is no number and a size without its height
    // all have to throw, not fall back to a default.
    for (const std::vector<const char*>& wrong :
         std::vector<std::vector<const char*>>{{"--fast"},
                                               {"--scene"},
                                               {"--frames", "many"},
                                               {"--size", "800"},
                                               {"--sound", "a.wav"}})
    {
        EXPECT_THROW(ProgramOptions::Parse(static_cast<int>(wrong.size()), wrong.data()),
                     std::invalid_argument)
            << wrong[0];
    }
}

TEST(InputScript, PlaysItsLinesInTime)
{
    const TemporaryFolder folder;
    const std::string file = folder / "play.txt";
    // The times count from the start and not from the line before, and need not be in order: the
    // tap at 0.1 stands below the hold at 0.3 but comes first.
    WriteFile(file, "# as a player would\n0.3 hold Up\n0.1 tap 0.5 0.25\n0.3 picture now.png\n");
    Screen::SetResolution(200, 100, false);
    TestWorld test;
    InputScript script(file);

    EXPECT_TRUE(script.Read().touches.empty());
    test.Step(1, 0.15);
    const InputReport tap = script.Read();
    ASSERT_EQ(tap.touches.size(), 1u);
    // A tap is given in fractions of the screen: 0.5 of 200 and 0.25 of 100 make 100 and 25.
    EXPECT_EQ(tap.touches[0].position, (Vector2{100, 25}));
    // The time is now 0.35, past the lines at 0.3. The tap begun in the last report ends in this
    // one.
    test.Step(1, 0.2);
    const InputReport later = script.Read();
    ASSERT_EQ(later.touches.size(), 1u);
    EXPECT_EQ(later.touches[0].phase, TouchPhase::Ended);
    ASSERT_EQ(later.keys.size(), 1u);
    EXPECT_EQ(later.keys[0].key, Key::Up);
    EXPECT_THAT(script.TakePictures(), testing::ElementsAre("now.png"));
    EXPECT_TRUE(script.HasEnded());

    WriteFile(file, "1 hold Up\n2 jump\n");
    try
    {
        // The constructor has to throw, long before the second line would be due.
        InputScript wrong(file);
        FAIL();
    }
    catch (const std::invalid_argument& error)
    {
        EXPECT_THAT(error.what(), HasSubstr("play.txt:2: there is no action \"jump\""));
    }
}
