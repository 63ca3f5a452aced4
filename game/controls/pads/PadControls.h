#pragma once

#include "game/controls/InputControll.h"
#include "game/ui/touch/TouchSurface.h"

#include <memory>

class GearStick;
class IInputDevice;

// What a game pad drives with. Without a pad all of these stand still.

/// Base of the controls that a pad moves; the name says which of the vehicle's controls it is.
class ControllerControl : public InputControll
{
public:
    static void Describe(engine::TypeBuilder<ControllerControl>& type);

    void OnFrame() override;

private:
    virtual float Read(const IInputDevice& pad) const = 0;
};

class ControllerSteer final : public ControllerControl
{
public:
    static void Describe(engine::TypeBuilder<ControllerSteer>& type);

private:
    float Read(const IInputDevice& pad) const override;
};

class ControllerThrottle final : public ControllerControl
{
public:
    static void Describe(engine::TypeBuilder<ControllerThrottle>& type);

private:
    float Read(const IInputDevice& pad) const override;
};

class ControllerBrake final : public ControllerControl
{
public:
    static void Describe(engine::TypeBuilder<ControllerBrake>& type);

private:
    float Read(const IInputDevice& pad) const override;
};

class ControllerHandBrake final : public ControllerControl
{
public:
    static void Describe(engine::TypeBuilder<ControllerHandBrake>& type);

private:
    float Read(const IInputDevice& pad) const override;
};

/// Lets the left face button press a button of the interface, while that can be pressed.
class ControllerButtonWrapper final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ControllerButtonWrapper>&) {}

    void OnFrame() override;
};

/// Moves the gear lever with the upper face button.
class ControllerGearShiftWrapper final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ControllerGearShiftWrapper>& type);

    void OnFrame() override;

    engine::Ref<GearStick> gearStick;
};

/// Looks around with the right stick: drags the touch surfaces of its object as a finger would.
class ControllerFreeMoveCamWrapper final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ControllerFreeMoveCamWrapper>& type);

    void OnFrame() override;

    float camSpeedMultiplier = 0.5f; ///< the way in 1/60 s, in the interface's units

private:
    using Step = void (TouchSurface::*)(ObserverTouch&);
    void Drag(Step step);

    std::shared_ptr<ObserverTouch> touch; ///< null until the stick is moved
    bool isMoving = false;
};
