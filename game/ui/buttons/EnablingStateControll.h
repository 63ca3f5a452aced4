/*
 * Adds to the stepping of the base a list of objects, indexed by state number.
 */
#pragma once

#include "game/ui/buttons/StateControll.h"

#include <vector>

/// Shows one object for each state.
class EnablingStateControll final : public StateControll
{
public:
    static void Describe(engine::TypeBuilder<EnablingStateControll>& type);

    void OnStateChange() override;

    std::vector<engine::Ref<engine::SceneObject>> states;
};
