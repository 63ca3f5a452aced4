#pragma once

#include "engine/core/Component.h"

#include <string>

/// Large sceneries are cut into scenes: loads the next one when the vehicle drives in.
class LoadLevelAdditiveTrigger final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LoadLevelAdditiveTrigger>& type);

    void OnTriggerEnter(engine::Collider& other) override;

    static inline std::string lastLoadedLevel; ///< the piece loaded last; empty: the level's own

private:
    bool IsAhead() const;
    engine::Routine LoadSegment();

    std::string levelToLoad;
    engine::RoutineHandle loadingOperation;
};

/// Lets the level begin in its own scenery after each change of scenes.
class ScenerySegmentConnectorElement final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ScenerySegmentConnectorElement>&) {}

    void OnCreate() override;

private:
    void HandleLoadSceneStarted(const std::string& sceneName);
};
