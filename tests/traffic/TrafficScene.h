#pragma once

#include "engine/physics/LayerSettings.h"
#include "engine/physics/Rigidbody.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "tests/level/LevelScene.h"
#include "tests/support/BuiltContent.h"

/// A level in the streets of tests/traffic/content, with the game's own cars and pedestrians.
/// @tparam Scene GameScene for one without the player, LevelScene for one with a vehicle
template <class Scene>
class StreetsOf : public Scene
{
public:
    explicit StreetsOf(const std::string& scenery = "streets", const std::string& objects = "")
        : Scene(objects)
    {
        engine::Resources::SetFolders({RepositoryFolder() + "/tests/traffic/content",
                                       BuiltContentFolder(), RepositoryFolder() + "/content"});
        engine::LoadLayerSettings();
        this->world.Scenes().LoadAdditive(scenery);
        this->Step(3);
    }

    /// Brings everybody onto the street, and begins play.
    void Begin() const
    {
        this->Level().SetElapsedTime(0.0f);
        this->Level().VehicleLoaded();
        this->Level().LevelLoaded();
        this->Level().StartGame();
    }

    /// Plays with the level's clock running.
    void Play(double seconds)
    {
        const int frames = static_cast<int>(std::lround(seconds / Scene::frameLength));
        for (int frame = 0; frame < frames; ++frame)
        {
            // A level manager that doesn't load levels doesn't run their clock either.
            if (!this->Level().Enabled())
            {
                this->Level().SetElapsedTime(this->Level().ElapsedTime() +
                                             static_cast<float>(Scene::frameLength));
            }
            this->Step();
        }
    }

    VorurazIvoz::Traffic_v2::TrafficManager& Traffic() const
    {
        return *VorurazIvoz::Traffic_v2::TrafficManager::Instance();
    }

    VorurazIvoz::Traffic_v2::TrafficLineGroup& Lane(const std::string& name) const
    {
        return this->template Get<VorurazIvoz::Traffic_v2::TrafficLineGroup>("Streets/" + name);
    }
};

using TrafficScene = StreetsOf<GameScene>;
using PlayerScene = StreetsOf<LevelScene>;
