#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/touch/GUIMember.h"

#include <optional>
#include <vector>

/// Base of groups that let a finger slide from one control to the next: leaving one releases it,
/// and the next is pressed. Of several fingers the last one counts. Derived classes say which
/// controls, and how they are pressed.
class SeamlessGroup : public GUIMember
{
public:
    /// Measures the controls, which from then on are touched through this group. One at the edge of
    /// the screen does so by itself, each time it is placed.
    void Initialize() override;

    void OnCreate() override;

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override { HandleColliderTouchUp(touch); }

protected:
    /// The objects of the controls, in their order.
    virtual std::vector<engine::SceneObject*> ControlObjects() const = 0;
    virtual void PressControl(std::size_t index, ObserverTouch& touch) = 0;
    virtual void ReleaseControl(std::size_t index, ObserverTouch& touch) = 0;

private:
    static constexpr int none = -1;

    int AreaAt(const ObserverTouch& touch) const;
    void Press(int index, ObserverTouch& touch);
    void ReleaseCurrent(ObserverTouch& touch);

    std::vector<engine::Rect> buttonAreas; ///< of the controls, seen from this object
    int currentIndex = none;               ///< the control under the finger
    std::optional<int> finger;             ///< its number, while it touches the group
};
