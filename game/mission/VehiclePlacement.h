#pragma once

#include "game/mission/VehicleFootprint.h"

/// Draws an outline of stretched tiles around the cab and the trailers, with a gap between them.
class VehiclePlacement final : public VehicleFootprint
{
public:
    static void Describe(engine::TypeBuilder<VehiclePlacement>& type);

protected:
    void DrawOutline(const VorurazIvoz::Gameplay::VehicleSize& size) override;

private:
    void CreateOutlineTile(const engine::Vector3& position, float width, float length,
                           engine::SceneObject& outlineParent, const char* name) const;

    engine::Ref<engine::SceneObject> outlineTile; ///< a template
    float trailerCabSpacing = 0.5f;               ///< m

    /// Which numbers of a size are the vehicle's length and width: 0 x, 1 y, 2 z.
    int axisForward = 2;
    int axisSideways = 0;
};
