#include "game/campaign/Mission.h"
#include "tests/support/BuiltContent.h"

#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

namespace
{

/// Runs the whole program unseen, on saved data of its own, and reports how long it takes and how
/// much memory it needs.
void Play(benchmark::State& state, const std::string& script, const std::string& options,
          bool isNewPlayer)
{
    const std::string home = std::filesystem::temp_directory_path() / "drive-bench";
    std::filesystem::remove_all(home);
    std::filesystem::create_directories(home);
    std::ofstream(home + "/script.txt") << script;
    const std::string command = "env HOME=" + home + " XDG_DATA_HOME=" + home +
                                " XDG_CACHE_HOME=" + home + " " GAME " --headless --input " + home +
                                "/script.txt " + options + " >/dev/null 2>&1";
    if (std::system(command.c_str()) != 0) // the first launch makes the saved data
    {
        state.SkipWithError("the game does not run");
        return;
    }
    for (auto _ : state)
    {
        if (isNewPlayer)
        {
            std::filesystem::remove_all(home + "/com.drive.game");
        }
        const auto start = std::chrono::steady_clock::now();
        benchmark::DoNotOptimize(std::system(command.c_str()));
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    rusage use;
    getrusage(RUSAGE_CHILDREN, &use);
    state.counters["MB"] = static_cast<double>(use.ru_maxrss) / 1024.0;
}

/// A new player starts in the first mission. Here they drive round in circles, slowly enough to hit
/// nothing, until the mission's time is almost up.
void PlayAMinute(benchmark::State& state)
{
    std::ostringstream script;
    script << "2.5 hold Up\n3 hold Left\n4.2 release Up\n";
    for (double time = 5.0; time < 60.0; time += 1.5)
    {
        script << time << " hold Up\n" << time + 0.35 << " release Up\n";
    }
    Play(state, script.str(), "--frames 3600", true);
}

/// The mission with the most traffic, whose player waits at the kerb.
void WatchTheBusyTown(benchmark::State& state)
{
    Play(state, "2.5 hold Up\n2.6 release Up\n2.7 hold Space\n",
         "--scene trials/busy-town --frames 3600", true);
}

void StartToTheMenu(benchmark::State& state)
{
    Play(state, "", "--frames 60", false);
}

const std::vector<std::string>& Missions()
{
    static const std::vector<std::string> missions = Mission::List(RepositoryFolder() + "/content");
    return missions;
}

/// Through the menu into a mission, and half a second of it.
void StartToAMission(benchmark::State& state)
{
    const std::string& mission = Missions()[static_cast<std::size_t>(state.range(0))];
    state.SetLabel(mission);
    Play(state, "", "--frames 120 --show " + mission, false);
}

} // namespace

BENCHMARK(PlayAMinute)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(WatchTheBusyTown)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(StartToTheMenu)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(StartToAMission)
    ->DenseRange(0, static_cast<int>(Missions().size()) - 1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);
