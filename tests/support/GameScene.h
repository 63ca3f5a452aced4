#pragma once

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "game/RegisterTypes.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "tests/support/LocalParameters.h"
#include "tests/support/PhysicsTestWorld.h"
#include "tests/support/TemporaryFolder.h"

#include <map>
#include <string>

/// A game scene from the objects that a test writes out. Its level manager loads nothing unless
/// there are files with a level: the test raises its events, and so decides when a level has
/// loaded.
class GameScene : public PhysicsTestWorld
{
public:
    /// Texts by resource path and ending.
    using Files = std::map<std::string, std::string>;

    /// @param objects the objects of a scene file, in the order in which they are created
    explicit GameScene(const std::string& objects = "", const Files& files = {})
    {
        engine::RegisterEngineTypes();
        RegisterGameTypes();
        Performance::DevicePerformance::Instance().SetPerformanceClass(
            Performance::DevicePerformanceClass::Fast); // slow devices leave things out
        engine::Folders::SetCurrent(engine::Folders::Below(folder / "user"));
        engine::Resources::SetFolders({folder.Path()});
        ProvideLocalParameters();
        engine::Layers::SetName(vehicleLayer, "Vehicle");
        for (const auto& [path, text] : files)
        {
            engine::WriteFile(folder / path, text);
        }
        const std::string loadsLevel = files.empty() ? "false" : "true";
        const std::string scene = R"({"objects": [
            {"name": "Level", "components": [{"type": "GameManager", "enabled": )" +
                                  loadsLevel + R"(}]},
            {"name": "Interface", "tag": "MainCamera", "position": [0, 0, -10], "components": [
                {"type": "Camera", "isOrthographic": true, "orthographicSize": 100}]})" +
                                  AndMore(objects) + "]}";
        engine::WriteFile(folder / "Scenes/game.scene.json", scene);
        world.Scenes().Load("game");
        Step();
    }

    VorurazIvoz::Gameplay::GameManager& Level() const
    {
        return *VorurazIvoz::Gameplay::GameManager::Instance();
    }

    /// A component on the first object of a name.
    template <class T>
    T& Get(const std::string& objectName) const
    {
        return *engine::FindObject(objectName)->GetComponent<T>();
    }

    static constexpr int vehicleLayer = 10;

    engine::LogCapture log;

protected:
    /// Appends to a list of objects in a scene file.
    static std::string AndMore(const std::string& objects)
    {
        return objects.empty() ? "" : "," + objects;
    }

private:
    TemporaryFolder folder;
};
