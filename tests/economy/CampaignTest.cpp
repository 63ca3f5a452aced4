/*
 * Adds up what five kinds of players would earn in the campaign, with rewards read from the game's
 * own configuration. Before each chapter but the first, the sum must cover the price of the
 * vehicles due so far, and before the last it must not be far above it. Types are registered and
 * the content is chosen before the configuration is read.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/Text.h"
#include "game/RegisterTypes.h"
#include "game/economy/IAPStoreData.h"
#include "game/frontend/LevelReward.h"
#include "game/level/GameConfigDataManager.h"
#include "tests/support/GameContent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using IAP::IAPStoreData;
using VorurazIvoz::GameConfiguration::MissionConfigurationParameters;

namespace
{

int FullReward(int mission)
{
    // Numbers below 10 get a leading zero: mission 7 is level07, mission 12 is level12.
    const std::string level = (mission < 10 ? "level0" : "level") + std::to_string(mission);
    const auto reward = GameConfigDataManager::Instance().Config().TryGetCustomParameter(
        GameMode::Quarnel, level, MissionConfigurationParameters::Reward);
    // A mission without a reward gives 0, which the first test below rejects.
    return reward ? reward->Or<int>(0) : 0;
}

} // namespace

/// The whole campaign, each mission won once.
TEST(Campaign, PaysForEachNextVehicleWhenItIsDue)
{
    engine::RegisterEngineTypes();
    RegisterGameTypes();
    UseGameContent();
    TestWorld test;

    const struct
    {
        const char* player;
        std::array<int, IAPStoreData::levelsPerChapter> stars; ///< of a chapter's missions
        int starsWithVideo = 0; ///< for so many, a video doubles the reward
    } players[] = {{"steady", {2, 2, 2, 2, 2}},
                   {"brave", {3, 3, 2, 1, 1}},
                   {"learning", {1, 1, 2, 3, 3}},
                   {"perfect", {3, 3, 3, 3, 3}},
                   {"new", {1, 2, 1, 2, 1}, 2}};
    for (const auto& [player, stars, starsWithVideo] : players)
    {
        int earned = 0;
        // Neither sum is reset between chapters: a surplus from early missions helps to pay for
        // later vehicles.
        int due = 0;
        for (int chapter = 0; const VehicleType vehicle : IAPStoreData::IAPvehicleTypesOrder)
        {
            SCOPED_TRACE(engine::Format("{0} player, chapter {1}", player, chapter + 1));
            // The first vehicle adds no cost, as no mission has been won before it.
            if (chapter > 0)
            {
                due +=
                    IAPStoreData::iapCurrencyCost.At(IAPStoreData::vehiclesToIAPsMap.At(vehicle));
                // Checked before this chapter's rewards are added, so only missions of earlier
                // chapters can pay.
                EXPECT_GE(earned, due);
            }
            // With 1000 coins due by the last vehicle, a player must have earned less than 2200.
            if (vehicle == IAPStoreData::IAPvehicleTypesOrder.back())
            {
                // Three stars pay twice as much as the two that must suffice.
                EXPECT_LT(earned, 2.2 * due) << "coins that buy nothing are worth nothing";
            }
            for (int mission = 0; mission < IAPStoreData::levelsPerChapter; ++mission)
            {
                // Missions are numbered from 1 through all chapters: with five to a chapter,
                // chapter index 2 and mission index 3 give 2 * 5 + 3 + 1 = 14.
                const int reward =
                    FullReward(chapter * IAPStoreData::levelsPerChapter + mission + 1);
                EXPECT_GT(reward, 0);
                const int count = stars[static_cast<std::size_t>(mission)];
                // Four players have no video count, so it stays 0 and matches none of their stars.
                // Only the new player gets double, for missions won with two stars.
                earned += AddCurrencyRewardAtEndOfGame::CalculateReward(reward, 0, count) *
                          (count == starsWithVideo ? 2 : 1);
            }
            ++chapter;
        }
    }
}

TEST(Campaign, PaysNoMissionLessThanTheOneBefore)
{
    engine::RegisterEngineTypes();
    RegisterGameTypes();
    UseGameContent();
    TestWorld test;

    constexpr int missions = IAPStoreData::levelsPerChapter *
                             static_cast<int>(IAPStoreData::IAPvehicleTypesOrder.size());
    // Starts at 2 because mission 1 has none before it to compare with.
    for (int mission = 2; mission <= missions; ++mission)
    {
        EXPECT_GE(FullReward(mission), FullReward(mission - 1)) << "mission " << mission;
    }
}
