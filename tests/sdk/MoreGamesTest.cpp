/*
 * Opens, uses and closes the window of further games by way of its provider, while the scripted
 * promotion world supplies the list and the pictures. The provider reports the end or a failure,
 * the window reports its opening, and the class below writes both into one diary, which is emptied
 * by reading. Frames have to pass between the request and the opening, because the pictures are
 * fetched first. Tests that want other pictures set up the answers before Start.
 */
#include "device/Phone.h"
#include "engine/gui/Canvas.h"
#include "engine/gui/LayoutGroup.h"
#include "engine/gui/RectTransform.h"
#include "engine/scene/Transform.h"
#include "sdk/crosspromo/moregames/AppBanner.h"
#include "sdk/crosspromo/moregames/AppIcon.h"
#include "sdk/crosspromo/moregames/PellorMoreGamesWindowManager.h"
#include "sdk/crosspromo/moregames/QVMoreGamesProvider.h"
#include "tests/sdk/PromotionWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class MoreGames : public PromotionWorld
{
public:
    // The events belong to the provider and the window themselves, so they can be subscribed to
    // only after the base class has started the SDK and both are found.
    void Start()
    {
        PromotionWorld::Start();
        provider = Find<QVMoreGamesProvider>();
        window = Find<PellorMoreGamesWindowManager>();
        provider->EndOfMoreGamesEvent.Add(this, &MoreGames::OnEnd);
        provider->AdFailEvent.Add(this, &MoreGames::OnFail);
        window->MoreGamesOpened.Add(this, &MoreGames::OnOpen);
    }

    /// The applications in the order in which they are shown.
    std::string Apps() const
    {
        std::string apps;
        for (const Ref<AppIcon>& app : FindAll<AppIcon>())
        {
            // Cuts off the ten characters of the common prefix: com.drive.tram becomes "tram ". An
            // id shorter than that would make substr throw std::out_of_range.
            apps += app->AppId().substr(std::string("com.drive.").size()) + " ";
        }
        return apps;
    }

    std::string Diary() { return std::exchange(diary, {}); }

    Ref<QVMoreGamesProvider> provider;
    Ref<PellorMoreGamesWindowManager> window;

private:
    void OnEnd() { diary += "end "; }
    void OnFail() { diary += "fail "; }
    void OnOpen() { diary += "open "; }

    std::string diary;
};

} // namespace

TEST(MoreGames, OpensWithTheFirstPictureAndCloses)
{
    device::Phone::Current().installedApps = {"com.drive.harbour"};
    MoreGames games;
    games.Start();
    EXPECT_EQ(games.provider->CountMoreGamesAppsToShow(), 3);
    EXPECT_TRUE(games.provider->ShowMoreGames("menu"));
    // No frame has passed since the first request, so a second one is refused even while the
    // window is still on its way.
    EXPECT_FALSE(games.provider->ShowMoreGames("menu"));
    games.test.Step(60);
    EXPECT_EQ(games.Diary(), "open ");
    EXPECT_EQ(games.Apps(), "tram garage harbour ") << "those on the device last";
    EXPECT_EQ(games.window->banner->AppId(), "com.drive.tram");

    // After these 1050 frames the banner has moved on by one, from tram to garage, the order in
    // which the applications are listed.
    games.test.Step(21 * 50);
    EXPECT_EQ(games.window->banner->AppId(), "com.drive.garage");

    // Hits the banner. The address opened must belong to garage, which is shown now, and not to
    // tram, which was there at the opening.
    games.Tap({640, 410});
    const auto& opened =
        std::static_pointer_cast<RecordingAddressOpener>(games.test.world.Outside().addresses)
            ->opened;
    ASSERT_EQ(opened.size(), 1u);
    EXPECT_EQ(opened[0], "market://details?id=com.drive.garage");

    games.Tap({945, 580}); // the cross
    EXPECT_EQ(games.Diary(), "end ");
    EXPECT_EQ(games.Apps(), "");
    EXPECT_FALSE(QVMoreGamesProvider::IsShowed());
}

