#pragma once

#include "engine/core/Component.h"

namespace VorurazIvoz::Traffic_v2
{

/// Keeps the minimap's camera above the player and turned with them. It draws only once in a few
/// frames.
class GPSCameraPlayer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSCameraPlayer>& type);

    void OnCreate() override;
    void OnFrame() override;

    float mapHeigth = 1050.0f; ///< of the camera, m
    int framesToUpdate = 3;
    engine::Ref<engine::Transform> followTarget;

private:
    engine::Routine FollowLevel();
    void HandleVehicleLoaded();

    int count = 0;
};

} // namespace VorurazIvoz::Traffic_v2
