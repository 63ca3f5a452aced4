/*
 * Checks that a video advert blocks touches and pauses the audio while it runs, and gives both
 * back however it ends. A scripted mediator sends chosen reports, and a Viewer writes down the
 * outcome announced by the request's events. The menu scene must be open first, because the checks
 * need its AudioManager.
 */
#include "game/economy/VideoAdRequest.h"

#include "engine/RegisterTypes.h"
#include "engine/files/Files.h"
#include "game/RegisterTypes.h"
#include "game/sound/AudioManager.h"
#include "game/ui/touch/DragObserver.h"
#include "tests/sdk/MediationWorld.h"

#include <gtest/gtest.h>

namespace
{

using Kind = device::AdvertKind;
using Report = device::AdvertReport;
using Variant = VideoAdRequest::VideoAdVariant;

/// Writes down how videos end.
struct Viewer : engine::Referable
{
    // The events are static and not tied to one request, so a single viewer hears of each video.
    // Every ending adds a word, and a video that ended twice would leave two.
    Viewer()
    {
        VideoAdRequest::VideoAdCycleCompleted.Add(this, &Viewer::OnCompleted);
        VideoAdRequest::VideoAdCycleCanceled.Add(this, &Viewer::OnCancelled);
        VideoAdRequest::VideoAdCycleFailed.Add(this, &Viewer::OnFailed);
    }
    void OnCompleted(Variant) { diary += "completed "; }
    void OnCancelled(Variant) { diary += "cancelled "; }
    void OnFailed(Variant) { diary += "failed "; }

    std::string diary;
};

/// The menu, with its music.
void OpenMenu(MediationWorld& world)
{
    // The types have to be registered before the scene that names them is loaded.
    engine::RegisterEngineTypes();
    RegisterGameTypes();
    engine::Resources::SetFolders({world.folder.Path()});
    engine::WriteFile(world.folder / "Scenes/menu.scene.json",
                      R"({"objects": [{"name": "Audio", "components": [
                          {"type": "AudioManager"}, {"type": "AudioSource"}]}]})");
    world.test.world.Scenes().Load("menu");
    world.test.Step();
}

} // namespace

TEST(VideoAdRequest, GivesMusicAndTouchesBackHoweverTheNetworkBehaves)
{
    MediationWorld world;
    OpenMenu(world);
    world.Start();
    Viewer viewer;
    ScriptedMediator& client = *world.mediator;
    client.ready = {Kind::Video};
    // Shows one video, plays the given reports and returns the diary.
    const auto watch = [&](std::initializer_list<Report> reports) {
        VideoAdRequest::ShowVideoAdOnly(Variant::EXTRA_STAR);
        EXPECT_TRUE(DragObserver::BlockTouches());
        EXPECT_TRUE(AudioManager::Instance()->Pause());
        for (const Report report : reports)
        {
            client.Tell(Kind::Video, report);
        }
        // Also covers a request that gets no report at all: by now it must have given up by
        // itself.
        world.After(25);
        EXPECT_FALSE(DragObserver::BlockTouches());
        EXPECT_FALSE(AudioManager::Instance()->Pause());
        // Empties the diary while returning it, so the next video starts with a blank page.
        return std::exchange(viewer.diary, {});
    };

    using enum Report;
    EXPECT_EQ(watch({Opened, Rewarded, Closed}), "completed ");
    // The reward may come after the closing and still counts; the repeated reports add no second
    // ending.
    EXPECT_EQ(watch({Opened, Closed, Rewarded, Rewarded, Closed}), "completed ");
    EXPECT_EQ(watch({Opened, Closed}), "cancelled ");
    EXPECT_EQ(watch({}), "failed ") << "it never answers";
    // Leaves no videos with the other network, so a failed showing ends as failed.
    world.other->hasVideos = false;
    // A reward that arrives after the failure must not turn it into a completed video.
    EXPECT_EQ(watch({ShowFailed, Closed, Rewarded}), "failed ");
}
