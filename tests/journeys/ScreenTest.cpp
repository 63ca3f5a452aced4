/*
 * Plays the game through its input and checks what is on the screen: dialogs, menus at several
 * sizes, the controls, the displays of a drive and the arrow that leads. A fixture owns one
 * running game for each test, presses keys, reports new screen sizes and checks elements that
 * belong to an edge. Most state sits in singletons such as the menu, camera and level managers, so
 * a test first waits for the "Play" menu and then for the game state it needs. Positions are
 * compared only after some frames have been stepped, unless the first frame itself is what
 * matters.
 */
#include "engine/render/Screen.h"

#include "device/NativeDialogs.h"
#include "engine/files/Resources.h"
#include "engine/render/Material.h"
#include "game/cameras/CameraDependent.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/campaign/MissionDriver.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/ui/dialogs/DialogWindow.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/placement/CorneredElement.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/Trailer.h"
#include "sdk/ui/lists/ListElement.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::RelativeCameraPosition;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

class ScreenAndKeys : public testing::Test
{
protected:
    // The members below are built before this body runs, so the game has already been launched
    // when its dialogs become the current ones.
    ScreenAndKeys() { device::NativeDialogs::SetCurrent(std::make_shared<GameDialogs>()); }

    // The key stays down for three frames and five more follow its release, so one call takes
    // eight frames of the game.
    void Press(Key key)
    {
        game.input->Hold(key);
        game.Step(3);
        game.input->Release(key);
        game.Step(5);
    }

    void Resize(int width, int height)
    {
        Screen::Report({width, height, 60});
        game.Step(2);
    }

    /// Everything that belongs to an edge and can be seen stands there.
    static void ExpectEdgesKept(const std::string& when)
    {
        const Vector2 half = PlacementManager::Instance().ScreenWorldExtents();
        for (const Ref<CorneredElement>& element : FindAll<CorneredElement>())
        {
            const Vector2 way = PlacementManager::GetRelativeDirection(element->screenEdgePosition);
            element->CalculateBounds();
            const Vector3 place = element->Transform().Position();
            // What stands outside the screen is skipped, so an element that has been moved away
            // while it isn't needed doesn't count as one that lost its edge.
            const bool isOnScreen = std::abs(place.x) < half.x && std::abs(place.y) < half.y;
            if (isOnScreen && way.x != 0.0f)
            {
                // Multiplying by the direction lets one comparison serve both sides. With a half
                // width of 960 and a margin of 40, an element must lie beyond 860; on the left, a
                // place of -900 and a direction of -1 give 900, which passes.
                constexpr float reach = 60; // of an element beyond its margin
                EXPECT_GT(place.x * way.x, half.x - element->margin.x - reach)
                    << element->Name() << " " << when;
            }
        }
    }

    // The folder must be declared before the game: the game is launched from it and, as members
    // are destroyed in reverse order, ends before the folder goes.
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
};

/// Whether the phone asks something in front of the game.
bool IsAsked()
{
    // A question shows only indirectly: no window of the menu is on top, and yet the lowest input
    // layer isn't on top either, so something else has taken the input.
    return MenuManager::Instance().TopWindow() == nullptr && !InputLayer::Ground().IsOnTop();
}

} // namespace

TEST_F(ScreenAndKeys, TheBackKeyAlwaysAsksBeforeTheGameEnds)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    game.Step(30);
    // The second press takes the question away again. Repeating the pair shows that a dismissed
    // question can be asked anew.
    for (int time = 0; time < 3; ++time)
    {
        Press(Key::Escape);
        EXPECT_TRUE(IsAsked()) << "time " << time;
        Press(Key::Escape);
        EXPECT_FALSE(IsAsked());
    }
}

TEST_F(ScreenAndKeys, KeepTheirEdgesWhenTheScreenChanges)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    game.Step(30);
    for (const char* name : {"LevelsWithoutGrid", "Chapters", "Play"})
    {
        Resize(1024, 768);
        MenuManager::Instance().OpenMenu(std::string(name));
        game.Step(30);
        // 1024 by 768 and 1440 by 1080 are both 4:3, while 2340 by 1080 is much wider. Each menu
        // therefore opens narrow, grows, shrinks and grows again, and has to find its edges each
        // time.
        for (const int width : {2340, 1440, 2340})
        {
            Resize(width, 1080);
            ExpectEdgesKept(std::string(name) + " at " + std::to_string(width));
        }
        const float half = PlacementManager::Instance().ScreenWorldExtents().x;
        for (const Ref<SlideList>& list : FindAll<SlideList>())
        {
            // A page counts as seen when its centre lies within the half width. None may be seen,
            // as a list can be off the screen, but two would mean that the pages stand too close
            // for this width.
            int seen = 0;
            for (const Ref<ListElement>& page : list->Elements())
            {
                seen += std::abs(page->Transform().Position().x) < half ? 1 : 0;
            }
            EXPECT_LE(seen, 1) << "one page of " << list->Name() << " in " << name;
        }
    }
}

