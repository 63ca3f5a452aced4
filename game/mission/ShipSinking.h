#pragma once

#include "game/level/LevelElement.h"

#include <memory>

namespace engine
{
class Animator;
}

namespace VorurazIvoz::Scoring
{
class IScore;
}

/// A ship that goes down in the level's target time, or a time of its own; then the level is lost.
/// The next step of the level goes on with the ship as it was.
class ShipSinking final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<ShipSinking>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    bool HasSunk() const;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HandleGameStarted();
    void SetSpeed(float speed);

    engine::Ref<engine::SceneObject> flames; ///< on board
    bool isBurning = false;                  ///< whether they are shown
    float timeAfloat = 0.0f;                 ///< 0: the level's target time, s
    engine::Ref<engine::Animator> animator;

    // For the next step of the same run.
    static inline float animationNormalizedTime = 0.0f; ///< how far it has sunk
    static inline std::weak_ptr<VorurazIvoz::Scoring::IScore> lastRun;
};
