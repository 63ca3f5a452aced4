/*
 * Keeps the steering sensitivity under a preference key that ends in the current setup's name, so
 * Load runs again when a setup is loaded or the menu opens, and each new value goes on to
 * PlayerInput.
 */
#include "game/controls/WheelSensitivitySlider.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/ui/menu/MenuManager.h"

void WheelSensitivitySlider::Describe(engine::TypeBuilder<WheelSensitivitySlider>& type)
{
    type.Base<PrefSlider>();
}

void WheelSensitivitySlider::OnFirstFrame()
{
    if (const engine::Ref<SteeringOptionsManager> steering = SteeringOptionsManager::Instance())
    {
        steering->SteeringSetupLoaded.Add(this, &WheelSensitivitySlider::Load);
    }
    MenuManager::Instance().OnMenuOpenInvoke.Add(this, &WheelSensitivitySlider::Load);
    PrefSlider::OnFirstFrame();
}

std::string WheelSensitivitySlider::PrefName() const
{
    const engine::Ref<SteeringOptionsManager> steering = SteeringOptionsManager::Instance();
    const SteeringOptionsManager::SteeringSetup* setup =
        steering != nullptr ? steering->CurrentSteeringSetup() : nullptr;
    // Empty while there is no current setup, which UpdatePrefValue takes as a sign to store and
    // apply nothing.
    return setup != nullptr ? PrefSlider::PrefName() + engine::NameOf(setup->setupName) : "";
}

// A value of 0 sets maxSteerSensitivity and 1 sets minSteerSensitivity.
void WheelSensitivitySlider::UpdatePrefValue(float value)
{
    if (PrefName().empty())
    {
        return;
    }
    PrefSlider::UpdatePrefValue(value);
    // A full bar steers quickest.
    PlayerInput::Instance().SetSteeringSensitivity(engine::LerpUnclamped(
        PlayerInput::maxSteerSensitivity, PlayerInput::minSteerSensitivity, value));
}
