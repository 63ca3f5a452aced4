/*
 * Steps through the garage's vehicles and settles which one becomes the player's choice. The
 * switch buttons change only what is shown; closing the window makes that the choice if the player
 * owns it. Changes made elsewhere, in the level settings or the configuration, come in through two
 * handlers that look the vehicle up in the list. Each path that shows another vehicle ends in
 * TellCurrent, which updates the buttons and then tells the listeners.
 */
#include "game/economy/GarageManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/economy/StoreManager.h"
#include "game/level/GameSettings.h"
#include "game/performance/DevicePerformance.h"
#include "game/scenes/SceneSingleton.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

using Garage::GarageConfigDataManager;

namespace
{

constexpr const char* garageMenuName = "Garage";

void WarnOfMissing(VehicleType vehicleType)
{
    engine::LogWarning("GarageManager: VehicleType was changed outside to \"" +
                       engine::NameOf(vehicleType) +
                       "\" - which is not present in GarageVehiclesList");
}

} // namespace

void GarageManager::Describe(engine::TypeBuilder<GarageManager>& type)
{
    type.Field("backgroundScenode", &GarageManager::backgroundScenode)
        .Field("switchCarNextButton", &GarageManager::switchCarNextButton)
        .Field("switchCarPreviousButton", &GarageManager::switchCarPreviousButton)
        .Field("cyclicList", &GarageManager::cyclicList)
        .Field("colorPicker", &GarageManager::colorPicker);
}

engine::Ref<GarageManager> GarageManager::Instance()
{
    return SceneSingleton<GarageManager>::Find();
}

void GarageManager::OnFirstFrame()
{
    switchCarNextButton->ButtonUp.Add(this, &GarageManager::HandleSwitchCarNextButtonPressed);
    switchCarPreviousButton->ButtonDown.Add(this,
                                            &GarageManager::HandleSwitchCarPreviousButtonPressed);
    MenuManager::Instance().MenuOpen.Add(this, &GarageManager::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &GarageManager::HandleMenuClose);
    GameSettings::Instance().levelSettings.VehicleTypeChanged.Add(
        this, &GarageManager::HandleVehicleTypeChangedOutside);
    Garage::CurrentConfig().CurrentGarageVehicleTypeChanged.Add(
        this, &GarageManager::HandleCurrentGarageVehicleChangedOutside);
    ApplicationInitialization::WhenInitialized(this, &GarageManager::HandleInitializedEvent);
}

void GarageManager::HandleInitializedEvent()
{
    if (backgroundScenode == nullptr)
    {
        backgroundScenode = engine::FindObject("Backgrounds");
    }
    // A window opened before the listeners were added is caught up with here, or the background
    // would stay visible behind the garage.
    if (const engine::Ref<MenuWindow> current = MenuManager::Instance().CurrentMenu())
    {
        HandleMenuOpen(*current);
    }
    engine::LightmapMode& lightmaps = engine::RenderSettings::Current().lightmapMode;
    // Only slower devices, and only from this one mode; any other setting is left alone.
    if (Performance::DevicePerformance::Instance().ClassSlowerEqual(
            Performance::DevicePerformanceClass::Medium_Slow) &&
        lightmaps == engine::LightmapMode::CombinedDirectional)
    {
        lightmaps = engine::LightmapMode::NonDirectional;
    }
    // Listeners hear that the garage is ready before they hear of its first vehicle.
    GarageManagerInitialized();
    TellCurrent();
}

void GarageManager::CheckSwitchCarButtonsVisibility()
{
    // In a cyclic list there is always a next and a previous one, so the buttons are left as they
    // are.
    if (!cyclicList)
    {
        const GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
        switchCarPreviousButton->Object().SetActive(!vehicles.IsSelectedFirst());
        switchCarNextButton->Object().SetActive(!vehicles.IsSelectedLast());
    }
}