TEST_F(ScreenAndKeys, TheControlsComeBackToTheEdgesAfterATalk)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    GameSettings::Instance().levelSettings.SetLevelName("level05");
    GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::ClassicAmerican);
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    const Transform& controls = FindObject("Driving/Controls")->Transform();
    EXPECT_LT(controls.Position().y, -80) << "nobody drives during a talk";
    // A new size in the middle of the talk must not lift the controls back to where they stand
    // during a drive.
    Resize(2340, 1080);
    game.Step(10);
    EXPECT_LT(controls.Position().y, -80);

    // The loop stops as soon as the description opens, so that no further Return closes it before
    // it has been checked. The limit of 40 keeps a talk that doesn't end from hanging the test;
    // the assertion after it then fails.
    for (int line = 0; line < 40 && !IsWindowOpen("MissionDescription"); ++line)
    {
        Press(Key::Return);
        game.Step(20);
    }
    ASSERT_TRUE(IsWindowOpen("MissionDescription"));
    EXPECT_LT(controls.Position().y, -80) << "first the mission is told";
    Press(Key::Return);
    game.Step(60);
    EXPECT_FALSE(IsWindowOpen("MissionDescription"));
    EXPECT_NEAR(controls.Position().y, 0, 0.1f);
    ExpectEdgesKept("after the talk");
}

TEST_F(ScreenAndKeys, NothingCoversAnythingElseWhileOneDrives)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    GameSettings::Instance().levelSettings.SetLevelName("level41");
    GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::FireTruck);
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    // This condition also acts: each time it is asked it presses Return and so steps the game
    // itself, which carries the talk onwards until the level waits for the player.
    const auto hasStarted = [&] {
        Press(Key::Return);
        return game.IsAt(GameState::WaitingForPlayer);
    };
    ASSERT_TRUE(game.PlayUntil(hasStarted));
    GameManager::Instance()->StartGame();
    game.Step(300);
    MessageDisplayManager& messages = *MessageDisplayManager::Instance();
    // The warning and the protection are both raised before the bounds are read, so that all the
    // displays compete for room at once.
    messages.Warn("Complete the\ncourse first!", 0.5f, 4.0f);
    CrashHandling::Instance()->InvulnerabilityStarted(6.0f);
    game.Step(50);

    const auto boundsOf = [](const char* path) {
        return FindObject(path)->GetComponent<Renderer>()->Bounds();
    };
    // Listed from top to bottom, since the loop compares each one only with its predecessor. If
    // the time plate ends at a height of 300, the hint below it may reach up to 301. The least
    // height of 5 keeps an empty label from passing as one that covers nothing.
    const std::array shown{boundsOf("Display/Time/Plate"), boundsOf("Hints/Box/Plate"),
                           messages.DefaultLabel()->GetComponent<Renderer>()->Bounds()};
    for (std::size_t index = 1; index < shown.size(); ++index)
    {
        EXPECT_GT(shown[index].size.y, 5) << index;
        EXPECT_LE(shown[index].Max().y, shown[index - 1].Min().y + 1) << index;
    }
    const Bounds protection = boundsOf("Protection/Panel/Plate");
    EXPECT_GT(protection.Min().x, shown[1].Max().x) << "beside the way";
    EXPECT_LT(protection.Max().y, boundsOf("Cameras/Inside/Icon").Min().y);
    EXPECT_LT(protection.Max().x, PlacementManager::Instance().ScreenWorldExtents().x);
}

TEST_F(ScreenAndKeys, AKeySwitchesTheSiren)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    GameSettings::Instance().levelSettings.SetLevelName("level18");
    GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::Ambulance);
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    Press(KeyOf('e'));
    EXPECT_TRUE(Siren::Instance()->IsOn());
    Press(KeyOf('e'));
    EXPECT_FALSE(Siren::Instance()->IsOn());
}

