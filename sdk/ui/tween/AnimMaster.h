#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Quaternion.h"
#include "engine/core/Vector.h"

#include <functional>
#include <set>

namespace engine
{
class Camera;
}

/// Changes one thing of one object over some seconds, evenly and on the wall clock, so also while
/// the game is paused. Each change has a number, by which it can be stopped and by which the events
/// tell how it ended. Without a start value it begins at the state that it finds.
class AnimMaster final : public engine::Component
{
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Vector3 = engine::Vector3;
    using Quaternion = engine::Quaternion;

    static void Describe(engine::TypeBuilder<AnimMaster>&) {}

    /// Opacity of the renderer's material.
    static int ChangeAlphaTo(Object go, float fromAlpha, float toAlpha, float time);
    static int ChangeAlphaTo(Object go, float toAlpha, float time);

    /// -1 for a camera that sees in perspective.
    static int ChangeCameraOrtographicSize(engine::Ref<engine::Camera> cam, float fromSize,
                                           float toSize, float time);
    static int ChangeCameraOrtographicSize(engine::Ref<engine::Camera> cam, float toSize,
                                           float time);

    static int ScaleFromTo(Object go, Vector3 fromScale, Vector3 toScale, float time);
    static int ScaleTo(Object go, Vector3 toScale, float time);

    // --- Position in the world

    static int MoveFromTo(Object go, Vector3 fromPosition, Vector3 toPosition, float time);
    static int MoveTo(Object go, Vector3 toPosition, float time);

    /// Stands still for a part of the time, in seconds of the game, before it moves or after.
    static int MoveTo(Object go, Vector3 toPosition, float time, float wait, bool waitOnStart);

    /// On a bow that lies so far to one side in its middle.
    static int CurveMove(Object go, Vector3 toPosition, float time, float deviation,
                         Vector3 direction);
    static int CurveMove(Object go, Vector3 fromPosition, Vector3 toPosition, float time,
                         float deviation, Vector3 direction);

    // --- Position within the parent

    static int MoveLocalFromTo(Object go, Vector3 fromPosition, Vector3 toPosition, float time);
    static int MoveLocalTo(Object go, Vector3 toPosition, float time);
    static int CurveLocalMove(Object go, Vector3 toPosition, float time, float deviation,
                              Vector3 direction);
    static int CurveLocalMove(Object go, Vector3 fromPosition, Vector3 toPosition, float time,
                              float deviation, Vector3 direction);

    // --- Rotation within the parent

    static int Rotate(Object go, Quaternion fromRotation, Quaternion toRotation, float time);
    static int Rotate(Object go, Quaternion toRotation, float time);

    /// About an axis through a point of the world, by so many degrees. Stands still with the game;
    /// what is missing in the end is made up for.
    static int RotateTowardsToPoint(Object go, Vector3 axis, Vector3 relativePoint, float angle,
                                    float time);

    /// Ends a change at its next step, where it stands.
    static void StopFibrel(int ID);
    static bool FibrelStillAlive(int ID);

    static inline engine::Event<int> stopAnimationEvent;        ///< came to its end
    static inline engine::Event<int> interruptAnimationEvent;   ///< was stopped
    static inline engine::Event<int> animatedObjectIsNullEvent; ///< lost its object

private:
    /// Shows a state between the start, 0, and the end, 1. Called first with 0, last with 1; in
    /// between a late frame may bring more than 1.
    using Change = std::function<void(float progress)>;

    struct Waits
    {
        float before;
        float after;
    };

    static AnimMaster& Instance();

    static int Run(Object object, float time, Change change, Waits waits = {});
    engine::Routine Animate(int id, Object object, float time, Change change, Waits waits);

    /// Whether the change is over before its end; then that has been told.
    bool HasEnded(int id, const Object& object);

    static inline engine::Ref<AnimMaster> instance;

    std::set<int> usedID;
    std::set<int> stopID;
    int newIDCounter = 0;
};
