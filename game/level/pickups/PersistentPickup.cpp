/*
 * Adds a lasting state to a pickup, and a value to a coin. The state manager gets each change
 * through StateChanged, true for there and false for taken, and hands back the stored one through
 * SetObjectState. Coins also report to the coin manager, which has a say in whether they may go
 * back.
 */
#include "game/level/pickups/PersistentPickup.h"

#include "engine/core/Guid.h"
#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Pickups
{

using Levels::PersistentLevelStateManager;

void PersistentPickup::Describe(engine::TypeBuilder<PersistentPickup>& type)
{
    type.Base<Pickup>()
        .Field("elementGUID", &PersistentPickup::elementGUID)
        .Field("comesBack", &PersistentPickup::comesBack);
}

const std::string& PersistentPickup::ElementGUID()
{
    if (elementGUID.empty())
    {
        elementGUID = engine::ToText(engine::Guid::New());
    }
    return elementGUID;
}

void PersistentPickup::ElementParametersSaving()
{
    Pickup::ElementParametersSaving();
    // Asked through the method and not the field, so that an element without a GUID gets one
    // before it is saved.
    elementParameters->Set("GUID", ElementGUID());
}

void PersistentPickup::ElementParametersLoaded()
{
    Pickup::ElementParametersLoaded();
    ReadParameter("GUID", elementGUID);
}

void PersistentPickup::OnFirstFrame()
{
    if (!comesBack)
    {
        PersistentLevelStateManager::Instance().RegisterClient(*this);
    }
    // Checked after registering, since SetObjectState may have marked it as taken; such a pickup
    // does not register with the PickupManager.
    if (!IsTaken())
    {
        Pickup::OnFirstFrame();
    }
}

void PersistentPickup::OnDestroy()
{
    PersistentLevelStateManager::Instance().RemoveClient(*this);
    Pickup::OnDestroy();
}

void PersistentPickup::SetObjectState(const engine::Value& state)
{
    // No stored state counts as still there. BeginTaken raises no event, so an old pickup is not
    // reported again.
    if (!state.Or(true))
    {
        BeginTaken();
    }
}

void PersistentPickup::OnPickedUp()
{
    StateChanged(*this, false);
    Pickup::OnPickedUp();
}

bool PersistentPickup::OnPutBack()
{
    StateChanged(*this, true);
    return true;
}

namespace Coins
{

void PersistentCoin::Describe(engine::TypeBuilder<PersistentCoin>& type)
{
    type.Base<PersistentPickup>().Field("value", &PersistentCoin::value);
}

void PersistentCoin::OnFirstFrame()
{
    PersistentPickup::OnFirstFrame();
    // Registers even when the coin was taken before, unlike the base class with its own manager.
    PickupCoinManager::Instance().RegisterClient(*this);
}

void PersistentCoin::OnDestroy()
{
    PickupCoinManager::Instance().RemoveClient(*this);
    PersistentPickup::OnDestroy();
}

void PersistentCoin::OnPickedUp()
{
    CollectedEvent(*this);
    PersistentPickup::OnPickedUp();
}

bool PersistentCoin::OnPutBack()
{
    // The coin manager is asked first. If it refuses, no state is reported and the coin stays
    // taken.
    return PickupCoinManager::Instance().TakeBack(*this) && PersistentPickup::OnPutBack();
}

} // namespace Coins

} // namespace VorurazIvoz::Pickups
