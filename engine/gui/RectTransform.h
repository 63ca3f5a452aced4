#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// A rectangle in a canvas: its edges keep their distance from points of the rectangle around it.
/// It places its object, whose transform may turn and stretch it further.
class RectTransform final : public Component
{
public:
    /// The points of the parent that the lower left and upper right corners are tied to: (0, 0) is
    /// its lower left corner, (1, 1) its upper right one.
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};

    /// The point of the rectangle that lies on its object's position.
    Vector2 pivot{0.5f, 0.5f};

    /// From the anchors to the pivot, canvas units.
    Vector2 position;

    /// How much larger it is than the space between its anchors, canvas units.
    Vector2 size{100.0f, 100.0f};

    /// The rectangle in the object's own space, as it was last laid out.
    engine::Rect Rect() const;
    float Width() const { return actualSize.x; }
    float Height() const { return actualSize.y; }

    /// Where a point of the screen lies in the object's space; false when it is not in view.
    bool ScreenPointToLocal(const Vector2& screenPoint, Vector2& localPoint) const;

    /// Works out the rectangle from the parent's, and places the object.
    void Follow(const engine::Rect& parent);

    /// For the canvas: its own rectangle, around its object.
    void SetRoot(const Vector2& canvasSize);

    /// Puts it into a place that a layout has chosen: from the parent's upper left corner.
    void Put(const engine::Rect& parent, const engine::Rect& place);

    static void Describe(TypeBuilder<RectTransform>& type);

private:
    void Place(const Vector2& pivotPoint, const Vector2& newSize);
    void Resize(const Vector2& newSize);

    Vector2 actualSize{100.0f, 100.0f};
};

} // namespace engine