TEST(MoreGames, FailsWhenNotASinglePictureComes)
{
    MoreGames games;
    for (const char* game : {"harbour", "tram", "garage"})
    {
        games.Serve(std::string(game) + "-icon.png", "");
        games.Serve(std::string(game) + "-banner.png", "");
    }
    games.Start();
    games.provider->ShowMoreGames("menu");
    games.test.Step(60);
    // No "open" comes before it: without a picture the window isn't reported as opened at all.
    EXPECT_EQ(games.Diary(), "fail ");
}

TEST(MoreGames, NobodyWaitsForPicturesForEver)
{
    MoreGames games;
    for (const char* game : {"harbour", "tram", "garage"})
    {
        for (const char* picture : {"-icon.png", "-banner.png"})
        {
            const std::string file = std::string(game) + picture;
            // The answers are held back for far more frames than the test steps, so the requests
            // stay pending throughout.
            games.http->Answer(PromotionWorld::server + file, {.body = "", .frames = 1000000});
        }
    }
    games.Start();
    games.provider->ShowMoreGames("menu");
    games.test.Step(20, 0.1);
    EXPECT_EQ(games.Diary(), "");
    // The key is held for one frame before it is released, so that the window can see it pressed.
    games.test.input->Hold(Key::Escape);
    games.test.Step();
    games.test.input->Release(Key::Escape);
    games.test.Step(2);
    EXPECT_EQ(games.Diary(), "end ") << "the back key takes the player back";

    games.provider->ShowMoreGames("menu");
    // Nobody presses a key this time. The first attempt got no verdict in 20 frames of 0.1 seconds
    // and this one fails within 100, so the patience ends between roughly 2 and 10 seconds.
    games.test.Step(100, 0.1);
    EXPECT_EQ(games.Diary(), "fail ");
    EXPECT_FALSE(QVMoreGamesProvider::IsShowed());
}

TEST(MoreGames, EachOpeningNeedsAnApplicationAndAPicture)
{
    MoreGames games;
    games.Start();
    games.provider->ShowMoreGames("menu");
    games.test.Step(60);
    games.window->Exit();
    games.test.Step();
    EXPECT_EQ(games.Diary(), "open end ");

    // A copy and not a reference, because the loop below changes the list itself and the banners
    // are put back from here.
    const std::vector<PMMGAppInfo> banners = PMMGAppList::mgBannerList;
    for (auto* list : {&PMMGAppList::mgAppList, &PMMGAppList::mgBannerList})
    {
        for (PMMGAppInfo& app : *list)
        {
            // Spoils the icons and the banners alike. An opening that went well before must not
            // count for the next one.
            app.iconInResources = "gone";
        }
    }
    games.provider->ShowMoreGames("menu");
    games.test.Step(60);
    EXPECT_EQ(games.Diary(), "fail ") << "it has nothing to show this time";

    PMMGAppList::mgBannerList = banners;
    for (PMMGAppInfo& app : PMMGAppList::mgAppList)
    {
        // With the game's own appId on each entry there is no other application left to offer,
        // although the banners are whole again.
        app.appId = PluginManager::GetLocalParameter("appId");
    }
    games.provider->ShowMoreGames("menu");
    games.test.Step(2);
    EXPECT_EQ(games.Diary(), "fail ") << "banners alone are no list";
}

TEST(MoreGames, FitsEveryScreen)
{
    MoreGames games;
    games.Start();
    games.provider->ShowMoreGames("menu");
    games.test.Step(60);
    // Landscape and portrait, from 4:3 to 21:9, given to a window that stays open throughout.
    for (const Resolution& screen :
         {Resolution{1024, 768}, {2520, 1080}, {768, 1024}, {1080, 1920}, {1080, 2520}})
    {
        Screen::Report(screen);
        games.test.Step(2);
        // The column lies two levels above the banner, and the heights of its direct children are
        // added up to what it needs.
        const engine::Transform& column = *games.window->banner->Transform().Parent()->Parent();
        float needed = 0;
        for (const engine::Transform* part : column.Children())
        {
            needed += part->GetComponent<RectTransform>()->Height();
        }
        // Keeps the next check meaningful: a layout that had collapsed to nothing would fit on any
        // canvas.
        EXPECT_GT(needed, 600);
        EXPECT_LE(needed, games.window->QVMoreGamecCanvas->Height()) << screen.width;
    }
}
