#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/controls/pads/IInputDevice.h"

#include <memory>
#include <vector>

class PadDevice;

/// The game pads: which are connected, which one drives, and whether it drives or works windows.
class InputManager final : public engine::Referable
{
public:
    static InputManager& Instance();

    /// The pad that was used last; null without any.
    static IInputDevice* ActiveDevice();
    static std::vector<std::shared_ptr<IInputDevice>> ConnectedDevices();
    static bool IsAnyConnected() { return ActiveDevice() != nullptr; }

    /// Nothing else wants keys and pads: no window, dialog, map or pause, and no level that is being
    /// loaded.
    static bool IsInputForDriving();

    static inline engine::Event<IInputDevice&> DeviceConnected;
    static inline engine::Event<IInputDevice&> DeviceDisconnected;
    static inline engine::Event<IInputDevice*> ActiveDeviceChanged; ///< null: none is left

    /// Looks what has changed, once in each frame.
    void Update();

private:
    void TakeNewDevices();
    void DropLostDevices();
    void SetActiveDevice(std::shared_ptr<PadDevice> device);
    void SetProfileState(InputManagement::ProfileState state);

    std::vector<std::shared_ptr<PadDevice>> connectedDevices;
    std::shared_ptr<PadDevice> activeDevice;
    InputManagement::ProfileState profileState = InputManagement::ProfileState::Menu;
};

/// Keeps the game pads up to date in its scene.
class PadWatcher final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PadWatcher>& type);

    void OnFrame() override { InputManager::Instance().Update(); }
};

/// Only while a game pad is connected, or only while none is.
class ShowElementWithPadConnected final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithPadConnected>& type);

    void OnCreate() override;

    bool stateWithPadConnected = true;

private:
    void HandleDevicesChanged(IInputDevice&) { Evaluate(); }
    void Evaluate();
};
