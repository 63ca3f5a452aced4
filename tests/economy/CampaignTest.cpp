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
    const std::string level = (mission < 10 ? "level0" : "level") + std::to_string(mission);
    const auto reward = GameConfigDataManager::Instance().Config().TryGetCustomParameter(
        GameMode::Quarnel, level, MissionConfigurationParameters::Reward);
    return reward ? reward->Or<int>(0) : 0;
}

} // namespace

/// The whole campaign, each mission won once and without any video.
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
    } players[] = {
        {"steady", {2, 2, 2, 2, 2}}, {"brave", {3, 3, 2, 1, 1}}, {"learning", {1, 1, 2, 3, 3}}};
    for (const auto& [player, stars] : players)
    {
        int balance = 0;
        for (int chapter = 0; const VehicleType vehicle : IAPStoreData::IAPvehicleTypesOrder)
        {
            SCOPED_TRACE(engine::Format("{0} player, chapter {1}", player, chapter + 1));
            if (chapter > 0)
            {
                const int price =
                    IAPStoreData::iapCurrencyCost.At(IAPStoreData::vehiclesToIAPsMap.At(vehicle));
                EXPECT_GE(balance, price);
                EXPECT_LT(balance, 3 * price) << "coins that buy nothing are worth nothing";
                balance -= price;
            }
            for (int mission = 0; mission < IAPStoreData::levelsPerChapter; ++mission)
            {
                const int reward =
                    FullReward(chapter * IAPStoreData::levelsPerChapter + mission + 1);
                EXPECT_GT(reward, 0);
                balance += AddCurrencyRewardAtEndOfGame::CalculateReward(
                    reward, 0, stars[static_cast<std::size_t>(mission)]);
            }
            ++chapter;
        }
    }
}
