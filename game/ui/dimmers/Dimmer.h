#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <vector>

namespace engine
{
class Mesh;
class Renderer;
} // namespace engine

/// Darkens what lies behind it: a flat mesh whose corners fade between two looks. Runs on while the
/// game is paused.
class Dimmer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Dimmer>& type);

    bool IsDimmed() const { return isEnabled; }
    void EnableDimm();
    void DisableDimm();

    engine::Event<Dimmer&> DimmerEnabled; ///< it has become dark
    engine::Event<Dimmer&> DimmerDisabled;

    void OnCreate() override;

    float animationTime = 0.25f; ///< s

    // One for each corner; the last one holds for all that follow.
    std::vector<engine::Colour> colorsDimm{{0.0f, 0.0f, 0.0f, 0.6f}};
    std::vector<engine::Colour> colorsTransparent{{0.0f, 0.0f, 0.0f, 0.0f}};

private:
    void FadeTo(const std::vector<engine::Colour>& colours);
    engine::Routine Fade(std::vector<engine::Colour> colours);

    bool isEnabled = false;
    engine::RoutineHandle fade;
    engine::Ref<engine::Mesh> mesh;
    engine::Ref<engine::Renderer> renderer;
};
