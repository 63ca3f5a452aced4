/*
 * Compares the pads that the engine reports with the list of known devices once per frame, and
 * picks the one that the controls read. PadWatcher starts this, and Update first drops and adds
 * devices, then chooses the active one, then tells the devices whether they drive. Events go out
 * only after the list and the active device are settled, so ShowElementWithPadConnected can ask
 * IsAnyConnected from its handlers.
 */
#include "game/controls/pads/InputManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/input/InputLayer.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/pads/PadDevice.h"
#include "game/level/GameManager.h"
#include "game/ui/touch/DragObserver.h"

#include <algorithm>

using InputManagement::ProfileState;
using VorurazIvoz::Gameplay::GameManager;

InputManager& InputManager::Instance()
{
    return engine::OnePerWorld([] { return new InputManager; });
}

IInputDevice* InputManager::ActiveDevice()
{
    return Instance().activeDevice.get();
}

std::vector<std::shared_ptr<IInputDevice>> InputManager::ConnectedDevices()
{
    const auto& devices = Instance().connectedDevices;
    // A copy that shares ownership, so the caller may keep it while pads come and go.
    return {devices.begin(), devices.end()};
}

bool InputManager::IsInputForDriving()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // No level at all counts as free to drive here; Update asks for a level in addition.
    const bool mayDrive = level == nullptr || (!level->IsLoadingLevel() && !level->IsPaused());
    return mayDrive && !DragObserver::BlockTouches() && engine::InputLayer::Ground().IsOnTop();
}

void InputManager::SetActiveDevice(std::shared_ptr<PadDevice> device)
{
    if (device != activeDevice)
    {
        activeDevice = std::move(device);
        ActiveDeviceChanged(activeDevice.get());
    }
}

void InputManager::Update()
{
    DropLostDevices();
    TakeNewDevices();
    const auto used = std::ranges::find_if(connectedDevices, &PadDevice::IsInUse);
    // With a device in the list activeDevice is never null, since the two calls above see to that.
    // The active pad keeps its place while it is in use, so two players pressing at once don't
    // make it jump to and fro.
    if (used != connectedDevices.end() && !activeDevice->IsInUse())
    {
        SetActiveDevice(*used);
    }
    const bool isDriving = GameManager::Instance() != nullptr && IsInputForDriving();
    SetProfileState(isDriving ? ProfileState::Gameplay : ProfileState::Menu);
}

void InputManager::TakeNewDevices()
{
    for (const engine::GamePad& pad : engine::Input::Pads())
    {
        if (std::ranges::find(connectedDevices, pad.id, &PadDevice::Id) == connectedDevices.end())
        {
            // Starts with the current state, because SetProfileState tells devices only about
            // changes.
            const auto device = std::make_shared<PadDevice>(pad, profileState);
            connectedDevices.push_back(device);
            SetActiveDevice(device);
            DeviceConnected(*device);
        }
    }
}

void InputManager::DropLostDevices()
{
    const std::vector<engine::GamePad>& pads = engine::Input::Pads();
    // The stable order keeps the pads in the order they were connected, so back() below is the
    // newest one left.
    const auto firstLost = std::ranges::stable_partition(connectedDevices, [&](const auto& device) {
        return std::ranges::find(pads, device->Id(), &engine::GamePad::id) != pads.end();
    });
    // These copies keep the lost devices alive until their handlers have run.
    const std::vector<std::shared_ptr<PadDevice>> lost(firstLost.begin(), firstLost.end());
    connectedDevices.erase(firstLost.begin(), firstLost.end());
    if (std::ranges::find(connectedDevices, activeDevice) == connectedDevices.end())
    {
        SetActiveDevice(connectedDevices.empty() ? nullptr : connectedDevices.back());
    }
    for (const std::shared_ptr<PadDevice>& device : lost)
    {
        DeviceDisconnected(*device);
    }
}

void InputManager::SetProfileState(ProfileState state)
{
    if (state != profileState)
    {
        profileState = state;
        for (const std::shared_ptr<PadDevice>& device : connectedDevices)
        {
            device->SetProfileState(state);
        }
    }
}

void PadWatcher::Describe(engine::TypeBuilder<PadWatcher>& type)
{
    type.Order(-1); // whoever reads a pad in this frame reads it as it is
}

void ShowElementWithPadConnected::Describe(engine::TypeBuilder<ShowElementWithPadConnected>& type)
{
    type.Field("stateWithPadConnected", &ShowElementWithPadConnected::stateWithPadConnected);
}

void ShowElementWithPadConnected::OnCreate()
{
    InputManager::DeviceConnected.Add(this, &ShowElementWithPadConnected::HandleDevicesChanged);
    InputManager::DeviceDisconnected.Add(this, &ShowElementWithPadConnected::HandleDevicesChanged);
    // Pads may have been connected before this object existed, and no event comes for those.
    Evaluate();
}

void ShowElementWithPadConnected::Evaluate()
{
    // With stateWithPadConnected false and no pad, false == false shows the object.
    Object().SetActive(InputManager::IsAnyConnected() == stateWithPadConnected);
}
