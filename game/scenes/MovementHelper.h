#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <string>

class LevelElement;

namespace engine
{
class BoxCollider;
class Renderer;
class SphereCollider;
} // namespace engine

/// Stands on a level element that people place by hand: keeps it on a grid, turns it in fixed steps
/// and puts it on the road. Editing tools call it; the running game doesn't.
class MovementHelper : public engine::Component
{
public:
    std::string parentTagName;  ///< the tag of the object that elements of this kind go below
    bool setInHierarchy = true; ///< go there
    bool snapRotation = true;   ///< turn in steps
    bool snapHeight = true;     ///< stand on the road
    engine::Vector3 rendererAnchorOffset; ///< from the renderer's middle to where it is held

    static constexpr float rotationStep = 1.0f; ///< degrees

    /// The step of the grid, m.
    float GridSize() const { return gridSizeLocal; }
    void SetGridSize(float size) { gridSizeLocal = size; }

    /// The turn about the vertical axis, degrees.
    float RotationY() const { return rotationY; }
    void SetRotationY(float degrees);

    /// Puts the object on the road.
    void Snap();

    /// The height at which the object stands on the road; its present one when there is no road.
    virtual float CalculateGroundOffset();

    /// The nearest multiple of a step, the even one from half-way between two.
    static float Round(float input, float step);

    static void Describe(engine::TypeBuilder<MovementHelper>& type);

protected:
    engine::Ref<engine::Renderer> usedRenderer;
    engine::Ref<LevelElement> levelElement; ///< what is being placed

private:
    float gridSizeLocal = 0.01f;
    float rotationY = 0.0f;
};

/// The same under a name of its own.
class FixedHeightMovementHelper final : public MovementHelper
{
public:
    static void Describe(engine::TypeBuilder<FixedHeightMovementHelper>& type);
};

/// For elements that are as high as their box.
class ColliderMovementHelper final : public MovementHelper
{
public:
    engine::Colour gizmoColorBase{1.0f, 1.0f, 1.0f, 0.5f}; ///< of the box in editing tools

    float CalculateGroundOffset() override;

    static void Describe(engine::TypeBuilder<ColliderMovementHelper>& type);

private:
    engine::Ref<engine::BoxCollider> collider;
};

/// For elements that are as high as their sphere.
class ColliderSphereMovementHelper final : public MovementHelper
{
public:
    engine::Colour gizmoColorBase{1.0f, 1.0f, 1.0f, 0.5f}; ///< of the sphere in editing tools

    float CalculateGroundOffset() override;

    static void Describe(engine::TypeBuilder<ColliderSphereMovementHelper>& type);

private:
    engine::Ref<engine::SphereCollider> collider;
};

/// For elements whose origin lies on the ground.
class ChildColliderMovementHelper final : public MovementHelper
{
public:
    engine::Colour gizmoColorBase{1.0f, 1.0f, 1.0f, 0.1f}; ///< of the box in editing tools

    float CalculateGroundOffset() override;

    static void Describe(engine::TypeBuilder<ChildColliderMovementHelper>& type);
};

/// For elements that are as high as all that is seen of them.
class ChildRendererMovementHelper final : public MovementHelper
{
public:
    float CalculateGroundOffset() override;

    static void Describe(engine::TypeBuilder<ChildRendererMovementHelper>& type);

protected:
    virtual void CalculateBounds();

    engine::Bounds rendererBounds;
    engine::Vector3 boundsOffset; ///< from the middle of the bounds to the object
};
