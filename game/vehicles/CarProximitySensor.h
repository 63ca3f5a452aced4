#pragma once

#include "engine/core/Component.h"
#include "game/cameras/RelativeCameraPosition.h"

/// Marks a side of a vehicle, for cameras to look at.
class CarProximitySensor final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarProximitySensor>& type);

    VorurazIvoz::Cameras::RelativeCameraPosition relativePosition =
        VorurazIvoz::Cameras::RelativeCameraPosition::Center;
};
