#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace VorurazIvoz::Gameplay
{
class GameManager;
}
class GUIMember;
class ScenodeAnimation;

/// Keeps an element of the driving view out of the way while people talk or say what the mission
/// is, and while the end of the level is shown.
class HUDElementAnimationController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HUDElementAnimationController>& type);

    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;

    void SlideOut();
    void PlaceOnScreen(); ///< at once

    /// Begins on the screen and ends out of the way; its object's own unless it is set.
    engine::Ref<ScenodeAnimation> scenodeAnimation;
    bool placeOnScreenAtEndGame = true; ///< comes back with the end screen

private:
    void MakeWayForOtherViews();
    void StandAside(); ///< at once
    void FollowLevel();
    void HandleDialogStarted();
    void HandleDialogFinished();
    void HandleLevelLoaded();
    void SlideIn();
    void HandleGameFinished();

    std::vector<engine::Ref<GUIMember>> guiMembers; ///< set up at the start
    engine::Ref<VorurazIvoz::Gameplay::GameManager> followed;
};
