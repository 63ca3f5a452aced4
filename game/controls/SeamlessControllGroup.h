#pragma once

#include "game/ui/buttons/SeamlessGroup.h"

class Pedal;

/// Lets a finger slide from one pedal to the next without being lifted.
class SeamlessControllGroup final : public SeamlessGroup
{
public:
    static void Describe(engine::TypeBuilder<SeamlessControllGroup>& type);

protected:
    std::vector<engine::SceneObject*> ControlObjects() const override;
    void PressControl(std::size_t index, ObserverTouch& touch) override;
    void ReleaseControl(std::size_t index, ObserverTouch& touch) override;

private:
    std::vector<engine::Ref<Pedal>> controlls;
};
