#pragma once

#include "engine/core/Component.h"

#include <string>

namespace engine
{
class SpriteFont;
}

/// Names the chosen mission on the map's play button. For a mission that is locked, another button
/// takes its place.
class LockedMissionButton final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LockedMissionButton>& type);

    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> lockButton;
    engine::Ref<engine::SceneObject> selectButton;
    engine::Ref<engine::SpriteFont> labelLocked;
    engine::Ref<engine::SpriteFont> labelUnlocked;

private:
    void HandleMapOpened();
    void HandleSelected(const std::string& levelName);
    void HandleLocked(const std::string& levelName);

    /// "MISSION 7"; names without a number stay as they are.
    static std::string parseToMission(const std::string& levelName);
};
