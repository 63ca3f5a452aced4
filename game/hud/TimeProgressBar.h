#pragma once

#include "game/hud/TimeBar.h"

/// A bar for the time left, as a share of the target time.
class TimeProgressBar final : public TimeBar
{
public:
    static void Describe(engine::TypeBuilder<TimeProgressBar>& type);

    /// Null when the scene has none.
    static engine::Ref<TimeProgressBar> Instance();

protected:
    float Value(GameManager& level) override;
    void Restart(GameManager& level) override;

private:
    float fullTime = 0.0f; ///< the bar is full while more than that is left, s
};
