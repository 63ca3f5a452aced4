#pragma once

#include "engine/core/Component.h"

#include <string>

/// What a place sounds like. By day, at night and in a storm it has other voices, and one more in
/// mist; whatever else is below its object is heard always.
class Ambience final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Ambience>& type);

    void OnFirstFrame() override;

    std::string music = "Audio/Music/game"; ///< what is played here

private:
    void HandleLevelLoaded();

    engine::Ref<engine::SceneObject> Day;
    engine::Ref<engine::SceneObject> Night;
    engine::Ref<engine::SceneObject> Mist;
    engine::Ref<engine::SceneObject> Storm;
};
