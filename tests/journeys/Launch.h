#pragma once

#include "engine/RegisterTypes.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerSettings.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSystem.h"
#include "game/RegisterTypes.h"
#include "game/level/GameManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "game/vehicles/Vehicle.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/PhysicsTestWorld.h"

/// The whole game as it starts on a device that has run it before, or not: what it saves stays in a
/// folder. It plays as fast as the machine can, and nothing is drawn.
class Launch : public PhysicsTestWorld
{
public:
    explicit Launch(const std::string& folder) : PhysicsTestWorld(OnDevice(folder))
    {
        world.AddSystem(std::make_unique<engine::RenderSystem>());
        RegisterGameTypes();
        world.Scenes().Load("loading");
    }

    /// Plays on until something has happened; false when it has not after so many seconds.
    template <class Condition>
    bool PlayUntil(Condition hasHappened, double seconds = 30)
    {
        for (double played = 0; played < seconds; played += frameLength)
        {
            if (hasHappened())
            {
                return true;
            }
            Step();
        }
        return false;
    }

    bool IsAt(VorurazIvoz::Gameplay::GameState state) const
    {
        const auto level = VorurazIvoz::Gameplay::GameManager::Instance();
        return level != nullptr && level->GameState() == state;
    }

    bool IsWindowOpen(const std::string& name) const
    {
        const engine::Ref<MenuWindow> window = MenuManager::Instance().GetMenu(name);
        return window != nullptr && window->CurrentMenuState() == MenuWindow::MenuState::Open;
    }

    /// Taps something of the interface.
    void Tap(const engine::Transform& button)
    {
        const engine::Vector3 place =
            DragObserver::Instance()->Cam->WorldToScreen(button.Position());
        input->TouchDown({place.x, place.y});
        Step(3);
        input->TouchUp({place.x, place.y});
        Step(3);
    }

private:
    static engine::Platform OnDevice(const std::string& folder)
    {
        engine::RegisterEngineTypes();
        engine::Folders::SetCurrent(engine::Folders::Below(folder));
        engine::Resources::SetFolders({BuiltContentFolder(), RepositoryFolder() + "/content"});
        engine::LoadLayerSettings();
        engine::Platform platform;
        platform.preferences =
            std::make_shared<engine::PreferenceFile>(folder + "/preferences.json");
        return platform;
    }
};
