#pragma once

#include "engine/core/Component.h"

/// Shows the comic after what ends a step of a level, and then goes on to the next step. Stands
/// beside the finish, checkpoint or emergency that ends the step.
class OnObjectAnimationPlayer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<OnObjectAnimationPlayer>&) {}

    /// The step is over.
    void CallAnimation();

    /// Ends a step at an object, with its comic when it has a player. False when the level has no
    /// further step.
    static bool EndStep(const engine::Component& finish);

    void OnFirstFrame() override;

private:
    void HandleAnimationEnded();
    static void LoadNextLevel();

    bool calledAnimation = false;
    bool forceEndLevel = false; ///< a comic has ended before the step was over
};
