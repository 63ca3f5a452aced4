#pragma once

#include "engine/RegisterTypes.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/net/HttpClient.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSystem.h"
#include "game/RegisterTypes.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/ui/touch/DragObserver.h"
#include "game/vehicles/Vehicle.h"
#include "tests/support/GameContent.h"
#include "tests/support/PhysicsTestWorld.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/Windows.h"

#include <array>

/// The folder of a player who has started the game before, and so begins in the menu.
inline const std::string& FolderOfAPlayer(const TemporaryFolder& folder)
{
    engine::PreferenceFile(folder / "preferences.json")
        .SetText("isFirstTimeLaunchedAlready", "False");
    return folder.Path();
}

/// The names from an object's root down to it, as FindObject takes them.
inline std::string PathOf(const engine::Transform& place)
{
    const engine::Ref<engine::Transform> parent = place.Parent();
    return (parent != nullptr ? PathOf(*parent) + "/" : "") + place.Name();
}

/// Also what the device can do follows from the sequence of chance.
inline void ChooseDeviceClass(const engine::Random& chance)
{
    using Performance::DevicePerformanceClass;
    constexpr std::array classes{DevicePerformanceClass::Fast, DevicePerformanceClass::Medium_Fast,
                                 DevicePerformanceClass::Slow};
    Performance::DevicePerformance::Instance().SetPerformanceClass(
        classes[chance.Seed() % classes.size()]);
}

/// The whole game as it starts on a device that has run it before, or not: what it saves stays in a
/// folder. It plays as fast as the machine can, and nothing is drawn.
class Launch : public PhysicsTestWorld
{
public:
    /// @param platform what else surrounds the game: a way to the web, a sequence of chance
    explicit Launch(const std::string& folder, engine::Platform platform = {})
        : PhysicsTestWorld(OnDevice(folder, std::move(platform)))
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

    bool PlayUntil(VorurazIvoz::Gameplay::GameState state)
    {
        return PlayUntil([&] { return IsAt(state); });
    }

    bool PlayUntilOpen(const std::string& window)
    {
        return PlayUntil([&] { return IsWindowOpen(window); });
    }

    bool IsAt(VorurazIvoz::Gameplay::GameState state) const
    {
        const auto level = VorurazIvoz::Gameplay::GameManager::Instance();
        return level != nullptr && level->GameState() == state;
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
    void Tap(const std::string& path) { Tap(engine::FindObject(path)->Transform()); }

private:
    static engine::Platform OnDevice(const std::string& folder, engine::Platform platform)
    {
        engine::RegisterEngineTypes();
        engine::Folders::SetCurrent(engine::Folders::Below(folder));
        UseGameContent();
        platform.preferences =
            std::make_shared<engine::PreferenceFile>(folder + "/preferences.json");
        return platform;
    }
};
