/*
 * Checks boats, their tows and trailers when something goes wrong: running aground, braking, lying
 * on sand or falling out of the world. A helper plays a mission up to a given step and releases
 * the keys, after which each test steers by itself. The tests remember positions or distances, let
 * the game or the recorder move things, and compare afterwards. The window "TimeRewind" is the
 * sign that the game takes a ship to be stuck.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
#include "game/boats/BoatController.h"
#include "game/boats/TowableBoat.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/GameSettings.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Trailer.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Lets a mission be driven until one of its steps has begun, and lets go of the keys.
void PlayInto(Launch& game, const std::string& mission, const std::string& step)
{
    // A fatal assertion leaves only this function, so callers wrap it in ASSERT_NO_FATAL_FAILURE
    // to stop as well.
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load(mission));
    driver.Begin();
    // A mission can have several steps, such as level73a within level73. The name alone isn't
    // enough, because the step must also be in play.
    const auto hasBegun = [&] {
        driver.Play();
        return GameSettings::Instance().levelSettings.LevelName() == step &&
               game.IsAt(GameState::Playing);
    };
    ASSERT_TRUE(game.PlayUntil(hasBegun, 120));
    // The driver may have left keys down, and they would stay held while the test goes on.
    for (const Key key : {Key::Left, Key::Right, Key::Up, Key::Down})
    {
        game.input->Release(key);
    }
}

} // namespace

TEST(Tow, IsTakenAlongWhenAShipThatRanAgroundGoesBack)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_NO_FATAL_FAILURE(PlayInto(game, "level73", "level73a"));
    const Transform& ship = GameManager::Instance()->Vehicle()->Transform();
    const Transform& tow = Find<TowableBoat>()->Transform();
    // Both transforms are references, so each call measures the present distance between ship and
    // tow.
    const auto rope = [&] { return Distance(ship.Position(), tow.Position()); };
    const float length = rope();
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil([&] { return IsWindowOpen("TimeRewind"); }, 60));
    game.input->Release(Key::Up);
    const Vector3 aground = ship.Position();
    game.Step(60); // until the window is there
    // Touches are given in screen coordinates, so the button's place is converted through the
    // camera that observes drags.
    const Vector3 back = DragObserver::Instance()->Cam->WorldToScreen(
        FindObject("TimeRewind/Panel/Back")->Transform().Position());
    game.input->TouchDown({back.x, back.y});
    // The button is held down, not tapped: the ship goes back while the finger rests on it.
    game.Step(200);
    game.input->TouchUp({back.x, back.y});
    game.Step(30);
    EXPECT_GT(Distance(ship.Position(), aground), 5.0f);
    game.Tap("TimeRewind/Panel/Play/Drive");
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.Step(200);
    // Had the tow been left behind, the distance would differ by about as much as the ship went
    // back, which was checked to be more than 5.
    EXPECT_NEAR(rope(), length, 3.0f);
}

TEST(Tow, LetsAShipGoBackThatCannotGoAstern)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_NO_FATAL_FAILURE(PlayInto(game, "level73", "level73a"));
    const Vehicle& ship = *GameManager::Instance()->Vehicle();
    game.input->Hold(Key::Up);
    // The ship must first have been faster than 3, or the next wait would be over at once with a
    // ship that hasn't set off yet.
    ASSERT_TRUE(game.PlayUntil([&] { return ship.Velocity() > 3; }));
    ASSERT_TRUE(game.PlayUntil([&] { return ship.Velocity() < 0.5f; }, 60)) << "it runs aground";
    game.input->Release(Key::Up);
    game.input->Hold(Key::Down);
    EXPECT_TRUE(game.PlayUntil([] { return IsWindowOpen("TimeRewind"); }, 8));
}

TEST(Tow, IsNotStuckForWhoBrakesInOpenWater)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_NO_FATAL_FAILURE(PlayInto(game, "level22", "level22"));
    const Transform& boat = GameManager::Instance()->Vehicle()->Transform();
    SceneObject& quay = SceneObject::Create("Quay");
    quay.AddComponent<BoxCollider>().SetSize({4, 4, 4});
    // The box reaches at least 2 from its centre, which is 3 away, so it comes within 1 of the
    // boat's position and the two touch.
    quay.Transform().SetPosition(boat.Position() + boat.Right() * 3.0f);
    ASSERT_TRUE(game.PlayUntil([] { return BoatController::Instance()->TouchesLand(); }));
    // The land is taken away again, so that the touch is only a memory when the boat brakes later.
    Destroy(quay);
    const Vector3 place = boat.Position();
    const auto isAway = [&] {
        const bool isSlow = GameManager::Instance()->Vehicle()->Velocity() < 1.5f;
        // Holds the key only below a speed of 1.5, so the boat leaves the place slowly.
        isSlow ? game.input->Hold(Key::Up) : game.input->Release(Key::Up);
        return Distance(boat.Position(), place) > 5;
    };
    ASSERT_TRUE(game.PlayUntil(isAway));
    game.input->Release(Key::Up);
    game.input->Hold(Key::Down);
    // The wait is meant to run out: the grounded ship in the test before gets its window within
    // the same limit of 8.
    EXPECT_FALSE(game.PlayUntil([] { return IsWindowOpen("TimeRewind"); }, 8));
}

TEST(Tow, LiesOnItsSandbankUntilItIsPulledOff)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_NO_FATAL_FAILURE(PlayInto(game, "level34", "level34"));
    const Transform& boat = Find<TowableBoat>()->Transform();
    const Vector3 sandbank = boat.Position();
    const auto lies = [&] { return Distance(boat.Position(), sandbank) < 0.05f; };
    game.Step(500);
    EXPECT_TRUE(lies()) << "as long as nobody pulls";
    // Taken while the boat still lies on the sand, so the rewind below has a moment to return to
    // before anybody pulled.
    const float rest = GameManager::Instance()->ElapsedTime();

    game.input->Hold(Key::Up);
    game.Step(400);
    game.input->Release(Key::Up);
    EXPECT_GT(Distance(boat.Position(), sandbank), 10.0f);
    EXPECT_TRUE(game.IsAt(GameState::Playing)) << "the sand is no crash";

    GameStateRecorder& past = *GameStateRecorder::Instance();
    past.StartRewind();
    past.SetTime(rest);
    past.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // Being put back isn't enough; the boat must also stay there for as long as it did at first.
    game.Step(500);
    EXPECT_TRUE(lies()) << "again";
}

TEST(Trailer, ComesBackWithAVehicleThatFellOutOfTheWorld)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_NO_FATAL_FAILURE(PlayInto(game, "level12", "level12"));
    DestroyNow(*GameStateRecorder::Instance()); // there is no way back in time
    const GameManager& level = *GameManager::Instance();
    Transform& car = level.Vehicle()->Transform();
    Transform& trailer = level.Trailer()->Transform();
    game.Step(100);
    // Kept as a vector and not as a distance, so that a trailer set down on the wrong side of the
    // car fails too.
    const Vector3 hitch = trailer.Position() - car.Position();
    // Both parts sink by the same 30, so the offset between them is unchanged until the game
    // brings them back.
    for (Transform* part : {&car, &trailer})
    {
        part->SetPosition(part->Position() - Vector3{0, 30, 0});
    }
    game.Step(200);
    EXPECT_GT(car.Position().y, -1);
    EXPECT_LT(Distance(trailer.Position() - car.Position(), hitch), 0.5f);
}
