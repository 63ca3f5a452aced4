#pragma once

#include "engine/core/Event.h"
#include "game/economy/IAPStoreData.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>

class ChapterOpenAfterCongratsPopup;
class CurrencyOnlyCondition;
class DisplayIAPCurrencyCost;
class MenuWindow;

/// Offers a vehicle for coins: one window for those who have enough, one for those who have not.
/// There is a pair for the menus and one for the end screen.
class CurrencyMenus final : public engine::Component
{
public:
    static constexpr const char* CommonEnoughCurrencyMenuName = "CommonCurrencyEnoughMenu";
    static constexpr const char* CommonNotEnoughCurrencyMenuName = "CommonCurrencyNotEnoughMenu";
    static constexpr const char* EndScreenEnoughCurrencyMenuName = "EndScreenCurrencyEnoughMenu";
    static constexpr const char* EndScreenNotEnoughCurrencyMenuName =
        "EndScreenCurrencyNotEnoughMenu";

    static void Describe(engine::TypeBuilder<CurrencyMenus>& type);

    /// Nothing opens for a vehicle that is not for sale.
    static void OpenCommon(VehicleType vehicle);
    static void OpenEndScreen(VehicleType vehicle);
    static void CloseAll();

    static inline engine::Event<> SpecificGarageVehicleBought;
    static inline engine::Event<> NothingBought;

    /// The vehicle that the windows are about.
    static inline VehicleType vehicleType = static_cast<VehicleType>(-1);

    void OnFirstFrame() override;

    engine::Ref<ChapterOpenAfterCongratsPopup> chapterOpenAfterCongratsPopup;
    engine::Ref<engine::SceneObject> unlockContent;
    engine::Ref<engine::SceneObject> congratulationsContent;
    engine::Ref<MenuWindow> EnoughCurrencyMenu;
    engine::Ref<MenuWindow> NotEnoughCurrencyMenu;
    engine::Ref<DisplayIAPCurrencyCost> notEnoughCurrencyIAPCurrencyCount;
    engine::Ref<DisplayIAPCurrencyCost> unlockCarDisplayIAPCurrencyCount;
    engine::Ref<CurrencyOnlyCondition> unlockCarCurrencyCondition; ///< of the unlock button
    engine::Ref<engine::Transform> imagesParent; ///< a picture for each vehicle, by its name

private:
    static void Open(VehicleType vehicle, const char* enoughMenu, const char* notEnoughMenu);

    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleCloseButton(Button& button);
    void HandleBalanceChanged(int balance);
    void HandleItemObtained(const std::string& name);
    void TellVehicleBought();

    IAP::IAPItemID currentIAP = static_cast<IAP::IAPItemID>(-1);
};

/// Buys a chapter's vehicle at once, or shows the chapters when the coins do not suffice.
class OpenCurrencyCommonMenu final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenCurrencyCommonMenu>& type);

    /// The same without a button.
    void BuyOutside();

    void HandleButtonUp(Button& pressed) override;

    VehicleType vehicleType = static_cast<VehicleType>(-1);
};

/// Offers the vehicle after the present one, at the end of a level.
class OpenCurrencyEndScreenMenu final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenCurrencyEndScreenMenu>& type);

    void HandlePressed(Button& pressed) override;
};
