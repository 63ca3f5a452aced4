#pragma once

#include "game/level/LevelElement.h"

namespace PellorGhost
{

/// Gives its level a ghost: the run that ships with it, or else the player's best one.
class GhostLevelElement final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<GhostLevelElement>& type);

    /// The player's own runs are kept, to race against. Otherwise the ghost is there to be
    /// followed.
    bool recordGhostData = false;
    float delayStart = 0.0f; ///< above 0 the ghost sets out by itself, so long after it has come, s

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    std::string ghostAssetToLoad;            ///< kept in levels
    bool loadGhostFileFromResources = false; ///< kept in levels
};

/// Lets the ghost set out when the player comes here.
class GhostTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<GhostTrigger>& type);

    void OnTriggerEnter(engine::Collider& other) override;
};

} // namespace PellorGhost
