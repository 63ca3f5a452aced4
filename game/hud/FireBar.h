#pragma once

#include "engine/core/Component.h"

namespace engine
{
class SpriteFont;
}
class EmergencyCheckpoint;
class ScenodeAnimation;

/// Shows how much of a fire is left while it is being put out, or of other such work.
class FireBar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FireBar>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void HandleLevelLoaded();
    void HandleActionStarted(EmergencyCheckpoint& checkpoint);
    void HandleActionStopped(EmergencyCheckpoint& checkpoint);
    void AnimateBorder(bool open);

    engine::Ref<ScenodeAnimation> graphicsAnimation; ///< brings it onto the screen
    engine::Ref<engine::Transform> bar;              ///< is as wide as what is left
    engine::Ref<engine::SpriteFont> text;            ///< says what that is

    engine::Ref<EmergencyCheckpoint> emCheckpoint; ///< null: nobody works
};
