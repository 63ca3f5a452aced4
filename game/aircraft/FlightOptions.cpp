/*
 * Keeps two steering choices the same in the stored preferences, in the flight manager and in the
 * on and off pictures. Each switch loads its stored value on the first frame, and a change passes
 * through one setter that updates all three. The invert switch also follows the manager's event
 * and loads again when a menu opens, because the choice can change elsewhere.
 */
#include "game/aircraft/FlightOptions.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/touch/ObserverCollider.h"

namespace
{

constexpr const char* invertKey = "invertInput";
constexpr const char* modeKey = "GameSteeringFlightMode";

void Show(const engine::Ref<engine::SceneObject>& object, bool isShown)
{
    if (object != nullptr)
    {
        object->SetActive(isShown);
    }
}

} // namespace

void InvertJoystickButton::Describe(engine::TypeBuilder<InvertJoystickButton>& type)
{
    type.Field("visON", &InvertJoystickButton::visON)
        .Field("visOFF", &InvertJoystickButton::visOFF)
        .Method("SetOn", &InvertJoystickButton::SetOn)
        .Method("SetOff", &InvertJoystickButton::SetOff);
}

void InvertJoystickButton::OnFirstFrame()
{
    // Runs before the handlers are added, so that this first Set cannot come back through
    // HandleInvertJoy.
    Check();
    GetComponent<ObserverCollider>()->TouchDown.Add(this, &InvertJoystickButton::HandleTouchDown);
    if (const engine::Ref<FlightManager> flight = FlightManager::Instance())
    {
        flight->InvertInput.Add(this, &InvertJoystickButton::HandleInvertJoy);
    }
    MenuManager::Instance().MenuOpen.Add(this, &InvertJoystickButton::HandleMenuOpen);
}

bool InvertJoystickButton::StoredState()
{
    return RemotePrefsAgent::GetInt(invertKey) == 1;
}

void InvertJoystickButton::Check()
{
    Set(StoredState());
}

void InvertJoystickButton::Set(bool on)
{
    RemotePrefsAgent::SetInt(invertKey, on ? 1 : 0);
    // Has to change before the manager is told: HandleInvertJoy then finds the same value and does
    // not call Set again.
    isON = on;
    Show(visON, on);
    Show(visOFF, !on);
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    // There is no manager unless the player flies; the choice is then only stored and shown.
    if (flight != nullptr && flight->isInputModeInvert != on)
    {
        flight->SetInvertInputMode(on);
    }
}

void InvertJoystickButton::HandleTouchDown(ObserverTouch&)
{
    Set(!isON);
}

void InvertJoystickButton::HandleInvertJoy(bool invert)
{
    if (invert != isON)
    {
        Set(invert);
    }
}

void InvertJoystickButton::HandleMenuOpen(MenuWindow&)
{
    Check(); // another one may have been touched
}

void SteeringModeSwitch::Describe(engine::TypeBuilder<SteeringModeSwitch>& type)
{
    type.Field("ocCas2", &SteeringModeSwitch::ocCas2)
        .Field("ocPro", &SteeringModeSwitch::ocPro)
        .Field("proModeON", &SteeringModeSwitch::proModeON)
        .Field("proModeOFF", &SteeringModeSwitch::proModeOFF)
        .Field("casual_2_ModeON", &SteeringModeSwitch::casual_2_ModeON)
        .Field("casual_2_ModeOFF", &SteeringModeSwitch::casual_2_ModeOFF)
        .Method("HandleCasual1", &SteeringModeSwitch::HandleCasual1);
}

void SteeringModeSwitch::OnFirstFrame()
{
    ocCas2->TouchDown.Add(this, &SteeringModeSwitch::HandleCasual);
    ocPro->TouchDown.Add(this, &SteeringModeSwitch::HandlePro);
    SetModeVal(StoredMode());
}

FlightSimulatorTypes SteeringModeSwitch::StoredMode()
{
    // Stored in another order than the types have.
    switch (RemotePrefsAgent::GetInt(modeKey, 2))
    {
    case 0:
        return FlightSimulatorTypes::casual1;
    case 1:
        return FlightSimulatorTypes::pro;
    // A key that was never stored gives 2 and ends here, as does any unknown number.
    default:
        return FlightSimulatorTypes::casual2;
    }
}

void SteeringModeSwitch::SetModeVal(FlightSimulatorTypes type)
{
    if (const engine::Ref<FlightManager> flight = FlightManager::Instance())
    {
        flight->flightSimulatorType = type;
    }
    const bool isPro = type == FlightSimulatorTypes::pro;
    const bool isCasual = type == FlightSimulatorTypes::casual2;
    // Must mirror StoredMode. The type pro is 2 but is stored as 1, and casual2 is 1 but is stored
    // as 2, so storing the plain enum value would swap them.
    RemotePrefsAgent::SetInt(modeKey, isPro ? 1 : isCasual ? 2 : 0);
    Show(proModeON, isPro);
    Show(proModeOFF, !isPro);
    // With casual1 neither choice is lit: both OFF pictures show.
    Show(casual_2_ModeON, isCasual);
    Show(casual_2_ModeOFF, !isCasual);
}
