#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/touch/GUIMember.h"

#include <vector>

/// Lets a finger slide from one control to the next: leaving one releases it, and the next is
/// pressed.
class SeamlessButtonGroup final : public GUIMember
{
public:
    static void Describe(engine::TypeBuilder<SeamlessButtonGroup>& type);

    /// Measures the controls, which from then on are touched through this group.
    void Initialize() override;

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override { ReleaseCurrent(touch); }
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override { ReleaseCurrent(touch); }

    std::vector<engine::Ref<TouchSurface>> controlls;

private:
    int AreaAt(const ObserverTouch& touch) const;
    void Press(int index, ObserverTouch& touch);
    void ReleaseCurrent(ObserverTouch& touch);

    std::vector<engine::Rect> buttonAreas; ///< in the interface's world
    int currentIndex = -1;
};
