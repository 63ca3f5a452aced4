#pragma once

#include "engine/core/Component.h"

class Label;

/// Says what the level is about until the player drives off, and long enough to be read: a key that
/// was held while the level loaded starts it at once, and a window or a film may cover it. A hint
/// that must be read comes first, and all others wait for it.
class LevelDescription final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LevelDescription>& type);

    void OnCreate() override;
    void OnFrame() override;

    /// Whether it is shown, or will be once nothing covers it.
    bool IsToBeRead() const;

private:
    void HandleLevelLoaded();

    engine::Ref<engine::SceneObject> panel; ///< holds the label; null: the text is always there
    engine::Ref<Label> label;
    bool isWanted = false;
    float readFor = 0.0f; ///< s on the wall clock
};
