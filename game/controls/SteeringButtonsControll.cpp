/*
 * Keeps the player's hand and type in RemotePrefsAgent and passes them to SteeringOptionsManager.
 * A new setup there triggers Init, which reads both values, applies them and then raises the Set
 * events. Later choices come in through the two setters, which store, apply and announce them in
 * that order.
 */
#include "game/controls/SteeringButtonsControll.h"

#include "engine/core/TypeBuilder.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/SceneSingleton.h"

namespace
{

// The keys that players' choices are stored under: changing them would lose the choices.
const std::string handKey = "SteeringHandSteeringOptionsManager+SteeringSetup";
const std::string typeKey = "SteeringTypeSteeringOptionsManager+SteeringSetup";

/// Null until a vehicle has controls.
engine::Ref<SteeringOptionsManager> ReadyOptions()
{
    const engine::Ref<SteeringOptionsManager> options = SteeringOptionsManager::Instance();
    return options != nullptr && options->CurrentSteeringSetup() != nullptr
               ? options
               : engine::Ref<SteeringOptionsManager>();
}

} // namespace

void SteeringButtonsControll::Describe(engine::TypeBuilder<SteeringButtonsControll>&) {}

engine::Ref<SteeringButtonsControll> SteeringButtonsControll::Instance()
{
    return SceneSingleton<SteeringButtonsControll>::Find();
}

void SteeringButtonsControll::OnCreate()
{
    if (const engine::Ref<SteeringOptionsManager> options = SteeringOptionsManager::Instance())
    {
        // Init waits for this event because the defaults it falls back on belong to the vehicle's
        // setup.
        options->SteeringSetupSet.Add(this, &SteeringButtonsControll::Init);
    }
}

void SteeringButtonsControll::Init()
{
    // Neither pointer is checked: the manager raises SteeringSetupSet only after it has a current
    // setup.
    const SteeringOptionsManager::SteeringSetup& setup =
        *SteeringOptionsManager::Instance()->CurrentSteeringSetup();
    const auto hand = static_cast<SteeringHand>(
        RemotePrefsAgent::GetInt(handKey, static_cast<int>(setup.defaultHand)));
    const int type = RemotePrefsAgent::GetInt(typeKey, setup.defaultType);
    // The setters raise the Changed events before the Set events below, so switches that have
    // already begun follow here, and new ones begin there.
    SetSteeringHand(hand);
    SetSteeringType(type);
    SteeringHandSet(hand);
    SteeringTypeSet(type);
}

void SteeringButtonsControll::SetSteeringHand(SteeringHand hand)
{
    // Before a setup exists the call does nothing, not even store the hand.
    if (const engine::Ref<SteeringOptionsManager> options = ReadyOptions())
    {
        RemotePrefsAgent::SetInt(handKey, static_cast<int>(hand));
        options->SetSteeringHand(hand);
        SteeringHandChanged(hand);
    }
}

void SteeringButtonsControll::SetSteeringType(int type)
{
    if (const engine::Ref<SteeringOptionsManager> options = ReadyOptions())
    {
        RemotePrefsAgent::SetInt(typeKey, type);
        options->SetSteeringType(type);
        SteeringTypeChanged(type);
    }
}
