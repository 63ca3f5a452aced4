/*
 * Drives the manager of interactive icons through a scripted promotion world: places are
 * registered at screen coordinates, frames are stepped, and the shown and hidden events are
 * gathered in a diary that the tests compare. The scripted HTTP client answers for lists and
 * pictures, and the parsed rows land in the static lists of PMMGAppList, which the tests read
 * directly. Start has to run before manager is used, and answers that the start itself should meet
 * must be set up earlier still. Reading the diary empties it, so an expectation covers what
 * happened since the previous reading.
 */
#include "sdk/config/storage/PMNewResourceManager.h"
#include "sdk/crosspromo/icons/PMInteractiveIcon.h"
#include "sdk/crosspromo/icons/PMInteractiveIconsManager.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"
#include "tests/sdk/PromotionWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Places for icons, and a diary of what comes and goes there.
class Icons : public PromotionWorld
{
public:
    // Subscribes before Start, so that icons shown while the SDK starts would be in the diary too.
    Icons()
    {
        PluginManager::InteractiveIconWasShownEvent.Add(this, &Icons::OnShown);
        PluginManager::InteractiveIconWasHiddenEvent.Add(this, &Icons::OnHidden);
    }

    // Hides the base version, which has to run first: the manager is looked up among the objects
    // that exist after it.
    void Start()
    {
        PromotionWorld::Start();
        manager = Find<PMInteractiveIconsManager>();
    }

    std::string Diary() { return std::exchange(diary, {}); }

    Ref<PMInteractiveIconsManager> manager;

private:
    // Only x is written, so places that a test wants to tell apart need different x values: (100,
    // 200) and (300, 200) give "+100 " and "+300 ".
    void OnShown(int x, int) { diary += "+" + std::to_string(x) + " "; }
    void OnHidden(int x, int) { diary += "-" + std::to_string(x) + " "; }

    std::string diary;
};

} // namespace

TEST(InteractiveIcons, FillTheirPlacesAndMoveOnAfterATap)
{
    Icons icons;
    icons.Start();
    EXPECT_EQ(icons.manager->GetAvailableIconsCount(), 3);
    icons.manager->RegisterIconPlace(100, 200, 64);
    icons.manager->RegisterIconPlace(300, 200, 64);
    icons.manager->RegisterIconPlace(100, 200, 64); // it is taken
    icons.test.Step(30);
    // Three registrations but two entries: repeating the coordinates of a place adds no second
    // icon.
    EXPECT_EQ(icons.Diary(), "+100 +300 ");
    EXPECT_TRUE(icons.camera->Enabled());

    icons.Tap({100, 200});
    icons.test.Step(40);
    // The tapped icon leaves and its place is filled again within 40 frames; the icon at 300 has
    // no entry, so it stayed where it was.
    EXPECT_EQ(icons.Diary(), "-100 +100 ") << "the next application";
    EXPECT_EQ(std::static_pointer_cast<RecordingAddressOpener>(icons.test.world.Outside().addresses)
                  ->opened.size(),
              1u);

    // On the larger screen the place registered at (100, 200) answers to (200, 400), twice the
    // coordinates, and its hiding is reported with x = 200. The three frames let the manager take
    // up the new size first.
    Screen::Report({2560, 1440, 60});
    icons.test.Step(3);
    icons.manager->UnregisterIconPlace(200, 400, 1); // it has moved with the screen
    icons.test.Step(30);
    EXPECT_EQ(icons.Diary(), "-200 ");
    // With 0 the icons go within the call, so the camera can be checked without stepping a frame.
    // The applications stay available: the count is still 3.
    icons.manager->UnregisterAllIconPlaces(0);
    EXPECT_FALSE(icons.camera->Enabled());
    EXPECT_EQ(icons.manager->GetAvailableIconsCount(), 3);
}

TEST(InteractiveIcons, ChangeAfterAWhile)
{
    Icons icons;
    icons.Start();
    icons.manager->SetRefreshTime(1);
    icons.manager->RegisterIconPlace(100, 200, 64);
    // These 45 frames hold the first appearance only, the next 40 the exchange, which therefore
    // falls between frames 46 and 85.
    icons.test.Step(45);
    EXPECT_EQ(icons.Diary(), "+100 ");
    icons.test.Step(40);
    EXPECT_EQ(icons.Diary(), "-100 +100 ");

    // Taken literally, this value would replace the icon over and over; instead 45 frames have to
    // pass without a single exchange.
    icons.manager->SetRefreshTime(0.001f); // by mistake
    icons.test.Step(45);
    EXPECT_EQ(icons.Diary(), "") << "not in every frame";
}

