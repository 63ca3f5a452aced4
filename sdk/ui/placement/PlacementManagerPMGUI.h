/*
 * Fills in the camera and aspect ratio for the base placement code; the private constructor makes
 * callers go through Instance().
 */
#pragma once

#include "sdk/ui/placement/BasePlacementManager.h"

/// Places things on the SDK's own screens.
class PlacementManagerPMGUI final : public BasePlacementManager
{
public:
    using ScreenEdgePosition = ::ScreenEdgePosition;

    static PlacementManagerPMGUI& Instance();

    engine::Ref<engine::Camera> Cam() const override;

private:
    PlacementManagerPMGUI() = default;

    float Aspect() const override;
};
