/*
 * Listens for menus opening and closing, and while the menu named EndGameMenu is open it answers a
 * vehicle purchase with a picture and a congratulation window. The static helpers need no
 * instance: they answer questions about the store's vehicle order and about ownership. One of them
 * also combines the selected level with saved scores to tell whether a block of levels is cleared.
 * SetCarRealName stands apart and fills a label once, at its first frame.
 */
#include "game/frontend/ShowCurrencyPopupAtEndScreen.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <algorithm>

namespace
{

constexpr auto& vehicleTypesOrder = IAP::IAPStoreData::IAPvehicleTypesOrder;

// Being for sale means no more than not being owned; price and chapter play no part. The searches
// below rest on this test.
bool IsForSale(VehicleType vehicle)
{
    return !IAP::StoreManager::Instance().OwnsVehicle(vehicle);
}

} // namespace

void ShowCurrencyPopupAtEndScreen::Describe(engine::TypeBuilder<ShowCurrencyPopupAtEndScreen>& type)
{
    type.Field("CongratulationsCurrencyPurchase",
               &ShowCurrencyPopupAtEndScreen::CongratulationsCurrencyPurchase)
        .Field("CongratulationsCurrencyPurchaseImagesParent",
               &ShowCurrencyPopupAtEndScreen::CongratulationsCurrencyPurchaseImagesParent);
}

void ShowCurrencyPopupAtEndScreen::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &ShowCurrencyPopupAtEndScreen::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &ShowCurrencyPopupAtEndScreen::HandleMenuClose);
}

void ShowCurrencyPopupAtEndScreen::HandleMenuOpen(MenuWindow& menu)
{
    // The purchase event is heard just between the opening and the closing of this menu, so a
    // vehicle bought elsewhere brings up no congratulation. The name must match the one in
    // HandleMenuClose, or the subscription would outlive the menu.
    if (menu.Name() == "EndGameMenu")
    {
        CurrencyMenus::SpecificGarageVehicleBought.Add(
            this, &ShowCurrencyPopupAtEndScreen::HandleVehicleBought);
    }
}

void ShowCurrencyPopupAtEndScreen::HandleMenuClose(MenuWindow& menu)
{
    if (menu.Name() == "EndGameMenu")
    {
        // Unsubscribes before the currency menus close, so that a purchase reported during the
        // closing no longer opens the window.
        CurrencyMenus::SpecificGarageVehicleBought.Remove(
            this, &ShowCurrencyPopupAtEndScreen::HandleVehicleBought);
        CurrencyMenus::CloseAll();
    }
}

void ShowCurrencyPopupAtEndScreen::HandleVehicleBought()
{
    // The event carries no vehicle, so it is read from the static field of CurrencyMenus. The
    // picture is chosen first, so the window opens with the right one.
    ShowPictureOf(CurrencyMenus::vehicleType, *CongratulationsCurrencyPurchaseImagesParent);
    MenuManager::Instance().OpenMenu(CongratulationsCurrencyPurchase);
}

void ShowCurrencyPopupAtEndScreen::ShowPictureOf(VehicleType vehicle,
                                                 engine::Transform& imagesParent)
{
    // Pictures are matched by the exact name of the enum value. Children with other names are
    // switched off, so the picture of an earlier purchase disappears; without a match none is
    // shown.
    const std::string name = engine::NameOf(vehicle);
    for (engine::Transform* image : imagesParent.Children())
    {
        image->Object().SetActive(image->Name() == name);
    }
}

std::span<const VehicleType> ShowCurrencyPopupAtEndScreen::VehicleTypesOrder()
{
    return vehicleTypesOrder;
}

std::optional<VehicleType> ShowCurrencyPopupAtEndScreen::TryGetNextVehicle(VehicleType current)
{
    // Goes by chapter number, not by position in the order: a vehicle of chapter 2 leads to the
    // one of chapter 3. Empty when the current vehicle belongs to no chapter.
    const std::optional<int> chapter = IAP::IAPStoreData::ChapterOf(current);
    return chapter.has_value() ? IAP::IAPStoreData::VehicleOfChapter(*chapter + 1) : std::nullopt;
}

std::optional<VehicleType> ShowCurrencyPopupAtEndScreen::TryGetFirstLockedVehicle()
{
    const VehicleType current = Garage::CurrentConfig().CurrentVehicleType();
    // The search starts at the chosen vehicle itself and does not wrap round. With index 2 chosen,
    // an unowned vehicle at index 1 is passed over, and the result is empty if all from index 2 on
    // are owned. The index must lie within the order, as it is added to an iterator.
    const auto first = vehicleTypesOrder.begin() + IAP::IAPStoreData::GetVehicleIndex(current);
    const auto locked = std::find_if(first, vehicleTypesOrder.end(), &IsForSale);
    return locked != vehicleTypesOrder.end() ? std::optional(*locked) : std::nullopt;
}

int ShowCurrencyPopupAtEndScreen::LatestUnlockedVehicleIndex()
{
    // Runs from the end so that the first owned vehicle met is the last in the order. Index 0 is
    // not tested: the result 0 also covers a player who owns none.
    for (std::size_t index = vehicleTypesOrder.size() - 1; index > 0; --index)
    {
        if (!IsForSale(vehicleTypesOrder[index]))
        {
            return static_cast<int>(index);
        }
    }
    return 0;
}

bool ShowCurrencyPopupAtEndScreen::AllLevelsWithVehicleTypeCleared(VehicleType vehicle)
{
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const auto interval = GameConfigDataManager::Instance().Config().TryGetCustomParameter(
        selection.GameMode(),
        VorurazIvoz::GameConfiguration::SimpleConfigurationParameters::LevelUnlockInterval);
    // A missing interval counts as 1, which makes each level its own block. The lower limit of 1
    // prevents a division by zero below and keeps a negative value from turning into a huge
    // unsigned one.
    const auto blockSize =
        static_cast<std::size_t>(std::max(interval ? interval->Or<int>(1) : 1, 1));

    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(selection.GameMode(), false);
    const auto found = std::find(levels.begin(), levels.end(), selection.LevelName());
    // A selected level that is not in the list is treated as the first one, so the first block is
    // checked.
    const std::size_t index =
        found != levels.end() ? static_cast<std::size_t>(found - levels.begin()) : 0;
    engine::LogInfo("level index in show currency popup " + std::to_string(index));

    // Mode and difficulty are those selected now, but the vehicle is the caller's. A record's
    // position is taken to be its level's position in the list above.
    const LevelScoreDataManager::Records records = LevelScoreDataManager::Instance().LoadModeScores(
        selection.GameMode(), selection.GameDifficulty(), vehicle);
    // Integer division rounds down to the start of the block. With blocks of 5 and level index 7,
    // first is 5 and levels 5 to 9 are checked; with 8 records the loop ends after 7, since the
    // last block may be short.
    const std::size_t first = index / blockSize * blockSize;
    for (std::size_t level = first; level < std::min(first + blockSize, records.size()); ++level)
    {
        if (records[level]->StarCount < 1)
        {
            return false;
        }
    }
    return true;
}

void SetCarRealName::Describe(engine::TypeBuilder<SetCarRealName>& type)
{
    type.Field("vehicle", &SetCarRealName::vehicle).Field("label", &SetCarRealName::label);
}

void SetCarRealName::OnFirstFrame()
{
    if (label == nullptr)
    {
        label = GetComponent<Label>();
    }
    // With neither a set label nor one on the object, nothing happens. The text is written this
    // one time, so a later change of vehicle does not show.
    if (label != nullptr)
    {
        label->SetText(MissionNames::DisplayNameOf(vehicle));
    }
}
