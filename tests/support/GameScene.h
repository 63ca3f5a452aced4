#pragma once

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "game/RegisterTypes.h"
#include "game/level/GameManager.h"
#include "tests/support/PhysicsTestWorld.h"
#include "tests/support/TemporaryFolder.h"

/// A game scene from the objects that a test writes out. Its level manager loads nothing: the test
/// raises its events, and so decides when a level has loaded.
class GameScene : public PhysicsTestWorld
{
public:
    /// @param objects the objects of a scene file, in the order in which they are created
    explicit GameScene(const std::string& objects)
    {
        engine::RegisterEngineTypes();
        RegisterGameTypes();
        engine::Resources::SetFolders({folder.Path()});
        engine::Layers::SetName(vehicleLayer, "Vehicle");
        engine::WriteFile(folder.Path() + "/Scenes/game.scene.json", R"({"objects": [
            {"name": "Level", "components": [{"type": "GameManager", "enabled": false}]},
            {"name": "Interface", "tag": "MainCamera", "position": [0, 0, -10], "components": [
                {"type": "Camera", "isOrthographic": true, "orthographicSize": 100}]},)" +
                                                                         objects + "]}");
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

private:
    TemporaryFolder folder;
};
