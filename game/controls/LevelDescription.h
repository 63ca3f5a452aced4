#pragma once

#include "engine/core/Component.h"

class Label;

/// Says what the level is about until the player drives off.
class LevelDescription final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LevelDescription>& type);

    void OnCreate() override;

private:
    void HandleLevelLoaded();
    void Hide();

    engine::Ref<engine::SceneObject> panel; ///< holds the label
    engine::Ref<Label> label;
};