TEST(InteractiveIcons, LeavePlacesFreeThatHaveNoPicture)
{
    Icons icons;
    for (const char* game : {"harbour", "tram", "garage"})
    {
        // Served before Start so that the very first requests meet them, and for all three
        // applications so that none is left to fill the place.
        icons.Serve(std::string(game) + "-icon.png", "no picture");
    }
    icons.Start();
    icons.manager->RegisterIconPlace(100, 200, 64);
    icons.test.Step(30);
    EXPECT_EQ(icons.Diary(), "");
    EXPECT_FALSE(icons.camera->Enabled());
    icons.manager->UnregisterAllIconPlaces(1);
    // Discards whatever the first attempts logged, so that the check below judges only the 300
    // frames after the places are gone.
    icons.log.Clear();
    icons.test.Step(300);
    EXPECT_TRUE(icons.log.Messages().empty()) << "and don't ask for them all the time";
}

TEST(InteractiveIcons, ShowANewVersionOfAPictureThatIsInUse)
{
    Icons icons;
    icons.Start();
    icons.manager->RegisterIconPlace(100, 200, 64);
    icons.test.Step(30);
    EXPECT_EQ(icons.Diary(), "+100 ");
    // Counts anew on each call. It looks for the https address although the list below names http,
    // so the picture has to be requested over the secure scheme.
    const auto requests = [&] {
        return std::ranges::count(icons.http->requests, "https://new.test/icon.png",
                                  &HttpRequest::url);
    };
    icons.http->Answer("https://new.test/icon.png",
                       {.body = ReadTextFile(PromotionFolder() + "/tram-icon.png")});
    icons.manager->ParseInteractiveIconsCSV(
        "com.drive.harbour,http://new.test/icon.png,http://new.test/icon.png,2,1,Title,,4,", false);
    icons.test.Step(60);
    // The address stands in two columns of the row, yet the picture is fetched once.
    EXPECT_EQ(requests(), 1);
    EXPECT_EQ(icons.Diary(), "-100 +100 ");
}

// Mixes two kinds of useless places: destroyed while registered, and alive but refusing in Show.
// Neither may keep an ordinary place from being filled or leave an exception in the log.
TEST(InteractiveIcons, AreNotDisturbedByPlacesThatAreGone)
{
    /// A place of the game's own that can show nothing.
    struct Broken : Referable, IInteractiveIcon
    {
        explicit Broken(int newId) : id(newId) {}
        bool IsSceneIcon() const override { return false; }
        const std::string& Appid() const override { return app; }
        int X() const override { return 0; }
        int Y() const override { return 0; }
        int Id() const override { return id; }
        bool Show(const std::string&) override { return canShow; }
        void Hide(float) override {}
        void RepositionIcon(const Vector2&) override {}
        bool IconObjectExists() const override { return false; }
        std::string GetCreative() const override { return "1"; }

        std::string app;
        int id;
        bool canShow = false;
    };
    Icons icons;
    icons.Start();
    auto dead = std::make_unique<Broken>(1);
    Broken broken(2);
    // The manager gets a reference and no ownership, so resetting the pointer below destroys the
    // icon while it is still registered.
    icons.manager->RegisterCoreIcon(*dead);
    icons.manager->RegisterCoreIcon(broken);
    dead = nullptr;
    icons.manager->RegisterIconPlace(100, 200, 64);
    icons.test.Step(30);
    EXPECT_EQ(icons.Diary(), "+100 ");
    icons.manager->UnregisterAllIconPlaces(0);
    EXPECT_EQ(icons.Diary(), "-100 ");

    auto gone = std::make_unique<Broken>(3);
    // This one accepts Show, so it can be in use when it is destroyed, which the earlier two could
    // not.
    gone->canShow = true;
    icons.manager->RegisterCoreIcon(*gone);
    icons.manager->RegisterIconPlace(300, 200, 64);
    icons.test.Step(30);
    gone = nullptr;
    icons.manager->UnregisterIconPlace(300, 200, 0);
    EXPECT_EQ(icons.Diary(), "+300 -300 ");
    EXPECT_TRUE(icons.log.Texts(LogKind::Exception).empty());
}

