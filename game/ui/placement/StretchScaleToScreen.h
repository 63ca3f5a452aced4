#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// Scales its object until it is as wide as the screen and half as high, but for a margin.
class StretchScaleToScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StretchScaleToScreen>& type);

    void SetScaleSizeToScreen();

    void OnFirstFrame() override;

    engine::Vector2 margin;
    bool axisX = true;
    bool axisY = true;
};
