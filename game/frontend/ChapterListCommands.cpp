/*
 * Links slide lists to the chapter buttons and to the vehicle chosen in the garage. On the first
 * frame the buttons receive their list, and a list's object starts to listen for focus changes, so
 * that the element in focus decides the garage's vehicle from then on.
 */
#include "game/frontend/ChapterListCommands.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/IAPStoreData.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/frontend/GarageVehicleTypeID.h"
#include "game/ui/lists/SlideList.h"
#include "sdk/ui/lists/ListElement.h"

#include <cmath>

void AssignListButton::Describe(engine::TypeBuilder<AssignListButton>& type)
{
    type.Field("slideList", &AssignListButton::slideList)
        .Field("openButtonCommands", &AssignListButton::openButtonCommands);
}

void AssignListButton::OnFirstFrame()
{
    for (const engine::Ref<ChapterOpenButtonCommand>& command : openButtonCommands)
    {
        command->list = slideList;
    }
}

void CurrentGarageVehicleTypeOnSlideListElementChangeCommand::OnFirstFrame()
{
    const engine::Ref<SlideList> slideList = GetComponent<SlideList>();
    if (slideList == nullptr)
    {
        return;
    }
    slideList->FocusChange.Add(
        this, &CurrentGarageVehicleTypeOnSlideListElementChangeCommand::HandleFocusChange);
    // The listener hears of later moves, so the element where the list stands already is handled
    // here. The sign of its index is dropped: -2 and 2 both give chapter 2. Without a vehicle for
    // that chapter the garage keeps its choice.
    if (const std::optional<VehicleType> vehicle =
            IAP::IAPStoreData::VehicleOfChapter(std::abs(slideList->CalculateCurrentElement())))
    {
        Garage::CurrentConfig().SetCurrentVehicleType(*vehicle);
    }
}

void CurrentGarageVehicleTypeOnSlideListElementChangeCommand::HandleFocusChange(
    ListElement& element)
{
    // An element without a GarageVehicleTypeID leaves the garage as it is.
    if (const engine::Ref<GarageVehicleTypeID> id = element.GetComponent<GarageVehicleTypeID>())
    {
        Garage::CurrentConfig().SetCurrentVehicleType(id->vehicleType);
    }
}

void RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside::Describe(
    engine::TypeBuilder<RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside>& type)
{
    type.Field("slideList",
               &RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside::slideList);
}
