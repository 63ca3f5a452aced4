#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/controls/SteeringOptionsManager.h"
#include "sdk/ui/placement/ScreenEdgePosition.h"

/// Puts a panel of driving controls at an edge of the screen, anew with each level and whenever the
/// player prefers other controls.
class PanelScaler final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PanelScaler>& type);

    void SetScales();

    void OnFirstFrame() override;

    ScreenEdgePosition HookPanelTo = ScreenEdgePosition::BottomLeft;
    engine::Vector2 Margin;        ///< between panel and edge, units
    bool SetLocalPosition = false; ///< counts from the screen's centre

private:
    void HandleTypeChanged(int) { SetScales(); }
    void HandleHandChanged(SteeringHand) { SetScales(); }
};
