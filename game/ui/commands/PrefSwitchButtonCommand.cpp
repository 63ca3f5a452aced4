/*
 * Ties a switch to a stored setting. OnCreate loads the value as the switch's default, and the
 * switch announces its first state from that default. Each state it announces is stored and then
 * applied through SetValue. Derived classes supply the storage and the effect.
 */
#include "game/ui/commands/PrefSwitchButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/sound/AudioManager.h"
#include "game/ui/buttons/SwitchButton.h"

using VorurazIvoz::Gameplay::GameManager;

void StoredSwitchCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    if (button != nullptr)
    {
        // Has to happen before the switch's first frame, which reads defaultState. The default set
        // on the switch serves as the fallback for loading.
        button->defaultState = Load(button->defaultState);
    }
}

void StoredSwitchCommand::OnFirstFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (button != nullptr && level != nullptr)
    {
        level->LevelLoaded.Add(this, &StoredSwitchCommand::HandleLevelLoaded);
    }
}

void StoredSwitchCommand::HandleLevelLoaded()
{
    // Applies the state without storing it, as it has not changed. The button is set, since
    // OnFirstFrame subscribes only with one.
    SetValue(button->State());
}

void StoredSwitchCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    Store(state);
    SetValue(state);
}

void PrefSwitchButtonCommand::Describe(engine::TypeBuilder<PrefSwitchButtonCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("pref", &PrefSwitchButtonCommand::pref);
}

bool PrefSwitchButtonCommand::Load(bool defaultState) const
{
    // Store writes 1 or 0, and any number other than 0 loads as on.
    return RemotePrefsAgent::GetInt(engine::NameOf(pref), defaultState ? 1 : 0) != 0;
}

void PrefSwitchButtonCommand::Store(bool state) const
{
    RemotePrefsAgent::SetInt(engine::NameOf(pref), state ? 1 : 0);
}

void FloatPrefSwitchButtonCommand::Describe(engine::TypeBuilder<FloatPrefSwitchButtonCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("pref", &FloatPrefSwitchButtonCommand::pref);
}

bool FloatPrefSwitchButtonCommand::Load(bool defaultState) const
{
    return RemotePrefsAgent::GetFloat(engine::NameOf(pref), defaultState ? 1.0f : 0.0f) != 0.0f;
}

void FloatPrefSwitchButtonCommand::Store(bool state) const
{
    RemotePrefsAgent::SetFloat(engine::NameOf(pref), state ? 1.0f : 0.0f);
}

void AudioSwitchButtonCommand::Describe(engine::TypeBuilder<AudioSwitchButtonCommand>& type)
{
    type.Base<FloatPrefSwitchButtonCommand>().Field("valueOn", &AudioSwitchButtonCommand::valueOn);
}

void AudioSwitchButtonCommand::SetValue(bool state)
{
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        // With valueOn 0.6, switching on passes 1.0 to the store but 0.6 as the volume.
        audio->ChangeVolume(pref, state ? valueOn : 0.0f);
    }
}
