/*
 * Switches on the object listed for the current state and the others off, before listeners hear of
 * the change.
 */
#include "game/ui/buttons/EnablingStateControll.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void EnablingStateControll::Describe(engine::TypeBuilder<EnablingStateControll>& type)
{
    type.Base<StateControll>().Field("states", &EnablingStateControll::states);
}

void EnablingStateControll::OnStateChange()
{
    // State 2 takes the third entry, whatever minState is; at() throws std::out_of_range for a
    // state beyond the list.
    const engine::Ref<engine::SceneObject> shown = states.at(static_cast<std::size_t>(State()));
    for (const engine::Ref<engine::SceneObject>& state : states)
    {
        state->SetActive(state == shown); // it may stand for several states
    }
    StateControll::OnStateChange();
}
