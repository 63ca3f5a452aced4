#pragma once

#include "engine/gui/Selectable.h"

namespace engine
{
class RectTransform;
}

namespace VorurazIvoz::Traffic_v2
{

/// A mark that keys and game pads move over the full map, to choose where to go. It is seen from
/// their first push on.
class GPSMapCursor final : public engine::Selectable
{
public:
    static void Describe(engine::TypeBuilder<GPSMapCursor>& type);

    void OnSelect(const engine::CanvasEvent& event) override;
    void OnUpdateSelected(const engine::CanvasEvent& event) override;
    bool OnMove(const engine::Vector2& /*direction*/) override { return true; }
    void OnSubmit(const engine::CanvasEvent& event) override;

    engine::Ref<engine::RectTransform> start; ///< where it begins
    float speed = 250.0f;                     ///< canvas units per second
};

} // namespace VorurazIvoz::Traffic_v2
