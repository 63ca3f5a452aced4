#pragma once

#include "game/economy/IAPStoreData.h"
#include "game/ui/commands/ButtonCommand.h"

// Commands that give or take coins and items.

class AddCurrencyCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<AddCurrencyCommand>& type);

    void HandlePressed(Button& pressed) override;

    int currencyCount = 1;
};

/// Gives so many of an item as the publisher says.
class AddGameItemCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<AddGameItemCommand>& type);

    void HandlePressed(Button& pressed) override;
    void OnCreate() override;

    IAP::GameItemID itemID = IAP::GameItemID::continue_level;
    int itemCount = 1;

private:
    void ReadItemCount();
};

class UseGameItemCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<UseGameItemCommand>& type);

    void HandlePressed(Button& pressed) override;

    IAP::GameItemID itemID = IAP::GameItemID::continue_level;
};

/// Leads to where the player can earn coins.
class OpenOfferWall final : public ButtonCommand
{
public:
    enum class OfferWallVariant : std::int32_t
    {
        DEFAULT_WALL = 0
    };

    static void Describe(engine::TypeBuilder<OpenOfferWall>& type);

    void HandlePressed(Button& pressed) override;

    OfferWallVariant offerWallVariant = OfferWallVariant::DEFAULT_WALL;
};
void Describe(engine::TypeBuilder<OpenOfferWall::OfferWallVariant>& type);
