#include "engine/core/Background.h"

#include <fnmatch.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <string>
#include <vector>

namespace
{

/// An empty home folder, a hidden screen and no sound card, for as long as the tests run.
class Surroundings
{
public:
    Surroundings()
    {
        std::string path = std::filesystem::temp_directory_path() / "drive-test-XXXXXX";
        if (mkdtemp(path.data()) == nullptr)
        {
            throw std::runtime_error("cannot make a temporary home folder " + path);
        }
        home = path;

        for (const char* name : {"HOME", "XDG_CACHE_HOME", "XDG_CONFIG_HOME", "XDG_DATA_HOME",
                                 "XDG_RUNTIME_DIR", "XDG_STATE_HOME"})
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

/// Whether one of the patterns, with colons between them, fits a test's name.
bool FitsOne(std::string_view patterns, const std::string& name)
{
    std::istringstream list{std::string(patterns)};
    for (std::string pattern; std::getline(list, pattern, ':');)
    {
        if (fnmatch(pattern.c_str(), name.c_str(), 0) == 0)
        {
            return true;
        }
    }
    return false;
}

/// The names of the tests that --gtest_filter lets through: some patterns, then "-" and others.
std::vector<std::string> ChosenTests()
{
    const std::string filter = testing::GTEST_FLAG(filter);
    const std::size_t minus = std::min(filter.find('-'), filter.size());
    const std::string wanted = minus > 0 ? filter.substr(0, minus) : "*";
    const std::string unwanted = filter.substr(std::min(minus + 1, filter.size()));

    std::vector<std::string> names;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int suite = 0; suite < all.total_test_suite_count(); ++suite)
    {
        const testing::TestSuite& tests = *all.GetTestSuite(suite);
        for (int test = 0; test < tests.total_test_count(); ++test)
        {
            const std::string name =
                std::string(tests.name()) + "." + tests.GetTestInfo(test)->name();
            if (FitsOne(wanted, name) && !FitsOne(unwanted, name))
            {
                names.push_back(name);
            }
        }
    }
    return names;
}

int RunHere()
{
    const Surroundings surroundings;
    engine::SetBackgroundAtOnce(true); // frames are counted, not seconds
    return RUN_ALL_TESTS();
}

/// The game's managers live as long as the process, so each test has one of its own.
int RunEachInItsOwnProcess(const std::vector<std::string>& names)
{
    std::vector<std::string> failed;
    for (const std::string& name : names)
    {
        std::cout.flush();
        const pid_t child = fork();
        if (child == 0)
        {
            testing::GTEST_FLAG(filter) = name;
            std::exit(RunHere());
        }
        int status = -1;
        if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0)
        {
            failed.push_back(name);
        }
    }
    std::cout << '\n'
              << names.size() - failed.size() << " passed, " << failed.size() << " failed\n";
    for (const std::string& name : failed)
    {
        std::cout << "  " << name << '\n';
    }
    return failed.empty() ? 0 : 1;
}

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    if (testing::GTEST_FLAG(list_tests))
    {
        return RUN_ALL_TESTS();
    }
    const std::vector<std::string> names = ChosenTests();
    return names.size() > 1 ? RunEachInItsOwnProcess(names) : RunHere();
}
