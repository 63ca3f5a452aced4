/*
 * Ties the bar on the same object to a stored number. The first frame finds the bar, listens to it
 * and loads the stored value into it. From then on, what the bar reports goes through the virtual
 * UpdatePrefValue, which stores it and, for an audio slider, also changes a volume.
 */
#include "game/ui/displays/PrefSlider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/sound/AudioManager.h"
#include "game/ui/displays/ElementsBar.h"

void PrefSlider::Describe(engine::TypeBuilder<PrefSlider>& type)
{
    type.Field("pref", &PrefSlider::pref).Field("defaultValue", &PrefSlider::defaultValue);
}

std::string PrefSlider::PrefName() const
{
    return engine::NameOf(pref);
}

void PrefSlider::OnFirstFrame()
{
    bar = GetComponent<ElementsBar>();
    // Comes before Load, so that a change reported while the stored value is put in is not missed.
    bar->ValueChange.Add(this, &PrefSlider::UpdatePrefValue);
    Load();
}

void PrefSlider::Load()
{
    const std::string key = PrefName();
    // The bar is null until the first frame has run.
    if (bar != nullptr && !key.empty())
    {
        bar->SetValue(RemotePrefsAgent::GetFloat(key, defaultValue));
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
    // Stores first, so the choice is kept even when there is no audio manager to apply it.
    PrefSlider::UpdatePrefValue(value);
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        // From 0.2 to 0.8, a half-full bar gives 0.5.
        audio->ChangeVolume(pref, engine::LerpUnclamped(minSensitivity, maxSensitivity, value));
    }
}
