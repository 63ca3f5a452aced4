#pragma once

#include "engine/core/Event.h"
#include "sdk/ui/tween/BaseScenodeAnimation.h"

/// Moves, scales and turns things on the SDK's own screens.
class ScenodeAnimationPMGUI final : public BaseScenodeAnimation
{
public:
    enum class ActionOnAwake : std::int32_t
    {
        None = 0,
        Play = 1,
        Rewind = 2, ///< shows how it begins
        Hide = 3
    };

    static void Describe(engine::TypeBuilder<ScenodeAnimationPMGUI>& type);

    /// Always the whole way back.
    void PlayReverse(float /*startTime*/ = 0.0f) { BaseScenodeAnimation::PlayReverse(); }

    /// Makes the object too small to be seen or touched.
    void Hide();

    /// The size at the end of its change; as it is when it has none.
    engine::Vector3 GetScaleTo();

    engine::Event<ScenodeAnimationPMGUI&> AnimationFinished; ///< a run came to its end
    engine::Event<ScenodeAnimationPMGUI&> AnimationStopped;

    void OnCreate() override;

    int sceneIconId = -999; ///< of an interactive icon that stands in a scene; below 0: none
    ActionOnAwake actionOnAwake = ActionOnAwake::None;

private:
    void StartRun(float startTime) override;
    const BasePlacementManager& Placement() const override;
    void TellFinished() override;
    void TellStopped() override;
    bool ShowsStartWhileWaiting() const override { return false; }
};
void Describe(engine::TypeBuilder<ScenodeAnimationPMGUI::ActionOnAwake>& type);
