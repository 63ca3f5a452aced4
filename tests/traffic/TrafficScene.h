#pragma once

#include "engine/physics/LayerSettings.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/GameScene.h"

/// A level in the streets of tests/traffic/content, with the game's own cars and pedestrians. There
/// is no player.
class TrafficScene : public GameScene
{
public:
    explicit TrafficScene(const std::string& scenery = "streets")
    {
        engine::Resources::SetFolders({RepositoryFolder() + "/tests/traffic/content",
                                       BuiltContentFolder(), RepositoryFolder() + "/content"});
        engine::LoadLayerSettings();
        world.Scenes().LoadAdditive(scenery);
        Step(3);
    }

    /// Brings everybody onto the street, and begins play.
    void Begin() const
    {
        Level().VehicleLoaded();
        Level().StartGame();
    }

    /// Plays with the level's clock running.
    void Play(double seconds)
    {
        for (double time = 0.0; time < seconds; time += frameLength)
        {
            Level().SetElapsedTime(Level().ElapsedTime() + static_cast<float>(frameLength));
            Step();
        }
    }

    VorurazIvoz::Traffic_v2::TrafficManager& Traffic() const
    {
        return *VorurazIvoz::Traffic_v2::TrafficManager::Instance();
    }

    VorurazIvoz::Traffic_v2::TrafficLineGroup& Lane(const std::string& name) const
    {
        return Get<VorurazIvoz::Traffic_v2::TrafficLineGroup>("Streets/" + name);
    }
};
