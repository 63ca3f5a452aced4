/*
 * Writes level files in memory and runs a game scene on them, for tests that need a vehicle and a
 * finish. LevelFile collects settings and placements and serializes them when it is converted to a
 * string. LevelScene hands that text and the templates to GameScene, then steps through the
 * loading frames, so a constructed scene is ready to play. Its methods act on the car directly;
 * DriveIntoFinish() and PlayUntil() also step the frames the game needs to respond.
 */
#pragma once

#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelData.h"
#include "game/saving/Serializer.h"
#include "game/vehicles/Vehicle.h"
#include "tests/support/GameScene.h"

/// Writes level files.
class LevelFile
{
public:
    explicit LevelFile(std::string name, float targetTime = 40.0f)
    {
        RegisterGameTypes();
        level.Settings = std::make_shared<VorurazIvoz::Levels::LevelSettings>();
        level.Settings->LevelName = std::move(name);
        level.Settings->TargetTime = targetTime;
    }

    LevelFile& Place(const std::string& path, const engine::Vector3& position = {},
                     const VorurazIvoz::Levels::ElementParameterMap& parameters = {},
                     float heading = 0.0f)
    {
        auto placement = std::make_shared<VorurazIvoz::Levels::LevelElementSerializable>();
        placement->TransformValue->SetPosition(position);
        placement->TransformValue->SetRotation({0, heading, 0});
        *placement->ElementParameters = parameters;
        // Placements are grouped by path, so a second "Cone" joins the list of the first instead
        // of replacing it.
        level.Elements[path].push_back(placement);
        return *this;
    }

    VorurazIvoz::Levels::LevelSettings& Settings() { return *level.Settings; }

    LevelFile& NextStep(const std::string& name)
    {
        // Steps are numbered from 1: with none stored the key is 0 + 1 = 1, with one stored it is
        // 2.
        level.Settings->LevelSteps.Set(static_cast<int>(level.Settings->LevelSteps.Size()) + 1,
                                       name);
        return *this;
    }

    // Implicit, so that a LevelFile can stand where the file map wants text. The text is a
    // snapshot; placements added later are not in it.
    operator std::string() const
    {
        const engine::Bytes bytes = Serializer::Serialize(level);
        return {bytes.begin(), bytes.end()};
    }

private:
    VorurazIvoz::Levels::LevelData level;
};

/// A game scene whose levels have a vehicle at the origin and end 20 m ahead, where it drives in.
class LevelScene : public GameScene
{
public:
    using GameState = VorurazIvoz::Gameplay::GameState;

    /// @param levels more files than "level01", or another one in its place
    explicit LevelScene(const std::string& objects = "", Files levels = {})
        : GameScene(R"({"name": "Rules", "components": [{"type": "CrashHandling"}]},
                       {"name": "End", "components": [{"type": "EndGameAnimation"}]})" +
                        AndMore(objects),
                    WithTemplates(std::move(levels)))
    {
        Step(loadingFrames);
    }

    static LevelFile Drive(std::string name, float targetTime = 40.0f)
    {
        return LevelFile(std::move(name), targetTime)
            .Place("Vehicles/Car")
            .Place("Finish", {0, 0, 20});
    }

    Vehicle& Car() const { return *Level().Vehicle(); }
    VorurazIvoz::GameConfiguration::GameConfig& Config() const
    {
        return GameConfigDataManager::Instance().Config();
    }

    /// Hits something with this speed, m/s.
    void Crash(float speed) const
    {
        engine::Collision collision;
        collision.relativeVelocity = {0, 0, speed};
        Car().VehicleCollision(collision);
    }

    void DriveIntoFinish()
    {
        // The position matches the finish that Drive() places; a level whose finish stands
        // elsewhere needs its own way there.
        Car().Transform().SetPosition({0, 0, 20});
        Step(3);
    }

    /// Plays on until a state is reached; false when it is not.
    bool PlayUntil(GameState state)
    {
        // The state is checked before a step, so one already reached costs no frame. The 300
        // frames bound the wait.
        for (int frame = 0; frame < 300 && Level().GameState() != state; ++frame)
        {
            Step();
        }
        return Level().GameState() == state;
    }

    static constexpr int loadingFrames = 20;

private:
    static Files WithTemplates(Files files)
    {
        // emplace() leaves an existing key alone, so a "level01" or a template given by the caller
        // wins over the one here.
        files.emplace("Levels/Quarnel/level01.document", Drive("level01"));
        // Without gravity the car keeps its height, although the files added here bring no ground.
        files.emplace("Moldins/PerLevel/Vehicles/Six_Wheeler/Normal/Car.template.json",
                      R"({"name": "Car", "components": [{"type": "LevelElement"}], "children": [
                             {"name": "Cabin", "layer": "Vehicle", "components": [
                                 {"type": "Rigidbody", "usesGravity": false}, {"type": "BoxCollider"},
                                 {"type": "MeshFilter", "mesh": "Body"}, {"type": "MeshRenderer"},
                                 {"type": "Vehicle"}]}]})");
        files.emplace("Body.mesh.json", R"({"solids": [{"box": [2, 1, 4]}]})");
        files.emplace("Moldins/PerLevel/Finish.template.json",
                      R"({"name": "Finish", "components": [
                             {"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]},
                             {"type": "EnterZoneFinish"}]})");
        return files;
    }
};
