/*
 * Plays the sandbox mode from the main menu, with a fresh game and folder of its own for every
 * case. Roam picks level, mode and vehicle in the shared settings, loads the level and leaves it
 * waiting for the player, and CountOfFinds then reads the pickup manager of that level. The cases
 * look at where finds lie, what is stored once one is taken, where a boat is after a rewind, and
 * whether a vehicle put below the ground returns.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Find.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/level/pickups/PersistentPickup.h"
#include "game/level/pickups/PickupManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::Levels::PersistentLevelStateManager;
using VorurazIvoz::Pickups::Pickup;
using VorurazIvoz::Pickups::PickupManager;

namespace
{

// Returns void because the ASSERT macros leave the function they stand in. A failure here is
// recorded, but the calling test itself runs on.
void Roam(Launch& game, const std::string& level, VehicleType vehicle)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    // The choice has to stand before LoadLevel, which is told only "game" and so neither the level
    // nor the vehicle.
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetGameMode(GameMode::Sandbox);
    selection.SetLevelName(level);
    selection.SetVehicleType(vehicle);
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(60);
}

std::size_t CountOfFinds()
{
    return PickupManager::Instance()->Pickups().size();
}

struct Place
{
    const char* level;
    VehicleType vehicle;
    float ground; ///< at most so high above the finds, m
};

class FreeRoams : public testing::TestWithParam<Place>
{
};

/// Somebody who has got below the ground.
class FallenVehicle : public testing::TestWithParam<VehicleType>
{
};

} // namespace

TEST_P(FreeRoams, HaveFindsThatCanBeReached)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    Roam(game, GetParam().level, GetParam().vehicle);
    EXPECT_GT(CountOfFinds(), 50u);
    for (const Ref<Pickup>& pickup : PickupManager::Instance()->Pickups())
    {
        EXPECT_FALSE(pickup->IsTaken()) << pickup->Name() << " is found by merely appearing";
        constexpr float above = 30.0f; // m
        const Vector3 place = pickup->Transform().Position();
        // Looks straight down from 30 m above the find. Triggers are left out, so what is hit
        // first is something solid.
        const auto hit = Physics::RayCast(
            {.origin = place + Vector3{0.0f, above, 0.0f}, .direction = {0.0f, -1.0f, 0.0f}},
            {.triggers = false});
        // Has to end the test, since the hit is dereferenced next.
        ASSERT_TRUE(hit);
        // The difference is how high the surface lies above the find. With a limit of 0.3 the ray
        // must travel more than 29.7 m; with -1.2 it must travel more than 31.2 m, so the find
        // floats well over what is hit.
        EXPECT_LT(above - hit->distance, GetParam().ground)
            << pickup->Name() << " at " << place.x << ", " << place.z << " is below "
            << hit->collider->Name();
    }
}

// The level becomes the name of the case, so two places on one level would clash.
INSTANTIATE_TEST_SUITE_P(Places, FreeRoams,
                         testing::Values(Place{"FreeRoam", VehicleType::Six_Wheeler, 0.3f},
                                         Place{"FreeRoam_Water", VehicleType::Princes, -1.2f}),
                         [](const auto& place) { return std::string(place.param.level); });

TEST(FreeRoam, KeepsWhatWasFound)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    Roam(game, "FreeRoam", VehicleType::ClassicAmerican);
    const std::size_t all = CountOfFinds();
    PickupManager::Instance()->Pickups().front()->SetTaken(true);
    MenuManager::Instance().OpenMenu("PauseMenu");
    ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
    game.Tap("PauseMenu/Panel/Menu");

    // Roam first waits for "Play", so this also shows that the pause menu led back there. The
    // level is then loaded anew in the same run of the program.
    Roam(game, "FreeRoam", VehicleType::ClassicAmerican);
    EXPECT_EQ(CountOfFinds(), all - 1);
    const auto stored =
        PersistentLevelStateManager::Instance().LoadLevelState("FreeRoam", GameMode::Sandbox);
    // A find without a stored state counts as still there through Or(true); only an explicit false
    // is one that was taken.
    EXPECT_EQ(std::count_if(stored->ObjectsState.begin(), stored->ObjectsState.end(),
                            [](const auto& find) { return !find->ObjectState.Or(true); }),
              1);
}

TEST(FreeRoam, BoatsGoBackWithTheRewind)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    Roam(game, "FreeRoam_Water", VehicleType::Princes);
    const Transform& boat = FindObject("FishingBoat/Way/Boat")->Transform();
    VorurazIvoz::Gameplay::GameManager::Instance()->StartGame();
    game.Step(50);
    // Place and time belong to the same frame, so that rewinding to this time can be compared with
    // this place.
    const Vector3 place = boat.Position();
    const float time = VorurazIvoz::Gameplay::GameManager::Instance()->ElapsedTime();
    game.Step(100);
    // Without a clear move first, the check after the rewind would pass for a boat that stood
    // still.
    EXPECT_GT(Distance(boat.Position(), place), 4.0f);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(time);
    // No frame is stepped after SetTime, so the recorder itself must have put the boat back.
    EXPECT_LT(Distance(boat.Position(), place), 0.2f);
}

TEST_P(FallenVehicle, ComesBackToWhereItStood)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    Roam(game, "FreeRoam", GetParam());
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.Step(100);
    game.input->Release(Key::Up);

    Transform& vehicle = VorurazIvoz::Gameplay::GameManager::Instance()->Vehicle()->Transform();
    const Vector3 place = vehicle.Position();
    vehicle.SetPosition(place - Vector3{0.0f, 6.0f, 0.0f});
    game.Step(150);
    EXPECT_LT(Distance(vehicle.Position(), place), 20.0f);
    // The distance alone would accept a vehicle that stayed 6 m down, as 6 is less than 20. Its
    // height shows that it is up again.
    EXPECT_GT(vehicle.Position().y, place.y - 0.5f);
}

INSTANTIATE_TEST_SUITE_P(OnLand, FallenVehicle,
                         testing::Values(VehicleType::ClassicAmerican, VehicleType::CrossMotorbike),
                         [](const auto& type) { return NameOf(type.param); });
