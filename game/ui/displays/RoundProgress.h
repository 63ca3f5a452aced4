#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

class ScenodeAnimation;

/// Time that passes, drawn by an animation that lasts as long.
class RoundProgress final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RoundProgress>& type);

    void PlayProgress(float seconds);
    void StopProgress();
    void ResetProgress();
    void PauseProgress();
    void UnPauseProgress();

    bool IsRunning() const;
    bool IsPaused() const;
    float CurrentTime() const; ///< s
    float Progress() const;    ///< 0 to 1

    engine::Event<> TimePassed;

    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<ScenodeAnimation> scenodeAnimation;
    bool belongsToLevel = false; ///< stands still while the level does

private:
    void HandleAnimationFinished(ScenodeAnimation& animation);
};
