#pragma once

#include "engine/core/Component.h"

class Label;

/// Says what the level is about until the player drives off, and long enough to be read: a key that
/// was held while the level loaded starts it at once. A hint that must be read comes first, and all
/// others wait for it.
class LevelDescription final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LevelDescription>& type);

    void OnCreate() override;
    void OnFrame() override;

    bool IsShown() const;

private:
    void HandleLevelLoaded();

    engine::Ref<engine::SceneObject> panel; ///< holds the label
    engine::Ref<Label> label;
    bool isWanted = false;
    float shownFor = 0.0f; ///< s on the wall clock
};
