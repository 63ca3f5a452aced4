#include "game/ui/tween/ScenodeAnimation.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteFont.h"
#include "game/ui/placement/BoundsObject.h"
#include "game/ui/placement/PlacementManager.h"

using engine::Colour;
using engine::Vector3;

void Describe(engine::TypeBuilder<ScenodeAnimation::AnimationWrapMode>& type)
{
    using AnimationWrapMode = ScenodeAnimation::AnimationWrapMode;
    type.Value("None", AnimationWrapMode::None)
        .Value("Loop", AnimationWrapMode::Loop)
        .Value("PingPong", AnimationWrapMode::PingPong);
}

void Describe(engine::TypeBuilder<ScenodeAnimation::ActionOnAwake>& type)
{
    using ActionOnAwake = ScenodeAnimation::ActionOnAwake;
    type.Value("None", ActionOnAwake::None)
        .Value("Play", ActionOnAwake::Play)
        .Value("Rewind", ActionOnAwake::Rewind);
}

void ScenodeAnimation::Describe(engine::TypeBuilder<ScenodeAnimation>& type)
{
    type.Field("animationTime", &ScenodeAnimation::animationTime)
        .Field("animationStartTime", &ScenodeAnimation::animationStartTime)
        .Field("startDelay", &ScenodeAnimation::startDelay)
        .Field("wrapMode", &ScenodeAnimation::wrapMode)
        .Field("actionOnAwake", &ScenodeAnimation::actionOnAwake)
        .Field("boundsObject", &ScenodeAnimation::boundsObject)
        .Field("sprites", &ScenodeAnimation::sprites)
        .Field("spriteFonts", &ScenodeAnimation::spriteFonts)
        .Field("timeMode", &ScenodeAnimation::timeMode)
        .Field("animationData", &ScenodeAnimation::animationData);
}

void ScenodeAnimation::OnCreate()
{
    if (!startValuesInitialized)
    {
        InitStartValues();
    }
}

void ScenodeAnimation::OnEnable()
{
    if (actionOnAwake == ActionOnAwake::Play)
    {
        speed = 1.0f;
        DoActionOnAwake();
    }
}

void ScenodeAnimation::OnFirstFrame()
{
    DoActionOnAwake();
}

void ScenodeAnimation::OnDisable()
{
    if (!Object().IsActiveInHierarchy() && !isPaused)
    {
        isPlaying = false; // a run ends when its object is hidden
    }
}

void ScenodeAnimation::DoActionOnAwake()
{
    switch (actionOnAwake)
    {
    case ActionOnAwake::Play:
        Play();
        break;
    case ActionOnAwake::Rewind:
        Rewind();
        break;
    case ActionOnAwake::None:
        break;
    }
}

void ScenodeAnimation::Play(float startTime)
{
    isReversed = false;
    StartRun(startTime);
}

void ScenodeAnimation::PlayReverse(float startTime)
{
    isReversed = true;
    StartRun(startTime);
}

void ScenodeAnimation::StartRun(float startTime)
{
    isPlaying = true;
    InitAnimations();
    StartRoutine(AnimationPlayer(startTime));
}

void ScenodeAnimation::Stop()
{
    StopAllRoutines();
    isPlaying = false;
    isPaused = false;
    AnimationStopped(*this);
}

void ScenodeAnimation::Pause()
{
    if (!isPaused)
    {
        StopAllRoutines();
        isPaused = true;
    }
}

void ScenodeAnimation::UnPause()
{
    if (isPaused)
    {
        isPaused = false;
        StartRun(currentTime);
    }
}

void ScenodeAnimation::Show(bool reversed, float time)
{
    isReversed = reversed;
    InitAnimations();
    SetAnimationTime(time);
    currentTime = time;
}

bool ScenodeAnimation::SetAnimationTime(float time)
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

engine::Routine ScenodeAnimation::AnimationPlayer(float startTime)
{
    const auto now = [this] { return AnimationContainers::CurrentTime(timeMode); };
    float runSpeed = speed;
    double origin = now();
    SetAnimationTime(startTime);
    if (startDelay > 0.0f)
    {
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
            AnimationFinished(*this);
            co_return;
        }
        origin = now();
    }
}

void ScenodeAnimation::InitStartValues()
{
    isPlaying = false;
    startLocalPosition = Transform().LocalPosition();
    startPosition = Transform().Position();
    startLocalScale = Transform().LocalScale();
    startLocalRotation = Transform().LocalEulerAngles();

    std::erase(sprites, nullptr);
    startColor.clear();
    for (const engine::Ref<engine::Sprite>& sprite : sprites)
    {
        startColor.push_back(sprite->Colour());
    }
    startFontColor.clear();
    for (const engine::Ref<engine::SpriteFont>& font : spriteFonts)
    {
        startFontColor.push_back({font->TopColour(), font->BottomColour()});
    }
    startValuesInitialized = true;
}

AnimationData* ScenodeAnimation::GetDataOfType(AnimationData::AnimationType type)
{
    return IsTypeDefined(type) ? &animationData[static_cast<std::size_t>(type)] : nullptr;
}

bool ScenodeAnimation::IsTypeDefined(AnimationData::AnimationType type) const
{
    const auto index = static_cast<std::size_t>(type);
    return index < animationData.size() && animationData[index].isUsed;
}

