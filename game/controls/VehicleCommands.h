#pragma once

#include "engine/core/Event.h"
#include "game/controls/LitButtonCommand.h"

// Buttons for what can be switched in the car. They do nothing while the level has no car.

class BlinkersCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<BlinkersCommand>& type);

    /// Switches the blinkers of one side, and those of the other off.
    void HandlePressed(Button& pressed) override;

private:
    bool left = false;
};

/// Opens and closes the doors of a bus. Each press takes the button away; the bus stops show it.
class ChangeDoorCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ChangeDoorCommand>& type);

    /// Null when the scene has none.
    static engine::Ref<ChangeDoorCommand> Instance() { return instance; }

    void HandlePressed(Button& pressed) override;
    void OnCreate() override;

    bool DoorsOpened = false;
    engine::Event<bool> DoorsChanged; ///< whether they are open now

private:
    void HandleVehicleLoaded();

    static inline engine::Ref<ChangeDoorCommand> instance;
};

class CarHornCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<CarHornCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Changes one gear up or down among those ahead: into reverse leads the lever.
class ChangeGearCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ChangeGearCommand>& type);

    void HandlePressed(Button& pressed) override;

private:
    bool increase = true;
};

/// Fastens the seatbelts, for good.
class SeatbeltCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SeatbeltCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Holds the present speed until the player brakes.
class SpeedControlCommand final : public LitButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SpeedControlCommand>& type);

    void HandlePressed(Button& pressed) override;

private:
    bool IsOn() const override;
};

class SportCommand final : public LitButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SportCommand>& type);

    void HandlePressed(Button& pressed) override;

private:
    bool IsOn() const override;
};

class WipersCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<WipersCommand>& type);

    /// The button's picture turns upside down with each press.
    void HandlePressed(Button& pressed) override;
};