void GarageManager::OnGarageVehicleChanged(GarageVehicle& vehicle)
{
    CheckSwitchCarButtonsVisibility();
    GarageVehicleChanged(vehicle);
}

void GarageManager::TellCurrent()
{
    OnGarageVehicleChanged(GarageVehiclesList::Instance()->CurrentGarageVehicle());
}

void GarageManager::HandleSwitchCarNextButtonPressed(Button&)
{
    GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
    // Checked here too, not left to the hidden button: with three vehicles and no cycle, a press
    // on the third does nothing.
    if (cyclicList || !vehicles.IsSelectedLast())
    {
        vehicles.ShowNext();
        TellCurrent();
    }
}

void GarageManager::HandleSwitchCarPreviousButtonPressed(Button&)
{
    GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
    if (cyclicList || !vehicles.IsSelectedFirst())
    {
        vehicles.ShowPrevious();
        TellCurrent();
    }
}

void GarageManager::HandleMenuOpen(MenuWindow& menu)
{
    if (menu.Name() == garageMenuName && backgroundScenode != nullptr)
    {
        backgroundScenode->SetActive(false);
    }
}

void GarageManager::HandleMenuClose(MenuWindow& menu)
{
    if (menu.Name() != garageMenuName)
    {
        return;
    }
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    const VehicleType shown = GarageVehiclesList::Instance()->CurrentGarageVehicle().vehicleType;
    // A locked vehicle does not become the choice, though the garage is still saved. For an owned
    // one that differs from the old choice, the setter raises the event that this class listens to
    // as well.
    if (IAP::StoreManager::Instance().OwnsVehicle(shown))
    {
        garage.Config().SetCurrentVehicleType(shown);
    }
    garage.SaveGarageConfig();
    // The background comes back only once the next window has opened.
    MenuManager::Instance().MenuOpened.Add(this,
                                           &GarageManager::HandleMenuOpenedAfterClosingGarage);
}

void GarageManager::HandleMenuOpenedAfterClosingGarage(MenuWindow&)
{
    // Works once per closing: otherwise each later window would bring the background back and
    // reset the vehicle, even the garage itself when opened again.
    MenuManager::Instance().MenuOpened.Remove(this,
                                              &GarageManager::HandleMenuOpenedAfterClosingGarage);
    if (backgroundScenode != nullptr)
    {
        backgroundScenode->SetActive(true);
    }
    // A vehicle that is still locked was only looked at.
    HandleVehicleTypeChangedOutside(Garage::CurrentConfig().CurrentVehicleType());
}

void GarageManager::HandleVehicleTypeChangedOutside(VehicleType vehicleType)
{
    GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
    // Nothing to do for the vehicle already shown, which is the usual case after leaving the
    // garage with an owned one.
    if (vehicles.CurrentGarageVehicle().vehicleType == vehicleType)
    {
        return;
    }
    if (vehicles.TryShowSpecificVehicle(vehicleType))
    {
        TellCurrent();
    }
    else
    {
        WarnOfMissing(vehicleType);
    }
}

void GarageManager::HandleCurrentGarageVehicleChangedOutside(VehicleType vehicleType)
{
    // Unlike the handler above, this tells the listeners even when the vehicle is already shown,
    // as after closing the garage on a newly chosen one.
    if (GarageVehiclesList::Instance()->TryShowSpecificVehicle(vehicleType))
    {
        TellCurrent();
    }
    else
    {
        WarnOfMissing(vehicleType);
    }
}

void SetGarageVehicleType::Describe(engine::TypeBuilder<SetGarageVehicleType>& type)
{
    type.Base<ButtonCommand>().Field("vehicleType", &SetGarageVehicleType::vehicleType);
}

void SetGarageVehicleType::HandleButtonUp(Button& pressed)
{
    // The base handles the release before the choice changes. The choice is only in memory here;
    // closing the garage window saves it.
    ButtonCommand::HandleButtonUp(pressed);
    Garage::CurrentConfig().SetCurrentVehicleType(vehicleType);
}
