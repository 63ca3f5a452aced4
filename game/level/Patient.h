#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// Somebody who lies in the vehicle and feels every hard stop, fast bend and jolt. Each costs
/// comfort points.
class Patient final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Patient>& type);

    void OnPhysicsStep() override;

private:
    float gentle = 5.0f;   ///< what the patient sleeps through, m/s²
    float interval = 2.5f; ///< between two complaints, s

    engine::Vector3 lastVelocity;
    engine::Vector3 felt;          ///< acceleration, without the short shocks of the road, m/s²
    float lastComplaint = -100.0f; ///< level time, s
};
