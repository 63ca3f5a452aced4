#pragma once

#include "game/hud/TimeBar.h"

#include <vector>

namespace engine
{
class SpriteAnimation;
}

/// A bar that loses a third, and a star, with the target time.
class ProgressBar final : public TimeBar
{
public:
    static void Describe(engine::TypeBuilder<ProgressBar>& type);

protected:
    float Value(GameManager& level) override;
    void Restart(GameManager& level) override;
    void Watch(GameManager& level) override;

private:
    engine::Routine LoseStar(engine::Ref<engine::SpriteAnimation> star);

    std::vector<engine::Ref<engine::SpriteAnimation>> stars; ///< one for each threshold

    std::vector<float> timeThresholds; ///< s
    std::size_t starIndex = 0;         ///< the next threshold
};
