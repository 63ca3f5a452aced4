#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "game/scenes/StoringTessel.h"
#include "sdk/ui/placement/ScreenEdgePosition.h"

/// Puts its object at an edge or in a corner of the screen, and again when the screen changes:
/// always where it belongs while those above it rest, even if they are being moved out of the way.
class CorneredElement final : public StoringTessel
{
public:
    static void Describe(engine::TypeBuilder<CorneredElement>& type);

    void PlaceOnEdge();
    void CalculateBounds();
    bool WasPlaced() const { return wasPlaced; }

    engine::Event<> ElementPlaced; ///< after each placement

    void OnFirstFrame() override;
    void OnEnable() override { PlaceAgain(); }

    ScreenEdgePosition screenEdgePosition = ScreenEdgePosition::TopLeft;
    engine::Vector2 margin;
    bool placeByCollider = false; ///< measures the object by its collider: for pictures that move
    bool setLocalPosition = false;

private:
    void HandleScreenSizeChanged();
    void PlaceAgain();

    /// How far those above it have been moved from where they rest.
    engine::Vector3 OffsetOfParents() const;

    engine::Bounds bounds;
    bool wasPlaced = false;
    bool isOutdated = false; ///< the screen has changed since
};
