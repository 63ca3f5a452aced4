/*
 * Asks the store for the count afresh on each check and keeps no copy: 0 fails, 1 passes.
 */
#include "game/economy/GameItemCondition.h"

#include "engine/core/TypeBuilder.h"
#include "game/economy/StoreManager.h"

void GameItemCondition::Describe(engine::TypeBuilder<GameItemCondition>& type)
{
    type.Base<ButtonCondition>().Field("itemID", &GameItemCondition::itemID);
}

bool GameItemCondition::IsFullfiled()
{
    return IAP::StoreManager::Instance().GetGameItemCount(itemID) > 0;
}
