#pragma once

#include "engine/core/Component.h"

namespace VorurazIvoz::Cameras
{

/// Stands between the outside camera's rig and its camera: looks over the vehicle at the way ahead,
/// and keeps the horizon nearly level while the rig leans with the vehicle.
class CameraLens final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CameraLens>& type);

    void OnLateFrame() override;
};

} // namespace VorurazIvoz::Cameras
