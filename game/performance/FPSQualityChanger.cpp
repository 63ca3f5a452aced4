/*
 * Lowers the performance class on a first run, by memory and then by the average frame rate.
 * Initialize checks the memory and subscribes to the scene events; these start one test for the
 * menu and one for the level. During a test OnFrame adds up frame rates, the routine FPS turns
 * them into samples, and Judge compares their average with the manager's thresholds. The end of
 * the level test, or a choice by the player, sets the state to FirstRunDone.
 */
#include "game/performance/FPSQualityChanger.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/performance/AndroidQualityChangeManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/scenes/VantorSceneManager.h"

#include <algorithm>

using Performance::DevicePerformance;
using VorurazIvoz::Util;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

AndroidQualityChangeManager& Manager()
{
    return AndroidQualityChangeManager::Instance();
}

} // namespace

void FPSQualityChanger::OnFirstFrame()
{
    Manager().Init();
    // Init may be done at once or only later. In the first case the event isn't waited for, in the
    // second it calls Initialize, which takes its handler off again.
    if (Manager().IsInitialized())
    {
        Initialize();
    }
    else
    {
        Manager().IsInitializedEvent.Add(this, &FPSQualityChanger::Initialize);
    }
}

void FPSQualityChanger::Initialize()
{
    AndroidQualityChangeManager& manager = Manager();
    DevicePerformance& device = DevicePerformance::Instance();
    manager.IsInitializedEvent.Remove(this, &FPSQualityChanger::Initialize);

    const FirstRunState state = manager.GetFirstRunState();
    if (state == FirstRunState::FirstRunNotInGame)
    {
        // The measurement itself was too much for the device the last time.
        device.SetPerformanceClass(manager.slowQualityName);
        manager.ChangeFirstRunState(FirstRunState::FirstRunDone);
        return;
    }
    if (state == FirstRunState::FirstRun)
    {
        // The slow limit is asked first, so a device that falls under both limits ends up slow and
        // not medium.
        if (Util::IsLoMemory(manager.thresholds.RAM_MemoryToSlowPerformance))
        {
            device.SetPerformanceClass(manager.slowQualityName);
        }
        else if (Util::IsLoMemory(manager.thresholds.RAM_MemoryToMediumPerformance))
        {
            device.SetPerformanceClass(manager.mediumQualityName);
        }
    }
    // The tests choose only the slow or the medium class, so a device that is already at slow or
    // below has nothing to gain from them.
    if (!manager.RunFPSMesurement() || device.ClassSlowerEqual(manager.slowQualityName))
    {
        return;
    }
    // Marks that measuring is under way. OnDestroy turns it back into FirstRun, and a finished
    // level test into FirstRunDone. A start that still finds the mark therefore follows a run that
    // broke off, and Initialize goes straight to slow.
    manager.ChangeFirstRunState(FirstRunState::FirstRunNotInGame);
    VantorSceneManager::LoadSceneStarted.Add(this, &FPSQualityChanger::HandleLoadSceneStarted);
    VantorSceneManager::LoadSceneFinished.Add(this, &FPSQualityChanger::HandleLoadSceneFinished);
}

void FPSQualityChanger::HandleLoadSceneStarted(const std::string&)
{
    // Loading says nothing about the frame rate. A test that it cuts short comes again.
    StopRoutine(test);
    StopRoutine(sampling);
    ResetCount();
}

void FPSQualityChanger::HandleLoadSceneFinished(const std::string& sceneName)
{
    if (sceneName == VantorSceneManager::MenuSceneName())
    {
        Begin(StartMemuTest());
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Taken off before it is added, so that the handler is there once even if the same level
        // object is met after several loads.
        level->VehicleLoaded.Remove(this, &FPSQualityChanger::HandleGameStarted);
        level->VehicleLoaded.Add(this, &FPSQualityChanger::HandleGameStarted);
    }
}

void FPSQualityChanger::HandleGameStarted()
{
    GameManager::Instance()->VehicleLoaded.Remove(this, &FPSQualityChanger::HandleGameStarted);
    Begin(StartGameTest());
}

void FPSQualityChanger::OnDestroy()
{
    if (Manager().GetFirstRunState() == FirstRunState::FirstRunNotInGame)
    {
        Manager().ChangeFirstRunState(FirstRunState::FirstRun);
    }
}

