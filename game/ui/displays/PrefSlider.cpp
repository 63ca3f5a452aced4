#include "game/ui/displays/PrefSlider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/sound/AudioManager.h"
#include "game/ui/displays/ElementsBar.h"
#include "game/ui/menu/MenuManager.h"

void PrefSlider::Describe(engine::TypeBuilder<PrefSlider>& type)
{
    type.Field("pref", &PrefSlider::pref);
}

std::string PrefSlider::PrefName() const
{
    return engine::NameOf(pref);
}

void PrefSlider::OnFirstFrame()
{
    bar = GetComponent<ElementsBar>();
    bar->ValueChange.Add(this, &PrefSlider::UpdatePrefValue);
    Load();
}

void PrefSlider::Load()
{
    constexpr float usual = 0.5f;
    const std::string key = PrefName();
    if (bar != nullptr && !key.empty())
    {
        bar->SetValue(RemotePrefsAgent::GetFloat(key, usual));
    }
}

void PrefSlider::UpdatePrefValue(float value)
{
    RemotePrefsAgent::SetFloat(PrefName(), value);
}

void AudioSlider::Describe(engine::TypeBuilder<AudioSlider>& type)
{
    type.Base<PrefSlider>()
        .Field("minSensitivity", &AudioSlider::minSensitivity)
        .Field("maxSensitivity", &AudioSlider::maxSensitivity);
}

void AudioSlider::UpdatePrefValue(float value)
{
    PrefSlider::UpdatePrefValue(value);
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->ChangeVolume(pref, engine::LerpUnclamped(minSensitivity, maxSensitivity, value));
    }
}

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
    return setup != nullptr ? PrefSlider::PrefName() + engine::NameOf(setup->setupName) : "";
}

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
