#include "sdk/ui/tween/BaseScenodeAnimation.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/placement/BasePlacementManager.h"
#include "sdk/ui/placement/BoundsObject.h"

using engine::Vector3;

void Describe(engine::TypeBuilder<BaseScenodeAnimation::AnimationWrapMode>& type)
{
    using AnimationWrapMode = BaseScenodeAnimation::AnimationWrapMode;
    type.Value("None", AnimationWrapMode::None)
        .Value("Loop", AnimationWrapMode::Loop)
        .Value("PingPong", AnimationWrapMode::PingPong);
}

void BaseScenodeAnimation::Describe(engine::TypeBuilder<BaseScenodeAnimation>& type)
{
    type.Field("animationTime", &BaseScenodeAnimation::animationTime)
        .Field("startDelay", &BaseScenodeAnimation::startDelay)
        .Field("wrapMode", &BaseScenodeAnimation::wrapMode)
        .Field("boundsObject", &BaseScenodeAnimation::boundsObject)
        .Field("timeMode", &BaseScenodeAnimation::timeMode)
        .Field("animationData", &BaseScenodeAnimation::animationData);
}

void BaseScenodeAnimation::OnCreate()
{
    if (!startValuesInitialized)
    {
        InitStartValues();
    }
}

void BaseScenodeAnimation::OnDisable()
{
    if (!Object().IsActiveInHierarchy() && !isPaused)
    {
        isPlaying = false; // a run ends when its object is hidden
    }
}

void BaseScenodeAnimation::Play(float startTime)
{
    isReversed = false;
    StartRun(startTime);
}

void BaseScenodeAnimation::PlayReverse(float startTime)
{
    isReversed = true;
    StartRun(startTime);
}

void BaseScenodeAnimation::StartRun(float startTime)
{
    isPlaying = true;
    InitAnimations();
    StartRoutine(AnimationPlayer(startTime));
}

void BaseScenodeAnimation::Stop()
{
    StopAllRoutines();
    isPlaying = false;
    isPaused = false;
    TellStopped();
}

void BaseScenodeAnimation::Pause()
{
    if (!isPaused)
    {
        StopAllRoutines();
        isPaused = true;
    }
}

void BaseScenodeAnimation::UnPause()
{
    if (isPaused)
    {
        isPaused = false;
        StartRun(currentTime);
    }
}

void BaseScenodeAnimation::Show(bool reversed, float time)
{
    isReversed = reversed;
    InitAnimations();
    SetAnimationTime(time);
    currentTime = time;
}

bool BaseScenodeAnimation::SetAnimationTime(float time)
{
    bool isOver = true;
    for (const std::unique_ptr<AnimationContainer>& animation : animations)
    {
        if (animation->MoveTo(time))
        {
            isOver = false;
        }
    }
    return isOver;
}

engine::Routine BaseScenodeAnimation::AnimationPlayer(float startTime)
{
    const auto now = [this] { return AnimationContainers::CurrentTime(timeMode); };
    float runSpeed = speed;
    double origin = now();
    if (startDelay > 0.0f)
    {
        if (ShowsStartWhileWaiting())
        {
            SetAnimationTime(startTime);
        }
        while (now() - origin < startDelay)
        {
            co_await engine::NextFrame();
        }
        origin += startDelay;
    }

    while (true)
    {
        const auto elapsed = startTime + static_cast<float>(now() - origin);
        if (runSpeed > 0.0f)
        {
            currentTime = elapsed * runSpeed;
        }
        else if (runSpeed < 0.0f)
        {
            currentTime = animationTime + elapsed * runSpeed;
        }
        const bool isOver = SetAnimationTime(currentTime);
        co_await engine::NextFrame();
        if (!isOver)
        {
            continue;
        }

        startTime = 0.0f;
        switch (wrapMode)
        {
        case AnimationWrapMode::PingPong:
            runSpeed = -runSpeed;
            break;
        case AnimationWrapMode::Loop:
            Show(false, 0.0f);
            break;
        case AnimationWrapMode::None:
            isPlaying = false;
            currentTime = static_cast<float>(now() - origin);
            TellFinished();
            co_return;
        }
        origin = now();
    }
}

void BaseScenodeAnimation::InitStartValues()
{
    isPlaying = false;
    startLocalPosition = Transform().LocalPosition();
    startPosition = Transform().Position();
    startLocalScale = Transform().LocalScale();
    startLocalRotation = Transform().LocalEulerAngles();
    startValuesInitialized = true;
}

Vector3 BaseScenodeAnimation::OffsetFromStart() const
{
    if (!IsTypeDefined(AnimationData::AnimationType::Move))
    {
        return {};
    }
    const Vector3 way = Transform().LocalPosition() - startLocalPosition;
    const engine::Ref<engine::Transform> parent = Transform().Parent();
    return parent != nullptr ? parent->ToWorldPoint(way) - parent->Position() : way;
}

AnimationData* BaseScenodeAnimation::GetDataOfType(AnimationData::AnimationType type)
{
    return IsTypeDefined(type) ? &animationData[static_cast<std::size_t>(type)] : nullptr;
}

