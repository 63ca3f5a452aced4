#pragma once

#include "engine/core/Component.h"
#include "engine/gui/Selectable.h"

namespace VorurazIvoz::Traffic_v2
{

/// Lets the player choose where to go on the full map.
class GPSMapGetTarget final : public engine::Component, public engine::PointerHandler
{
public:
    static void Describe(engine::TypeBuilder<GPSMapGetTarget>& type);

    /// @param place on the map, from its middle
    void Choose(const engine::Vector2& place);

    void OnPointerClick(const engine::CanvasEvent& event) override;

    float multipler = 0.5f; ///< map units for a metre
};

} // namespace VorurazIvoz::Traffic_v2
