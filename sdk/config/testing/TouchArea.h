#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

/// Tells when a finger or the mouse is let go inside a part of the screen.
class TouchArea final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TouchArea>& type);

    engine::Event<> AreaTouchUpEvent;

    /// In pixels from the top left, as the GUI counts. Without any size nothing is ever reported.
    void SetAreaToMonitor(const engine::Rect& area) { monitoredArea = area; }

    void OnFrame() override;

private:
    void ReportRelease(const engine::Vector2& screenPosition);

    engine::Rect monitoredArea;
};
