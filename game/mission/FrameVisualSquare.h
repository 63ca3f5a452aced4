#pragma once

#include "game/mission/FrameVisual.h"

/// The outline around a buoy: four sides without corners, laid out when somebody asks for them.
class FrameVisualSquare final : public FrameVisual
{
public:
    static void Describe(engine::TypeBuilder<FrameVisualSquare>& type);

    void SetSize(const engine::Vector3& newSize) override { size = newSize; }
    void SetupFrame() { LayOutTiles(false); }
};
