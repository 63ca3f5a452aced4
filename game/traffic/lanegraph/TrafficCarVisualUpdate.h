#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarBehaviour;
class TrafficCarBody;

/// Turns and steers the wheels of a traffic car that the player sees.
class TrafficCarVisualUpdate final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficCarVisualUpdate>& type);

    void OnCreate() override;
    void OnFrame() override;

    /// In the order of the car's wheel colliders.
    std::vector<engine::Ref<engine::Transform>> wheelTransforms;

private:
    engine::Ref<TrafficCarBehaviour> car;
    engine::Ref<TrafficCarBody> body; ///< may be absent
};

} // namespace VorurazIvoz::Traffic_v2
