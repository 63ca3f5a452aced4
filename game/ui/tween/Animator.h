#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Vector.h"
#include "sdk/ui/tween/Ease.h"

namespace engine
{
class Component;
class Mesh;
class Sprite;
class Transform;
} // namespace engine

namespace AnimationContainers
{

/// Routines that bring one thing from one state to another over some seconds. Whoever wants one
/// starts it on a component of its own. Those with "RealTime" in their name, and those for colours,
/// run on while the game is paused. Without a start they begin at the state they find.
class Animator
{
public:
    using Transform = engine::Ref<engine::Transform>;
    using Sprite = engine::Ref<engine::Sprite>;
    using Vector3 = engine::Vector3;
    using Colour = engine::Colour;
    using Routine = engine::Routine;

    /// Any of the routines that take a start and have no curve.
    using AnimationDelegate = Routine (*)(Transform transform, Vector3 valueFrom, Vector3 valueTo,
                                          float time);

    // --- Position within the parent

    static Routine MoveTo(Transform transform, Vector3 position, float waitTime);
    static Routine MoveTo(Transform transform, Vector3 startPosition, Vector3 position,
                          float waitTime);
    static Routine MoveTo(Transform transform, Vector3 position, float waitTime, Ease ease);
    static Routine MoveTo(Transform transform, Vector3 startPosition, Vector3 position,
                          float waitTime, Ease ease);
    static Routine MoveToRealTime(Transform transform, Vector3 destinationPosition,
                                  float animationTime);
    static Routine MoveToRealTime(Transform transform, Vector3 destinationPosition,
                                  float animationTime, Ease ease);
    static Routine MoveRealTime(Transform transform, Vector3 moveFrom, Vector3 moveTo,
                                float animationTime, Ease ease);

    // --- Scale

    static Routine ScaleTo(Transform transform, Vector3 scale, float animationTime);
    static Routine ScaleTo(Transform transform, Vector3 startScale, Vector3 scale,
                           float animationTime);
    static Routine ScaleTo(Transform transform, Vector3 scale, float animationTime, Ease ease);
    static Routine ScaleToRealTime(Transform transform, Vector3 scale, float animationTime);
    static Routine ScaleToRealTime(Transform transform, Vector3 scale, float animationTime,
                                   Ease ease);
    static Routine ScaleRealTime(Transform transform, Vector3 scaleFrom, Vector3 scaleTo,
                                 float animationTime, Ease ease);

    // --- Rotation, in degrees about the three axes. Without a curve the object turns the shortest
    // way; with one each angle changes by itself.

    static Routine RotateTo(Transform transform, Vector3 rotation, float animationTime);
    static Routine RotateTo(Transform transform, Vector3 startRotation, Vector3 rotation,
                            float animationTime);
    static Routine RotateTo(Transform transform, Vector3 rotation, float animationTime, Ease ease);
    static Routine RotateTo(Transform transform, Vector3 startRotation, Vector3 rotation,
                            float animationTime, Ease ease);
    static Routine RotateRealTime(Transform transform, Vector3 rotateFrom, Vector3 rotateTo,
                                  float animationTime, Ease ease);

    // --- Colours. The first two begin at the colour of each frame, and so approach ever faster.

    static Routine LerpExSpriteToColor(Sprite sprite, Colour color, float animationTime);
    static Routine LerpMeshColorRealTime(Sprite sprite, Colour color, float animationTime);
    static Routine LerpExSpriteColorRealTime(Sprite sprite, Colour colorFrom, Colour colorTo,
                                             float animationTime);
    static Routine LerpExSpriteColorRealTime(Sprite sprite, Colour colorFrom, Colour colorTo,
                                             float animationTime, Ease ease);
    static Routine LerpMeshColorRealTime(engine::Ref<engine::Mesh> mesh, Colour colorFrom,
                                         Colour colorTo, float animationTime);

    /// Runs an animation to and fro between two values until it is stopped, first from the second
    /// to the first. The single runs belong to the caller.
    static Routine PingPongAnimation(AnimationDelegate animation, Transform transform,
                                     Vector3 targetValue1, Vector3 targetValue2, float time,
                                     engine::Ref<engine::Component> caller);
};

} // namespace AnimationContainers
