/*
 * Tests the host that lets plain objects run routines, receive updates and ask for delayed calls.
 * Routines and callbacks write into a diary, so the expected string shows both what ran and in
 * which order. Core has to be initialized before the host is fetched, and stepping the world moves
 * everything forward.
 */
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/host/TesselHostService.h"
#include "framework/host/Waits.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;

namespace
{

// Writes one "w" per frame. The diary is held by reference and has to outlive the routine.
engine::Routine Work(std::string& diary, int frames)
{
    for (int frame = 0; frame < frames; ++frame)
    {
        diary += "w";
        co_await engine::NextFrame();
    }
}

struct HostListener : engine::Referable
{
    void OnUpdate() { ++updates; }
    void OnProgress(float value) { progress = value; }
    int updates = 0;
    float progress = 0;
};

engine::Routine Leave(HostListener& listener, bool& hasLeft)
{
    const auto wait = WaitForSceneUnload("menu");
    // Subscribed before the wait begins, because the routine is suspended at the next line and
    // could not do it later.
    wait->ProgressChangedTo.Add(&listener, &HostListener::OnProgress);
    co_await wait;
    hasLeft = true;
}

} // namespace

TEST(TesselHost, RunsRoutinesOfPlainObjectsAcrossScenes)
{
    FrameworkWorld world;
    Core::Initialize();
    const engine::Ref<ITesselHostService> host = Core::TesselHost();
    std::string diary;
    HostListener listener;
    host->Update.Add(&listener, &HostListener::OnUpdate);

    host->StartFibrel(Work(diary, 2), [&] { diary += "!"; });
    const auto stopped = host->StartFibrel(Work(diary, 9), [&] { diary += "never"; });
    // Each routine runs up to its first wait within StartFibrel, so both have written once before
    // any step.
    EXPECT_EQ(diary, "ww");
    host->StopFibrel(stopped);
    world.Step(4);
    // The first routine adds its second "w" and then its closing "!". The stopped one adds
    // nothing, and its callback is not run either.
    EXPECT_EQ(diary, "www!");
    EXPECT_EQ(listener.updates, 4);

    Core::Deinitialize();
    // The service ends with Core, and the reference held here turns null.
    EXPECT_EQ(host, nullptr);
}

TEST(TesselHost, RoutinesWaitForScenes)
{
    FrameworkWorld world;
    Core::Initialize();
    HostListener listener;
    bool hasLeft = false;
    Core::TesselHost()->StartFibrel(Leave(listener, hasLeft));
    EXPECT_FALSE(hasLeft);
    world.Step(2);
    EXPECT_TRUE(hasLeft);
    EXPECT_EQ(listener.progress, 1);
}

TEST(TesselHost, CallsBackLater)
{
    FrameworkWorld world;
    Core::Initialize();
    const engine::Ref<ITesselHostService> host = Core::TesselHost();
    std::string diary;
    // Stops game time, so that only the realtime calls can come due.
    engine::Time::SetScale(0);
    host->InvokeAfter([&] { diary += "game "; }, 0.03f);
    host->InvokeAfterRealtime([&] { diary += "real "; }, 0.03f);
    host->InvokeAfterRealtime([&] { diary += "soon "; }, 0);
    const auto cancelled = host->InvokeAfter([&] { diary += "never "; }, 0);
    host->CancelInvokeAfter(cancelled);
    EXPECT_EQ(diary, "");
    world.Step();
    // Even a delay of zero waits for the next step instead of calling back at once.
    EXPECT_EQ(diary, "soon ");
    world.Step(3);
    EXPECT_EQ(diary, "soon real ");
    engine::Time::SetScale(1);
    world.Step(3);
    EXPECT_EQ(diary, "soon real game ");

    engine::LogCapture log;
    host->CancelInvokeAfter(cancelled);
    // Cancelling the same call twice is harmless but leaves a warning.
    EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u);
}
