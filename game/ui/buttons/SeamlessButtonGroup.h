/*
 * Gives the sliding logic of the base a list of touch surfaces to work on.
 */
#pragma once

#include "game/ui/buttons/SeamlessGroup.h"

/// Lets a finger slide over controls of any kind.
class SeamlessButtonGroup final : public SeamlessGroup
{
public:
    static void Describe(engine::TypeBuilder<SeamlessButtonGroup>& type);

    // Each needs a BoxCollider on its object, which the base measures and disables.
    std::vector<engine::Ref<TouchSurface>> controlls;

protected:
    std::vector<engine::SceneObject*> ControlObjects() const override;
    void PressControl(std::size_t index, ObserverTouch& touch) override;
    void ReleaseControl(std::size_t index, ObserverTouch& touch) override;
};
