#pragma once

#include "engine/core/Component.h"

/// A dial that follows the turns of a wheel a little later.
class BoatWheelCoursIndicator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BoatWheelCoursIndicator>& type);

    void OnEnable() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Transform> wheelTrans;
    float lerpSpeed = 2.0f;
};
