#pragma once

#include "game/economy/IAPStoreData.h"
#include "game/ui/buttons/ButtonCondition.h"

/// The player holds at least one of an item.
class GameItemCondition final : public ButtonCondition
{
public:
    static void Describe(engine::TypeBuilder<GameItemCondition>& type);

    bool IsFullfiled() override;

    IAP::GameItemID itemID = IAP::GameItemID::continue_level;
};