TEST(InteractiveIcons, KeepTheirListWhenANetworkSendsSomethingElse)
{
    Icons icons;
    icons.Start();
    // Both answers are full of commas, seven columns in the second line of the page and six in the
    // JSON, so they resemble a list at first sight.
    for (const std::string answer :
         {"<html>\n<a>Room, name, number, key, and, so, on</a>",
          R"({"error": 1, "room": "", "name": "", "key": "", "at": 0, "b": 1})"})
    {
        // The lengths differ, 50 and 64 characters, which gives each answer an address of its own.
        const std::string address = "http://127.0.0.1:8123/" + std::to_string(answer.size());
        icons.http->Answer(address, {.body = answer});
        icons.manager->LoadRemoteIconsList(address);
        icons.test.Step(30);
        EXPECT_EQ(icons.manager->GetAvailableIconsCount(), 3) << answer;
        // The preference holds the path of the stored list. The wrong answer must not have
        // replaced the contents of that file.
        EXPECT_NE(ReadTextFile(icons.Preferences().GetText("PM_INTERACTIVE_ICONS_FILE")), answer);
    }
}

TEST(InteractiveIcons, ReadTheirListWhateverStandsInIt)
{
    Icons icons;
    icons.Start();
    // Each row tries an oddity: too few columns, a comma inside quotes, a rating that is no
    // number, a quote that is never closed, a carriage return at the end. A broken row must not
    // cost the good ones, and three applications and one banner are expected.
    icons.manager->ParseInteractiveIconsCSV("only,four,columns,1\n\n"
                                            "\"a,b\",x,y,1,2,\"One, two\",link,4.5,\n"
                                            "B1,x,y,z,2,T,L,?,\n"
                                            "\"open,x,y,1,1,T,L,1,\n"
                                            "C,x,y,1,2,T,L,1,\n"
                                            "a,l,p,3,b,4,,,last\r",
                                            false);
    ASSERT_EQ(PMMGAppList::mgAppList.size(), 3u);
    EXPECT_EQ(PMMGAppList::mgAppList[0].title, "One, two");
    EXPECT_EQ(PMMGAppList::mgAppList[0].rating, 4.5f);
    EXPECT_EQ(PMMGAppList::mgAppList[1].rating, 0);
    ASSERT_EQ(PMMGAppList::mgBannerList.size(), 1u);
    EXPECT_EQ(PMMGAppList::mgBannerList[0].appsflyerLink, "last\r");

    std::string endless;
    for (int line = 0; line < 10000; ++line)
    {
        endless += std::to_string(line) + ",https://x.test/,https://x.test/,1,1,T,L,1,\n";
    }
    icons.manager->ParseInteractiveIconsCSV(endless, false);
    // Of 10000 rows the list takes 500, so an endless answer can't fill the memory with
    // applications.
    EXPECT_EQ(PMMGAppList::mgAppList.size(), 500u);
    EXPECT_FALSE(PMNewResourceManager::Instance().IsReourceExist("PMII_a,b")) << "it is forgotten";
}

TEST(InteractiveIcons, ComeFromTheListOfLastTimeAndWorkWithAFullDisk)
{
    Icons icons;
    icons.Start();
    const std::string kept = icons.Preferences().GetText("PM_INTERACTIVE_ICONS_FILE");
    EXPECT_TRUE(FileExists(kept));

    // From here on the disk reports that it is full, so the new list and its picture have to be
    // usable without a stored copy.
    SetDiskFault([] { return ENOSPC; });
    icons.http->Answer("http://127.0.0.1:8123/other.csv",
                       {.body = "com.new,http://127.0.0.1:8123/tram-icon.png,"
                                "http://127.0.0.1:8123/tram-icon.png,1,1,New,,5,\n"});
    icons.manager->LoadRemoteIconsList("http://127.0.0.1:8123/other.csv");
    icons.manager->RegisterIconPlace(100, 200, 64);
    icons.test.Step(60);
    // The fault isn't tied to the icons object, so it is lifted by hand before the checks and
    // can't reach later tests.
    SetDiskFault({});
    EXPECT_EQ(PMMGAppList::mgAppList.at(0).appId, "com.new");
    // Looks only for the appearance, because the place may be filled from the old list first and
    // change when the new one arrives.
    EXPECT_NE(icons.Diary().find("+100"), std::string::npos);
}

TEST(InteractiveIcons, FollowAListThatMovesToASecureServer)
{
    Icons icons;
    icons.Start();
    icons.http->Answer("https://secure.test/icons.csv",
                       {.body = "com.new,https://x.test/,https://x.test/,1,1,New,,5,\n"});
    icons.manager->LoadRemoteIconsList("https://secure.test/icons.csv");
    icons.test.Step(5);
    ASSERT_EQ(PMMGAppList::mgAppList.size(), 1u);
    EXPECT_EQ(PMMGAppList::mgAppList[0].appId, "com.new");
    // The host becomes a folder in the path, which keeps lists of the same file name from
    // different servers apart.
    EXPECT_TRUE(icons.Preferences()
                    .GetText("PM_INTERACTIVE_ICONS_FILE")
                    .ends_with("/PMXmls/secure.test/icons.csv"));
}
