#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/core/Vector.h"

/// Sits too high for anybody but a ladder truck, which brings it down when the mission is won.
class LadderPassenger final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LadderPassenger>& type);

    void OnFirstFrame() override;

private:
    void HandleEndAnimationStarted();
    engine::Routine ComeDown();

    engine::Vector3 cage{0.0f, 0.76f, 7.9f}; ///< of the ladder, where there is room, m
};
