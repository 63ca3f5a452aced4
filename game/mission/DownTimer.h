#pragma once

#include "engine/core/Event.h"
#include "game/level/GameConfig.h"
#include "game/level/Obstacle.h"

/// Makes a level a race against the clock: while it is there, time runs down, ends the level, and
/// gives the points.
class DownTimer final : public Obstacle
{
public:
    static void Describe(engine::TypeBuilder<DownTimer>& type);

    /// A countdown has come into the level; whether it is that of a flood.
    static inline engine::Event<bool> TsunamiAvailble;

    void OnCreate() override;
    void OnDestroy() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    bool isTsunamiTimer = false; ///< it is a flood that comes

    // The rules before.
    VorurazIvoz::GameConfiguration::ScoringMode originalScoringMode =
        VorurazIvoz::GameConfiguration::ScoringMode::DefaultTime;
    VorurazIvoz::GameConfiguration::TimeSettings originalTimeSettings;
};
