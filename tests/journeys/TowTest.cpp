#include "engine/scene/Find.h"
#include "game/boats/TowableBoat.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/GameSettings.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

TEST(Tow, IsTakenAlongWhenAShipThatRanAgroundGoesBack)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level73"));
    driver.Begin();
    const auto isTowing = [] {
        return GameSettings::Instance().levelSettings.LevelName() == "level73a" &&
               GameManager::Instance() != nullptr &&
               GameManager::Instance()->GameState() == GameState::Playing;
    };
    ASSERT_TRUE(game.PlayUntil(
        [&] {
            driver.Play();
            return isTowing();
        },
        120));
    const Transform& ship = GameManager::Instance()->Vehicle()->Transform();
    const Transform& tow = Find<TowableBoat>()->Transform();
    const auto rope = [&] { return Distance(ship.Position(), tow.Position()); };
    const float length = rope();
    for (const Key key : {Key::Left, Key::Right, Key::Down})
    {
        game.input->Release(key);
    }
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil([&] { return IsWindowOpen("TimeRewind"); }, 60));
    game.input->Release(Key::Up);
    const Vector3 aground = ship.Position();
    game.Step(60); // until the window is there
    const Vector3 back = DragObserver::Instance()->Cam->WorldToScreen(
        FindObject("TimeRewind/Panel/Back")->Transform().Position());
    game.input->TouchDown({back.x, back.y});
    game.Step(200);
    game.input->TouchUp({back.x, back.y});
    game.Step(30);
    EXPECT_GT(Distance(ship.Position(), aground), 5.0f);
    game.Tap("TimeRewind/Panel/Play/Drive");
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.Step(200);
    EXPECT_NEAR(rope(), length, 3.0f);
}
