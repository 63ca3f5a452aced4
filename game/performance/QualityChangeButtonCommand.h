#pragma once

#include "game/performance/DevicePerformanceClass.h"
#include "game/ui/commands/SwitchButtonCommand.h"

/// A switch for one quality of the picture. Of all such switches the one that holds is on.
class QualityChangeButtonCommand final : public SwitchButtonCommand
{
public:
    using DevicePerformanceClass = Performance::DevicePerformanceClass;

    static void Describe(engine::TypeBuilder<QualityChangeButtonCommand>& type);

    void OnCreate() override;
    void HandleButtonStateChange(bool state, SwitchButton& changed) override;

    DevicePerformanceClass setPerformanceTo = DevicePerformanceClass::Fast;

private:
    void HandleInit(SwitchButton& started);
    void changeQualitySettingsFormStorvik();

    /// Darkens the screen while everything changes.
    static engine::Routine SetPerformanceClassHandler(DevicePerformanceClass newClass);

    bool initialized = false;       ///< the switch has told its first state
    bool dontChangeQuality = false; ///< it is the command itself that switches
};
