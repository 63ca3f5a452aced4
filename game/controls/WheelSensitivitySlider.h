#pragma once

#include "game/ui/displays/PrefSlider.h"

/// How quickly the vehicle steers. Each kind of vehicle has its own setting.
class WheelSensitivitySlider final : public PrefSlider
{
public:
    static void Describe(engine::TypeBuilder<WheelSensitivitySlider>& type);

    std::string PrefName() const override;
    void UpdatePrefValue(float value) override;

    void OnFirstFrame() override;
};
