#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// Makes a touchable area as wide as the screen and half as high.
class StretchColliderToScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StretchColliderToScreen>& type);

    void SetScaleSizeToScreen();

    void OnFirstFrame() override;

    bool axisX = true;
    bool axisY = true;
};
