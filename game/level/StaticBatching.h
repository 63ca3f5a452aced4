#pragma once

#include "engine/core/Component.h"

// What stands still below an object is merged, so that it is drawn as one.

namespace VorurazIvoz::Gameplay
{

/// At once. Worth it for many different small things; see what "Draw/fast_merged" tells of a town.
class RuntimeBatching final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RuntimeBatching>& type);

    void OnFirstFrame() override;
};

/// The same, for what comes with a level.
class StaticBatchingAfterLevelLoaded final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StaticBatchingAfterLevelLoaded>& type);

    void OnFirstFrame() override;
};

/// The same, each time that a level has been loaded.
class StaticBatchingAfterLevelLoadedObstacles final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StaticBatchingAfterLevelLoadedObstacles>& type);

    void OnCreate() override;

private:
    engine::Routine WaitForLevel();
    void HandleLevelLoaded();
};

} // namespace VorurazIvoz::Gameplay
