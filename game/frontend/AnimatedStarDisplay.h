#pragma once

#include "engine/core/Component.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <vector>

class StarDisplay;

/// The player's stars in a mode, one difficulty after the other.
class AnimatedStarDisplay final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AnimatedStarDisplay>& type);

    void OnFirstFrame() override;

    engine::Ref<StarDisplay> starDisplay; ///< is copied for each difficulty, and hidden
    GameMode gameMode = GameMode::Quarnel;
    VehicleType vehicleType = VehicleType::ClassicAmerican;
    float animationTime = 1.0f; ///< of the change from one to the next, s
    float displayTime = 3.0f;   ///< s
    int starsPerLevel = 3;

private:
    void CreateStarLabels();
    engine::Routine ShowInTurn();
    engine::Routine ChangeOpacity(engine::Ref<StarDisplay> display, float target);

    std::vector<engine::Ref<StarDisplay>> starLabels; ///< most stars first
};
