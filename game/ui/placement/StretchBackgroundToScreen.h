#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// Enlarges a background on screens that are wider than it.
class StretchBackgroundToScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StretchBackgroundToScreen>& type);

    void SetBackgroundSizeToScreen();

    void OnFirstFrame() override;

    float fraction = 3.55f; ///< width by half the height from which on it is enlarged

private:
    engine::Vector3 realSize;
    engine::Vector3 ownScale;
};
