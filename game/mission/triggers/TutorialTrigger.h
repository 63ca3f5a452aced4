#pragma once

#include "engine/core/OnePerWorld.h"
#include "game/level/LevelElement.h"
#include "game/level/WindowHold.h"

#include <set>

/// Explains something when the vehicle drives in: opens one of the tutorial's windows, and lets the
/// level wait for the player.
class TutorialTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<TutorialTrigger>& type);

    void OnFirstFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HandleGameRestart();

    /// Restarts make all triggers anew: the numbers of those that have explained enough.
    static inline engine::PerWorld<std::multiset<int>> doneBeforeRestart;

    WindowHold explanation{"tutorial"};
    int tutorialIndex = 0; ///< 3 opens the window "Tutorial_3"
    bool repeatAfterRestart = false;
    bool triggeredOnce = false;
};
