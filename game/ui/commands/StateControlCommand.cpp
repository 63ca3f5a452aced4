/*
 * Ties a state control to a stored setting: the loaded value becomes its default, the control
 * announces that as its first state, and each state it announces is stored and applied.
 */
#include "game/ui/commands/StateControlCommand.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/ui/buttons/StateControll.h"

using VorurazIvoz::Gameplay::GameManager;

void StateControlCommand::OnCreate()
{
    controll = GetComponent<StateControll>();
    if (controll != nullptr)
    {
        // The handler is virtual, so an override in a derived class gets the call.
        controll->StateChange.Add(this, &StateControlCommand::HandleControllStateChange);
    }
}

void PrefStateControlCommand::Describe(engine::TypeBuilder<PrefStateControlCommand>& type)
{
    type.Base<StateControlCommand>().Field("pref", &PrefStateControlCommand::pref);
}

void PrefStateControlCommand::OnCreate()
{
    StateControlCommand::OnCreate();
    if (controll == nullptr)
    {
        return;
    }
    const std::string key = engine::NameOf(pref);
    // Loaded before the control's first frame, which resets it to defaultState. A later ResetState
    // returns to this loaded value too.
    controll->defaultState = RemotePrefsAgent::GetInt(key, controll->defaultState);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &PrefStateControlCommand::HandleLevelLoaded);
    }
}

void PrefStateControlCommand::HandleLevelLoaded()
{
    // Applied without being stored, as the state has not changed.
    SetValue(controll->State());
}

void PrefStateControlCommand::HandleControllStateChange(int state, int)
{
    const std::string key = engine::NameOf(pref);
    RemotePrefsAgent::SetInt(key, state);
    SetValue(state);
}
