#pragma once

#include "engine/core/Component.h"

/// A rope with a bone at each end and one in the middle.
class TowingRope final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TowingRope>& type);

    /// Stretches the rope between two places.
    void UpdateJoints(const engine::Transform& anchor, const engine::Transform& targetAnchor);

private:
    engine::Ref<engine::Transform> frontJNT;
    engine::Ref<engine::Transform> centerJNT;
    engine::Ref<engine::Transform> backJNT;
};
