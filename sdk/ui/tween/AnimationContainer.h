#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "sdk/ui/tween/Ease.h"

#include <cstdint>

namespace engine
{
class Transform;
} // namespace engine

namespace AnimationContainers
{

enum class TimeMode : std::int32_t
{
    RealTime = 0, ///< runs on while the game is paused
    GameTime = 1
};
void Describe(engine::TypeBuilder<TimeMode>& type);

/// Seconds on the clock of a mode.
double CurrentTime(TimeMode timeMode);

} // namespace AnimationContainers

/// One change of one thing: where it starts, how far it goes, how long it takes and along which
/// curve. It shows the state at any time that it is given, or runs on a clock of its own.
class AnimationContainer
{
public:
    virtual ~AnimationContainer() = default;

    /// Shows the state after so many seconds: before the start that at the start, after the end
    /// that at the end. False when the time lies outside of the change.
    bool MoveTo(float elapsedTime);

    /// Start the own clock, and show the state that it has come to.
    void Start() { startTime = CurrentTime(); }
    bool MoveNext() { return MoveTo(static_cast<float>(CurrentTime() - startTime)); }

    /// Back to the start, on the own clock.
    void Reset();
    double CurrentTime() const { return AnimationContainers::CurrentTime(timeMode); }

    AnimationContainers::TimeMode timeMode = AnimationContainers::TimeMode::RealTime;

protected:
    AnimationContainer(float newAnimationTime, Ease newEase)
        : animationTime(newAnimationTime),
          ease(newEase)
    {
    }

    virtual void Write(float elapsedTime) = 0;

    engine::Vector3 ValueAt(float elapsedTime, const engine::Vector3& from,
                            const engine::Vector3& change) const;
    engine::Colour ValueAt(float elapsedTime, const engine::Colour& from,
                           const engine::Colour& change) const;

private:
    double startTime = 0.0;
    float animationTime; ///< s
    Ease ease;
};

namespace AnimationContainers
{

/// Moves an object within its parent.
class MoveAnimation final : public AnimationContainer
{
public:
    MoveAnimation(engine::Ref<engine::Transform> newTransform, const engine::Vector3& newMoveFrom,
                  const engine::Vector3& moveTo, float animationTime, Ease ease);

private:
    void Write(float elapsedTime) override;

    engine::Ref<engine::Transform> transform;
    engine::Vector3 moveFrom;
    engine::Vector3 change;
};

class ScaleAnimation final : public AnimationContainer
{
public:
    ScaleAnimation(engine::Ref<engine::Transform> newTransform, const engine::Vector3& newScaleFrom,
                   const engine::Vector3& scaleTo, float animationTime, Ease ease);

private:
    void Write(float elapsedTime) override;

    engine::Ref<engine::Transform> transform;
    engine::Vector3 scaleFrom;
    engine::Vector3 change;
};

/// Turns an object; each angle changes by itself, degrees.
class RotationAnimation final : public AnimationContainer
{
public:
    RotationAnimation(engine::Ref<engine::Transform> newTransform,
                      const engine::Vector3& newRotateFrom, const engine::Vector3& rotateTo,
                      float animationTime, Ease ease);

private:
    void Write(float elapsedTime) override;

    engine::Ref<engine::Transform> transform;
    engine::Vector3 rotateFrom;
    engine::Vector3 change;
};

} // namespace AnimationContainers

// Their names in the SDK.
using AnimationContainerPMGUI = AnimationContainer;
namespace AnimationContainersPMGUI = AnimationContainers;
