#pragma once

#include "engine/core/Vector.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/performance/QualityLevelSwitch.h"
#include "sdk/ui/placement/ScreenEdgePosition.h"

/// Puts a panel of driving controls at an edge of the screen, anew with each level and whenever the
/// player prefers other controls. Single models of devices may have a size and margin of their own;
/// the publisher can also choose the engine's quality level through it.
class PanelScaler final : public QualityLevelSwitch
{
public:
    struct QualityDeviceChange
    {
        Performance::iOSDeviceType deviceType = Performance::iOSDeviceType::Undefined;
        float Scale = 1.0f;     ///< 1, 0 or less: the panel keeps its own
        engine::Vector2 Margin; ///< in place of the panel's, units

        static void Describe(engine::TypeBuilder<QualityDeviceChange>& type);
    };

    static void Describe(engine::TypeBuilder<PanelScaler>& type);

    void SetScales();

    void OnFirstFrame() override;

    ScreenEdgePosition HookPanelTo = ScreenEdgePosition::BottomLeft;
    engine::Vector2 Margin;        ///< between panel and edge, units
    bool SetLocalPosition = false; ///< counts from the screen's centre
    std::vector<QualityDeviceChange> DevicesClass;
    std::string deviceIndentifier; ///< what the log calls such a device

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;

private:
    void HandleTypeChanged(int) { SetScales(); }
    void HandleHandChanged(SteeringHand) { SetScales(); }
    void HandleScreenSizeChanged();

    bool wasPlaced = false;
};
