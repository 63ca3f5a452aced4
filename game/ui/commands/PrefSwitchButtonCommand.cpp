#include "game/ui/commands/PrefSwitchButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/app/AudioManager.h"
#include "game/app/RemotePrefsAgent.h"
#include "game/level/GameManager.h"
#include "game/ui/buttons/SwitchButton.h"

using VorurazIvoz::Gameplay::GameManager;

void PrefSwitchButtonCommand::Describe(engine::TypeBuilder<PrefSwitchButtonCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("pref", &PrefSwitchButtonCommand::pref);
}

void PrefSwitchButtonCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    if (button != nullptr)
    {
        button->defaultState =
            RemotePrefsAgent::GetInt(engine::NameOf(pref), button->defaultState ? 1 : 0) != 0;
    }
}

void PrefSwitchButtonCommand::OnFirstFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (button != nullptr && level != nullptr)
    {
        level->LevelLoaded.Add(this, &PrefSwitchButtonCommand::HandleLevelLoaded);
    }
}

void PrefSwitchButtonCommand::HandleLevelLoaded()
{
    SetValue(button->State());
}

void PrefSwitchButtonCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    RemotePrefsAgent::SetInt(engine::NameOf(pref), state ? 1 : 0);
    SetValue(state);
}

void FloatPrefSwitchButtonCommand::Describe(engine::TypeBuilder<FloatPrefSwitchButtonCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("pref", &FloatPrefSwitchButtonCommand::pref);
}

void FloatPrefSwitchButtonCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    if (button != nullptr)
    {
        button->defaultState =
            RemotePrefsAgent::GetFloat(engine::NameOf(pref), button->defaultState ? 1.0f : 0.0f) !=
            0.0f;
    }
}

void FloatPrefSwitchButtonCommand::OnFirstFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (button != nullptr && level != nullptr)
    {
        level->LevelLoaded.Add(this, &FloatPrefSwitchButtonCommand::HandleLevelLoaded);
    }
}

void FloatPrefSwitchButtonCommand::HandleLevelLoaded()
{
    SetValue(button->State());
}

void FloatPrefSwitchButtonCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    RemotePrefsAgent::SetFloat(engine::NameOf(pref), state ? 1.0f : 0.0f);
    SetValue(state);
}

void AudioSwitchButtonCommand::Describe(engine::TypeBuilder<AudioSwitchButtonCommand>& type)
{
    type.Base<FloatPrefSwitchButtonCommand>().Field("valueOn", &AudioSwitchButtonCommand::valueOn);
}

void AudioSwitchButtonCommand::SetValue(bool state)
{
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->ChangeVolume(pref, state ? valueOn : 0.0f);
    }
}
