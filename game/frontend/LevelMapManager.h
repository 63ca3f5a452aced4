/*
 * Ties the general map code to mission buttons; the base class holds the shared fields, and the
 * override here sets up one button for one level.
 */
#pragma once

#include "game/frontend/BaseLevelMapManager.h"
#include "game/frontend/MissionButton.h"

/// The missions on a map that can be moved.
class LevelMapManager final : public BaseLevelMapManager<MissionButton>
{
public:
    static void Describe(engine::TypeBuilder<LevelMapManager>& type);

private:
    engine::Ref<engine::SceneObject> CreateElement(const std::string& levelName,
                                                   MissionButton& button,
                                                   const LevelScoreData& data) override;
};
