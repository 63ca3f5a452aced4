#pragma once

#include "game/level/LevelElement.h"

class ScenodeAnimation;
class TriggerObject;

namespace engine
{
class SpriteFont;
}

/// A text that floats in the level while the vehicle is near.
class TextTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<TextTrigger>& type);

    void ResetObjectState() override;

    void OnFirstFrame() override;
    void OnFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HandleTriggerEnter(engine::Collider& other);
    void HandleTriggerExit(engine::Collider& other);

    engine::Ref<engine::SpriteFont> font;
    engine::Ref<TriggerObject> trigger;
    engine::Ref<ScenodeAnimation> fontAnimation; ///< begins with the text hidden
    int colliderCount = 0;                       ///< of the vehicle, inside
};