// --- The tests

void FPSQualityChanger::Begin(engine::Routine newTest)
{
    StopRoutine(test);
    test = StartRoutine(std::move(newTest));
}

engine::Routine FPSQualityChanger::StartMemuTest()
{
    co_await engine::RealSeconds(2);
    mesureFPS = true;
    sampling = StartRoutine(FPS());
    co_await engine::RealSeconds(1);
    Judge(Manager().thresholds.minFPSInMenuToSlowQuality,
          Manager().thresholds.minFPSInMenuToMediumQuality);
}

engine::Routine FPSQualityChanger::StartGameTest()
{
    // Frames count from here, but sampling begins eight seconds later. The first sample is thus
    // the mean over that whole wait, and weighs as much as each half-second sample after it.
    mesureFPS = true;
    co_await engine::RealSeconds(8);
    sampling = StartRoutine(FPS());
    co_await engine::RealSeconds(1);
    // A class below this level, for instance after the menu test has lowered it, isn't judged a
    // second time.
    if (DevicePerformance::Instance().PerformanceClass() >= Manager().maxPerformanceLevel)
    {
        engine::LogError(engine::Format(
            "+++++++++++++++++++++ Initialize - StartGameTest averageFPS?{0} +++++++++++++++++++",
            averageFPS));
        Judge(Manager().thresholds.minFPSToChangeQuality,
              Manager().thresholds.minFPSToMediumQuality);
    }
    mesureFPS = false;
    // Without these handlers later loads start no further tests: the level test is the last one.
    VantorSceneManager::LoadSceneStarted.Remove(this, &FPSQualityChanger::HandleLoadSceneStarted);
    VantorSceneManager::LoadSceneFinished.Remove(this, &FPSQualityChanger::HandleLoadSceneFinished);
    Manager().ChangeFirstRunState(FirstRunState::FirstRunDone);
}

void FPSQualityChanger::Judge(float minForMedium, float minForFast)
{
    mesureFPS = false;
    if (Manager().GetFirstRunState() == FirstRunState::FirstRunDone)
    {
        return; // the player has chosen meanwhile
    }
    DevicePerformance& device = DevicePerformance::Instance();
    // With limits of 20 and 30, an average of 15 gives slow, 25 gives medium, and exactly 30
    // leaves the class as it is.
    if (averageFPS < minForMedium)
    {
        device.SetPerformanceClass(Manager().slowQualityName);
    }
    else if (averageFPS < minForFast)
    {
        device.SetPerformanceClass(Manager().mediumQualityName);
    }
    ResetCount();
}

// --- Measuring

void FPSQualityChanger::OnFrame()
{
    const float seconds = engine::Time::UnscaledDelta();
    // The unscaled time keeps a slowed or paused game from distorting the rate; a frame of zero
    // length would divide by zero.
    if (mesureFPS && seconds > 0.0f)
    {
        accum += 1.0f / seconds;
        ++frames;
    }
}

engine::Routine FPSQualityChanger::FPS()
{
    constexpr double frequency = 0.5; // s
    while (mesureFPS)
    {
        TakeSample();
        co_await engine::RealSeconds(frequency);
    }
}

void FPSQualityChanger::TakeSample()
{
    if (frames == 0)
    {
        return;
    }
    // Must be read before accum and frames are set back. Frames of 0.02 s and 0.04 s add 50 and
    // 25, which makes 37.5.
    const float fps = Fps();
    const auto samplesBefore = static_cast<float>(secondsCounter++);
    accum = 0.0f;
    frames = 0;
    // Running mean without a list of samples: after two samples with a mean of 35, a third of 50
    // gives (50 + 35 * 2) / 3 = 40.
    averageFPS = (fps + averageFPS * samplesBefore) / (samplesBefore + 1.0f);
    // Zero stands for "no sample yet"; without this case the minimum would stay at zero for good.
    minFPS = minFPS == 0.0f ? fps : std::min(minFPS, fps);
    maxFPS = std::max(maxFPS, fps);
}

void FPSQualityChanger::ResetCount()
{
    accum = 0.0f;
    frames = 0;
    secondsCounter = 0;
    averageFPS = 0.0f;
    minFPS = 0.0f;
    maxFPS = 0.0f;
}