TEST_F(ScreenAndKeys, TheArrowThatLeadsIsSeenFromEveryCamera)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level16"));
    driver.Begin();
    // The driver has to play on in each check, or the vehicle would get no more input while the
    // clock runs.
    const auto playUntil = [&](float time) {
        return game.PlayUntil([&] {
            driver.Play();
            return game.IsAt(GameState::Playing) && GameManager::Instance()->ElapsedTime() > time;
        });
    };
    ASSERT_TRUE(playUntil(1));
    const Transform& arrow = *FindObject("WayThere")->Transform().Children().front();
    for (int camera = 0; camera < 4; ++camera)
    {
        Press(KeyOf('c'));
        ASSERT_TRUE(playUntil(GameManager::Instance()->ElapsedTime() + 2));
        // The camera is asked for anew in each round, since the key may have made another one
        // current.
        const Camera& view = *CameraSettingsManager::Instance().GetCurrentCamera();
        const Vector3 place = view.WorldToScreen(arrow.Position());
        // A positive depth means that the arrow is in front of the camera; a point behind it could
        // still give plausible x and y. On a screen 1920 wide, x must lie between 768 and 1152,
        // and y in the upper half but below the top tenth.
        EXPECT_GT(place.z, 0);
        EXPECT_NEAR(place.x / view.PixelRect().width, 0.5f, 0.1f);
        EXPECT_GT(place.y / view.PixelRect().height, 0.5f);
        EXPECT_LT(place.y / view.PixelRect().height, 0.9f);

        const Transform& model = arrow.Child(0);
        // Measures how large the arrow looks: a point one model scale to the camera's right must
        // appear more than a twentieth of the screen height away, which is 54 pixels at a height
        // of 1080.
        const Vector3 besideIt = arrow.Position() + view.Transform().Right() * model.LossyScale().x;
        EXPECT_GT(view.WorldToScreen(besideIt).x - place.x, 0.05f * view.PixelRect().height);
    }
}

TEST_F(ScreenAndKeys, TreesFadeThatHideTheVehicleButNotWhereItMayHitThem)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load("level27")).Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Lets the camera settle for 100 frames, then calls the step before rendering by hand, so that
    // the value read from the foliage material belongs to the present view.
    const auto fadeDistance = [&] {
        game.Step(100);
        Camera& view = *cameras.CarCamera()->camera;
        view.GetComponent<ClearSight>()->OnBeforeCamera(view);
        return Resources::Load<Material>("Materials/Foliage")->Float("_FadeDistance");
    };
    // At a camera distance of 10, trees must fade up to more than 8 from behind the vehicle, but
    // to less than 4 from above.
    EXPECT_GT(fadeDistance(), cameras.CarCamera()->distance * 0.8f);
    cameras.SetOutsideCameraPosition(RelativeCameraPosition::Center);
    EXPECT_LT(fadeDistance(), cameras.CarCamera()->distance * 0.4f) << "from above";
}

TEST_F(ScreenAndKeys, TheSmallMapIsNeverSeenBeforeItIsPlaced)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level12"));
    driver.Begin();
    ASSERT_TRUE(game.PlayUntil([&] {
        driver.Play();
        return FindObject("Guidance/Minimap/Content/Panel") != nullptr;
    }));
    // No frame may be stepped between finding the panel and this check, or a map that was
    // misplaced at first could have reached its edge unnoticed.
    ExpectEdgesKept("in the first frame with a way");
}

TEST_F(ScreenAndKeys, TheArrowThatLeadsMovesEvenlyWhenTheViewTurnsForWhoBacksUp)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level12"));
    driver.Begin();
    ASSERT_TRUE(game.PlayUntil([&] {
        driver.Play();
        return game.IsAt(GameState::Playing);
    }));
    // Keys held by the driver would mix with the Down key that follows.
    driver.LetGo();
    const Transform& arrow = *FindObject("WayThere")->Transform().Children().front();
    const auto onScreen = [&arrow] {
        const Camera& view = *CameraSettingsManager::Instance().GetCurrentCamera();
        // Dividing by the height makes the limit below independent of the resolution: 0.05 is 54
        // pixels a frame on a screen 1080 high.
        return view.WorldToScreen(arrow.Position()) / static_cast<float>(view.PixelRect().height);
    };
    game.input->Hold(Key::Down);
    Vector3 before = onScreen();
    for (int frame = 0; frame < 100; ++frame)
    {
        game.Step();
        const Vector3 now = onScreen();
        EXPECT_LT(std::hypot(now.x - before.x, now.y - before.y), 0.05f) << "frame " << frame;
        // Each frame is compared with the last one, not with the first, so the arrow may travel
        // far as long as it never jumps.
        before = now;
    }
    const GameManager& level = *GameManager::Instance();
    // For a vehicle that backs up, the way begins behind the last trailer, so the arrow must be
    // nearer to that than to the vehicle in front.
    EXPECT_LT(Distance(arrow.Position(), level.Trailers().back()->Transform().Position()),
              Distance(arrow.Position(), level.Vehicle()->Transform().Position()))
        << "it lies beyond the trailer";
}
