#include "engine/core/Background.h"
#include "engine/core/DateTime.h"
#include "engine/core/OnePerWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <optional>
#include <string>

namespace
{

/// An empty home folder with all temporary files, a hidden screen and no sound card.
class Surroundings
{
public:
    Surroundings()
    {
        static const std::filesystem::path temporary = std::filesystem::temp_directory_path();
        std::string path = temporary / "drive-test-XXXXXX";
        if (mkdtemp(path.data()) == nullptr)
        {
            throw std::runtime_error("cannot make a temporary home folder " + path);
        }
        home = path;

        for (const char* name : {"HOME", "TMPDIR", "XDG_CACHE_HOME", "XDG_CONFIG_HOME",
                                 "XDG_DATA_HOME", "XDG_RUNTIME_DIR", "XDG_STATE_HOME"})
        {
            Set(name, home.c_str());
        }
        Set("SDL_VIDEODRIVER", "offscreen");
        Set("SDL_AUDIODRIVER", "dummy");
        Set("ALSOFT_DRIVERS", "null");
    }

    ~Surroundings()
    {
        std::error_code ignored;
        std::filesystem::remove_all(home, ignored);
    }

private:
    static void Set(const char* name, const char* value) { setenv(name, value, true); }

    std::filesystem::path home;
};

/// Gives each test surroundings of its own, and lets nothing of it stay for the next one.
class CleanStart final : public testing::EmptyTestEventListener
{
    void OnTestStart(const testing::TestInfo&) override
    {
        surroundings.emplace();
        engine::SetBackgroundAtOnce(true); // frames are counted, not seconds
        engine::DateTime::SetClock([now = engine::DateTime::Of(2024, 6, 1, 12)]() mutable {
            return now = now + engine::TimeSpan::FromSeconds(0.001); // who asks later is told so
        });
    }
    void OnTestEnd(const testing::TestInfo&) override
    {
        engine::EndWhatServedTheWorld(); // of tests without a world
        engine::DateTime::SetClock({});
        surroundings.reset();
    }

    std::optional<Surroundings> surroundings;
};

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new CleanStart);
    return RUN_ALL_TESTS();
}
