/*
 * Wins the last mission on the map and follows the windows after it: congratulations, credits, the
 * end menu and the main menu. A copy of the first level lies in an extra resource folder as a
 * level beyond the last, and must not be offered as the next one.
 */
#include "engine/files/Files.h"
#include "game/campaign/MissionDriver.h"
#include "game/economy/IAPStoreData.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using VorurazIvoz::Gameplay::GameManager;

/// Whoever wins the last mission on the map is thanked, sees the credits, and goes on from the
/// menu. A further one that waits for its chapter changes nothing.
TEST(LastMission, EndsWithTheCreditsAndLeadsHome)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    const std::string levels = "/Levels/Quarnel/";
    engine::WriteFile(device / "more" + levels + "level99.document",
                      engine::ReadFile(BuiltContentFolder() + levels + "level01.document"));
    // The folders in use are kept and the new one is added, so the game finds its usual content as
    // well as level99.
    std::vector<std::string> folders = engine::Resources::Folders();
    folders.push_back(device / "more");
    engine::Resources::SetFolders(folders);

    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    const std::vector<std::string> missions = Mission::List(RepositoryFolder() + "/content");
    // A count turned into an index: with 60 levels on the map it is missions[59]. This relies on
    // the list being in the map's order.
    const std::string last = missions[IAP::IAPStoreData::LevelsOnMap(missions.size()) - 1];
    MissionDriver driver(*game.input, Mission::Load(last));
    driver.Begin();
    constexpr double patience = 600; // s
    ASSERT_TRUE(game.PlayUntil(
        [&] {
            driver.Play();
            return IsWindowOpen("CongratulationsMenu");
        },
        patience))
        << driver.Whereabouts();
    // Empty although level99 can be found.
    EXPECT_EQ(GameManager::Instance()->GetNextLevelName(), "");

    game.Tap("CongratulationsMenu/Panel/OK");
    ASSERT_TRUE(game.PlayUntilOpen("Credits"));
    game.Step(60);
    game.Tap("Credits/Back");
    EXPECT_TRUE(game.PlayUntil([] { return !IsWindowOpen("Credits"); }));
    EXPECT_TRUE(IsWindowOpen("EndGameMenu"));
    for (const char* name : {"Next", "NewVehicle"})
    {
        const auto button = engine::FindObject(std::string("EndGameMenu/Panel/Success/") + name);
        // A button may be missing or hidden; either will do.
        EXPECT_TRUE(button == nullptr || !button->IsActiveInHierarchy()) << name;
    }
    game.Tap("EndGameMenu/Panel/Success/Claim");
    EXPECT_TRUE(game.PlayUntilOpen("Play"));
}
