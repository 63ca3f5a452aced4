#pragma once

#include "game/mission/VehicleFootprint.h"

class FrameVisual;

/// Draws a frame around the whole vehicle. An arrow over it says when the bay is open.
class VehicleVisualPlacement final : public VehicleFootprint
{
public:
    static void Describe(engine::TypeBuilder<VehicleVisualPlacement>& type);

protected:
    void DrawOutline(const VorurazIvoz::Gameplay::VehicleSize& size) override;
    float TriggerLift() const override { return 1.0f / 3.0f; }

    /// Without an arrow the bay never opens.
    void ShowOpen(bool isOpen) override;

private:
    engine::Ref<FrameVisual> frame;             ///< a template
    engine::Ref<engine::SceneObject> arrowDown; ///< a template, and then its copy
};
