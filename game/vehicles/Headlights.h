#pragma once

#include "engine/core/Component.h"

/// Lets the light or the lamp on its object shine: the darker the place, the brighter.
class Headlights final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Headlights>& type);

    void OnFrame() override;

private:
    float intensity = 0.9f; ///< by night
};
