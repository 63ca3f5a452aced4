/*
 * Turns button presses into calls to StoreManager, which changes the balance or the stock, saves
 * it and tells the displays. The commands keep no shop state themselves, just the amounts and item
 * IDs set on them. One amount, that of AddGameItemCommand, is replaced by a remote parameter once
 * the application has initialized.
 */
#include "game/economy/StoreCommands.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/StoreManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/startup/ApplicationInitialization.h"

using IAP::StoreManager;

void AddCurrencyCommand::Describe(engine::TypeBuilder<AddCurrencyCommand>& type)
{
    type.Base<ButtonCommand>().Field("currencyCount", &AddCurrencyCommand::currencyCount);
}

void AddCurrencyCommand::HandlePressed(Button&)
{
    StoreManager& store = StoreManager::Instance();
    // SetCurrencyCount takes a total, not a difference, so the current balance has to be added
    // here.
    store.SetCurrencyCount(store.CurrencyCount() + currencyCount);
}

void AddGameItemCommand::Describe(engine::TypeBuilder<AddGameItemCommand>& type)
{
    type.Base<ButtonCommand>()
        .Field("itemID", &AddGameItemCommand::itemID)
        .Field("itemCount", &AddGameItemCommand::itemCount);
}

void AddGameItemCommand::OnCreate()
{
    // This override hides the base class's set-up, which therefore has to be called explicitly.
    ButtonCommand::OnCreate();
    ApplicationInitialization::WhenInitialized(this, &AddGameItemCommand::ReadItemCount);
}

void AddGameItemCommand::ReadItemCount()
{
    const std::string item = engine::NameOf(itemID);
    // For continue_level the key is "VIDEO_AD_ITEM_COUNT_CONTINUE_LEVEL". The fallback is 1, not
    // the itemCount set before.
    itemCount =
        PluginManagerUtil::GetRemoteParameterInt("VIDEO_AD_ITEM_COUNT_" + engine::ToUpper(item), 1);
}

void AddGameItemCommand::HandlePressed(Button&)
{
    StoreManager::Instance().AddGameItems(itemID, itemCount);
}

void UseGameItemCommand::Describe(engine::TypeBuilder<UseGameItemCommand>& type)
{
    type.Base<ButtonCommand>().Field("itemID", &UseGameItemCommand::itemID);
}

void UseGameItemCommand::HandlePressed(Button&)
{
    StoreManager::Instance().UseGameItem(itemID);
}

void Describe(engine::TypeBuilder<OpenOfferWall::OfferWallVariant>& type)
{
    type.Value("DEFAULT_WALL", OpenOfferWall::OfferWallVariant::DEFAULT_WALL);
}

void OpenOfferWall::Describe(engine::TypeBuilder<OpenOfferWall>& type)
{
    type.Base<ButtonCommand>().Field("offerWallVariant", &OpenOfferWall::offerWallVariant);
}

void OpenOfferWall::HandlePressed(Button&)
{
    // The variant goes on as its name, not its number, so renaming an enum value changes what is
    // requested.
    StoreManager::Instance().OpenOfferWall(engine::NameOf(offerWallVariant));
}
