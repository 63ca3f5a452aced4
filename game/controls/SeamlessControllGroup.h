#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/touch/GUIMember.h"

#include <vector>

class Pedal;

/// Lets a finger slide from one pedal to the next without being lifted.
class SeamlessControllGroup final : public GUIMember
{
public:
    static void Describe(engine::TypeBuilder<SeamlessControllGroup>& type);

    /// Measures the pedals, which from then on are touched through this group.
    void Initialize() override;

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch&) override { ReleaseCurrent(); }
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch&) override { ReleaseCurrent(); }

    void OnCreate() override;

private:
    static constexpr int none = -1;

    int AreaAt(const ObserverTouch& touch) const;
    void Press(int index);
    void ReleaseCurrent();

    std::vector<engine::Ref<Pedal>> controlls;
    std::vector<engine::Rect> buttonAreas; ///< of the pedals, in the interface's world
    int currentIndex = none;               ///< the pedal under the finger
};
