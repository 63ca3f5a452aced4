#pragma once

#include "engine/core/Component.h"

namespace VorurazIvoz::Gameplay
{
class GameManager;
}

/// Base of the bars that shrink with the level's time. They are full until play begins.
class TimeBar : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TimeBar>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

protected:
    using GameManager = VorurazIvoz::Gameplay::GameManager;

    /// How full the bar is now; values beyond 0..1 count as the nearer end.
    virtual float Value(GameManager& level) = 0;

    /// A level has loaded, or begins anew.
    virtual void Restart(GameManager& level) = 0;

    /// Play is under way, and the bar is up to date.
    virtual void Watch(GameManager& /*level*/) {}

    /// The time that counts so far, s.
    static float TimeUsed(const GameManager& level);

    void Fill(float value);

    engine::Ref<engine::Transform> bar; ///< stands at the left end; full at scale 1

private:
    void HandleLevelLoaded();
};
