#pragma once

#include "engine/core/Component.h"

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarBehaviour;

/// Knows whether the player sees a traffic car. A wreck that has been out of sight for a while is
/// taken off the road. Sits on the object with the car's renderer.
class TrafficCarBody final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficCarBody>& type);

    void OnCreate() override;
    void OnBecameVisible() override;
    void OnBecameInvisible() override;
    void OnFrame() override;

    /// A wreck that nobody sees after a rewind has just gone out of sight.
    void HandleRewind();

    bool despawnAfterCrash = true;
    float invisibleTime = 3.0f; ///< s

    bool visible = false;

private:
    engine::Ref<TrafficCarBehaviour> car;
    bool isLeaving = false;          ///< a wreck that went out of sight
    float invisibleStartTime = 0.0f; ///< level time when it did, s
};

} // namespace VorurazIvoz::Traffic_v2
