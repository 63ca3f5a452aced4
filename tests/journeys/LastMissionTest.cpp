#include "game/campaign/MissionDriver.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using VorurazIvoz::Gameplay::GameManager;

/// Whoever wins the last mission is thanked, sees the credits, and goes on from the menu.
TEST(LastMission, EndsWithTheCreditsAndLeadsHome)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    const std::string last = Mission::List(RepositoryFolder() + "/content").back();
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
        EXPECT_TRUE(button == nullptr || !button->IsActiveInHierarchy()) << name;
    }
    game.Tap("EndGameMenu/Panel/Success/Claim");
    EXPECT_TRUE(game.PlayUntilOpen("Play"));
}