void ScenodeAnimation::InitAnimations()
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
    if (const AnimationData* data = GetDataOfType(Type::exSpriteColor))
    {
        AddSpriteChange(*data, false);
    }
    if (const AnimationData* data = GetDataOfType(Type::exSpriteAlpha))
    {
        AddSpriteChange(*data, true);
    }
    if (const AnimationData* data = GetDataOfType(Type::exSpriteFontColor))
    {
        AddFontChange(*data, false);
    }
    if (const AnimationData* data = GetDataOfType(Type::exSpriteFontAlpha))
    {
        AddFontChange(*data, true);
    }
}

template <class Container, class Target, class Value>
void ScenodeAnimation::Add(const Target& target, const Value& from, const Value& to, Ease ease)
{
    animations.push_back(std::make_unique<Container>(target, isReversed ? to : from,
                                                     isReversed ? from : to, animationTime, ease));
}

/// One end of a move, as the data gives it.
struct ScenodeAnimation::Place
{
    AnimationData::PositionType type;
    Vector3 position;
    ScreenEdgePosition edge;
    engine::Vector2 margin;
};

Vector3 ScenodeAnimation::PositionOf(const Place& place, const AnimationData& data,
                                     const Vector3& origin, const Vector3& base) const
{
    using PositionType = AnimationData::PositionType;
    const engine::Ref<engine::Transform> parent = Transform().Parent();
    const bool isMeantOnScreen = data.compensateLocalPosition && parent != nullptr;
    switch (place.type)
    {
    case PositionType::LocalPosition:
        return isMeantOnScreen ? parent->ToLocalPoint(
                                     PlacementManager::Instance().TransformPoint(place.position))
                               : place.position;
    case PositionType::CurrentPosition:
        return startLocalPosition;
    case PositionType::ScreenEdgeInside:
    case PositionType::ScreenEdgeOutside: {
        const Vector3 position = PlacementManager::Instance().GetScreenEdgePosition(
            place.edge, Transform(), origin, boundsObject->Bounds(), place.margin,
            !data.compensateLocalPosition, place.type == PositionType::ScreenEdgeInside);
        return isMeantOnScreen ? parent->ToLocalPoint(position) : position;
    }
    case PositionType::RelativeVector:
        return place.position + base;
    }
    return {};
}

void ScenodeAnimation::AddMove(const AnimationData& data)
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

void ScenodeAnimation::AddScale(const AnimationData& data)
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

void ScenodeAnimation::AddRotation(const AnimationData& data)
{
    using RotationType = AnimationData::RotationType;
    const auto rotationOf = [this](RotationType type, const Vector3& degrees) {
        return type == RotationType::CurrentRotation ? startLocalRotation : degrees;
    };
    Add<AnimationContainers::RotationAnimation>(
        &Transform(), rotationOf(data.rotationFromType, data.rotationFrom),
        rotationOf(data.rotationToType, data.rotationTo), data.ease);
}

namespace
{

/// One end of a change of colour, for a thing that had another one in the beginning.
Colour ColourOf(AnimationData::ColorType type, const Colour& given, const Colour& current)
{
    return type == AnimationData::ColorType::CurrentColor ? current : given;
}

/// The same when only the opacity changes.
Colour ColourOf(AnimationData::AlphaType type, float alpha, const Colour& current)
{
    return type == AnimationData::AlphaType::CurrentAlpha
               ? current
               : Colour{current.r, current.g, current.b, alpha};
}

} // namespace

void ScenodeAnimation::AddSpriteChange(const AnimationData& data, bool onlyAlpha)
{
    for (std::size_t index = 0; index < sprites.size(); ++index)
    {
        const Colour& current = startColor.at(index);
        const Colour from = onlyAlpha ? ColourOf(data.alphaFromType, data.alphaFrom, current)
                                      : ColourOf(data.colorFromType, data.colorFrom, current);
        const Colour to = onlyAlpha ? ColourOf(data.alphaToType, data.alphaTo, current)
                                    : ColourOf(data.colorToType, data.colorTo, current);
        Add<exSpriteColorAnimation>(sprites[index], from, to, data.ease);
    }
}

void ScenodeAnimation::AddFontChange(const AnimationData& data, bool onlyAlpha)
{
    for (std::size_t index = 0; index < spriteFonts.size(); ++index)
    {
        const FontColours& current = startFontColor.at(index);
        FontColours from;
        FontColours to;
        if (onlyAlpha)
        {
            from = {ColourOf(data.fontAlphaFromType, data.fontAlphaFromTop, current.top),
                    ColourOf(data.fontAlphaFromType, data.fontAlphaFromBot, current.bottom)};
            to = {ColourOf(data.fontAlphaToType, data.fontAlphaToTop, current.top),
                  ColourOf(data.fontAlphaToType, data.fontAlphaToBot, current.bottom)};
        }
        else
        {
            from = {ColourOf(data.fontColorFromType, data.fontColorFromTop, current.top),
                    ColourOf(data.fontColorFromType, data.fontColorFromBot, current.bottom)};
            to = {ColourOf(data.fontColorToType, data.fontColorToTop, current.top),
                  ColourOf(data.fontColorToType, data.fontColorToBot, current.bottom)};
        }
        if (isReversed)
        {
            std::swap(from, to);
        }
        animations.push_back(std::make_unique<exFontColorAnimation>(spriteFonts[index], from.top,
                                                                    from.bottom, to.top, to.bottom,
                                                                    animationTime, data.ease));
    }
}
