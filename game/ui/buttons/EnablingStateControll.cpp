#include "game/ui/buttons/EnablingStateControll.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void EnablingStateControll::Describe(engine::TypeBuilder<EnablingStateControll>& type)
{
    type.Base<StateControll>().Field("states", &EnablingStateControll::states);
}

void EnablingStateControll::OnStateChange()
{
    for (std::size_t index = 0; index < states.size(); ++index)
    {
        states[index]->SetActive(static_cast<int>(index) == State());
    }
    StateControll::OnStateChange();
}