bool BaseScenodeAnimation::IsTypeDefined(AnimationData::AnimationType type) const
{
    const auto index = static_cast<std::size_t>(type);
    return index < animationData.size() && animationData[index].isUsed;
}

void BaseScenodeAnimation::InitAnimations()
{
    using Type = AnimationData::AnimationType;
    animations.clear();
    if (const AnimationData* data = GetDataOfType(Type::Rotate))
    {
        AddRotation(*data);
    }
    if (const AnimationData* data = GetDataOfType(Type::Scale))
    {
        AddScale(*data);
    }
    if (const AnimationData* data = GetDataOfType(Type::Move))
    {
        AddMove(*data);
    }
    AddOtherChanges();
}

/// One end of a move, as the data gives it.
struct BaseScenodeAnimation::Place
{
    AnimationData::PositionType type;
    Vector3 position;
    ScreenEdgePosition edge;
    engine::Vector2 margin;
};

Vector3 BaseScenodeAnimation::PositionOf(const Place& place, const AnimationData& data,
                                         const Vector3& origin, const Vector3& base) const
{
    using PositionType = AnimationData::PositionType;
    const engine::Ref<engine::Transform> parent = Transform().Parent();
    const bool isMeantOnScreen = data.compensateLocalPosition && parent != nullptr;
    switch (place.type)
    {
    case PositionType::LocalPosition:
        return isMeantOnScreen ? parent->ToLocalPoint(Placement().TransformPoint(place.position))
                               : place.position;
    case PositionType::CurrentPosition:
        return startLocalPosition;
    case PositionType::ScreenEdgeInside:
    case PositionType::ScreenEdgeOutside: {
        const Vector3 position = Placement().GetScreenEdgePosition(
            place.edge, Transform(), origin, boundsObject->Bounds(), place.margin,
            !data.compensateLocalPosition, place.type == PositionType::ScreenEdgeInside);
        return isMeantOnScreen ? parent->ToLocalPoint(position) : position;
    }
    case PositionType::RelativeVector:
        return place.position + base;
    }
    return {};
}

void BaseScenodeAnimation::AddMove(const AnimationData& data)
{
    using PositionType = AnimationData::PositionType;
    const Place from{data.positionFromType, data.positionFrom, data.positionFromEdge,
                     data.edgeMarginFrom};
    const Place to{data.positionToType, data.positionTo, data.positionToEdge, data.edgeMarginTo};
    const Vector3 origin = data.compensateLocalPosition ? startPosition : startLocalPosition;
    if (from.type == PositionType::RelativeVector)
    {
        const Vector3 end = PositionOf(to, data, origin, {});
        const Vector3 start = PositionOf(from, data, origin, end);
        Add<AnimationContainers::MoveAnimation>(&Transform(), start, end, data.ease);
        return;
    }

    const auto isAtEdge = [](const Place& place) {
        return place.type == PositionType::ScreenEdgeInside ||
               place.type == PositionType::ScreenEdgeOutside;
    };
    const Vector3 start = PositionOf(from, data, origin, {});
    Vector3 endOrigin = origin;
    if (isAtEdge(from) && isAtEdge(to))
    {
        const engine::Ref<engine::Transform> parent = Transform().Parent();
        endOrigin =
            data.compensateLocalPosition && parent != nullptr ? parent->ToWorldPoint(start) : start;
    }
    Add<AnimationContainers::MoveAnimation>(&Transform(), start,
                                            PositionOf(to, data, endOrigin, start), data.ease);
}

void BaseScenodeAnimation::AddScale(const AnimationData& data)
{
    using ScaleType = AnimationData::ScaleType;
    const auto scaleOf = [this](ScaleType type, const Vector3& scale, const Vector3& base) {
        switch (type)
        {
        case ScaleType::LocalScale:
            return scale;
        case ScaleType::CurrentScale:
            return startLocalScale;
        case ScaleType::RelativeScale:
            return scale.Scaled(base);
        }
        return Vector3::One();
    };
    Vector3 from;
    Vector3 to;
    if (data.scaleFromType == ScaleType::RelativeScale)
    {
        to = scaleOf(data.scaleToType, data.scaleTo, Vector3::One());
        from = scaleOf(data.scaleFromType, data.scaleFrom, to);
    }
    else
    {
        from = scaleOf(data.scaleFromType, data.scaleFrom, Vector3::One());
        to = scaleOf(data.scaleToType, data.scaleTo, from);
    }
    Add<AnimationContainers::ScaleAnimation>(&Transform(), from, to, data.ease);
}

void BaseScenodeAnimation::AddRotation(const AnimationData& data)
{
    using RotationType = AnimationData::RotationType;
    const auto rotationOf = [this](RotationType type, const Vector3& degrees) {
        return type == RotationType::CurrentRotation ? startLocalRotation : degrees;
    };
    Add<AnimationContainers::RotationAnimation>(
        &Transform(), rotationOf(data.rotationFromType, data.rotationFrom),
        rotationOf(data.rotationToType, data.rotationTo), data.ease);
}
