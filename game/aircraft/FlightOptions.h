#pragma once

#include "engine/core/Component.h"
#include "game/aircraft/FlightSimulator.h"

class MenuWindow;
class ObserverCollider;
class ObserverTouch;

/// The player's switch for turning the pitch of the stick upside down, in menus and in the air.
class InvertJoystickButton final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<InvertJoystickButton>& type);

    bool IsOn() const { return isON; }

    /// What was chosen last.
    static bool StoredState();

    void SetOn() { Set(true); }
    void SetOff() { Set(false); }

    void OnFirstFrame() override;

private:
    void Check();
    void Set(bool on);
    void HandleTouchDown(ObserverTouch& touch);
    void HandleInvertJoy(bool invert);
    void HandleMenuOpen(MenuWindow& window);

    engine::Ref<engine::SceneObject> visON; ///< shown while it is on
    engine::Ref<engine::SceneObject> visOFF;
    bool isON = false;
};

/// The player's choice between two ways of steering an aeroplane.
class SteeringModeSwitch final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SteeringModeSwitch>& type);

    /// Steers like this from now on.
    void SetModeVal(FlightSimulatorTypes type);

    /// What was chosen last.
    static FlightSimulatorTypes StoredMode();

    void OnFirstFrame() override;

private:
    void HandleCasual1() { SetModeVal(FlightSimulatorTypes::casual1); }
    void HandleCasual(ObserverTouch&) { SetModeVal(FlightSimulatorTypes::casual2); }
    void HandlePro(ObserverTouch&) { SetModeVal(FlightSimulatorTypes::pro); }

    engine::Ref<ObserverCollider> ocCas2; ///< touched for each
    engine::Ref<ObserverCollider> ocPro;
    engine::Ref<engine::SceneObject> proModeON; ///< shown while it is chosen
    engine::Ref<engine::SceneObject> proModeOFF;
    engine::Ref<engine::SceneObject> casual_2_ModeON;
    engine::Ref<engine::SceneObject> casual_2_ModeOFF;
};
