#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"
#include "sdk/ui/placement/ScreenEdgePosition.h"
#include "sdk/ui/tween/Ease.h"

#include <cstdint>

/// One kind of change of a ScenodeAnimation: where it starts and where it ends.
struct AnimationData
{
    enum class AnimationType : std::int32_t
    {
        Move = 0,
        Scale = 1,
        Rotate = 2,
        exSpriteColor = 3,
        exSpriteAlpha = 4,
        exSpriteFontColor = 5,
        exSpriteFontAlpha = 6
    };

    enum class PositionType : std::int32_t
    {
        LocalPosition = 0,
        CurrentPosition = 1, ///< where it was in the beginning
        ScreenEdgeInside = 2,
        ScreenEdgeOutside = 3,
        RelativeVector = 4 ///< added to the other end of the move
    };

    enum class ScaleType : std::int32_t
    {
        LocalScale = 0,
        CurrentScale = 1,
        RelativeScale = 2 ///< times that of the other end
    };

    enum class RotationType : std::int32_t
    {
        LocalRotation = 0,
        CurrentRotation = 1
    };

    enum class ColorType : std::int32_t
    {
        Color = 0,
        CurrentColor = 1
    };

    enum class AlphaType : std::int32_t
    {
        Alpha = 0,
        CurrentAlpha = 1
    };

    AnimationType animationType = AnimationType::Move; ///< for people; the place in the list counts
    Ease ease = Ease::EaseOutExpo;
    bool isUsed = false;

    PositionType positionFromType = PositionType::LocalPosition;
    engine::Vector3 positionFrom;
    ScreenEdgePosition positionFromEdge = ScreenEdgePosition::TopLeft;
    engine::Vector2 edgeMarginFrom;
    PositionType positionToType = PositionType::LocalPosition;
    engine::Vector3 positionTo;
    ScreenEdgePosition positionToEdge = ScreenEdgePosition::TopLeft;
    engine::Vector2 edgeMarginTo;

    /// Positions are meant on the screen, wherever the parent stands.
    bool compensateLocalPosition = false;

    ScaleType scaleFromType = ScaleType::LocalScale;
    engine::Vector3 scaleFrom = engine::Vector3::One();
    ScaleType scaleToType = ScaleType::LocalScale;
    engine::Vector3 scaleTo = engine::Vector3::One();

    RotationType rotationFromType = RotationType::LocalRotation;
    engine::Vector3 rotationFrom; ///< degrees
    RotationType rotationToType = RotationType::LocalRotation;
    engine::Vector3 rotationTo;

    ColorType colorFromType = ColorType::Color;
    engine::Colour colorFrom;
    ColorType colorToType = ColorType::Color;
    engine::Colour colorTo;

    ColorType fontColorFromType = ColorType::Color;
    engine::Colour fontColorFromTop;
    engine::Colour fontColorFromBot;
    ColorType fontColorToType = ColorType::Color;
    engine::Colour fontColorToTop;
    engine::Colour fontColorToBot;

    AlphaType alphaFromType = AlphaType::Alpha;
    float alphaFrom = 0.0f;
    AlphaType alphaToType = AlphaType::Alpha;
    float alphaTo = 1.0f;

    AlphaType fontAlphaFromType = AlphaType::Alpha;
    float fontAlphaFromTop = 0.0f;
    float fontAlphaFromBot = 0.0f;
    AlphaType fontAlphaToType = AlphaType::Alpha;
    float fontAlphaToTop = 1.0f;
    float fontAlphaToBot = 1.0f;

    static void Describe(engine::TypeBuilder<AnimationData>& type);
};
void Describe(engine::TypeBuilder<AnimationData::AnimationType>& type);
void Describe(engine::TypeBuilder<AnimationData::PositionType>& type);
void Describe(engine::TypeBuilder<AnimationData::ScaleType>& type);
void Describe(engine::TypeBuilder<AnimationData::RotationType>& type);
void Describe(engine::TypeBuilder<AnimationData::ColorType>& type);
void Describe(engine::TypeBuilder<AnimationData::AlphaType>& type);

/// Its name in the SDK, where colours are not animated.
using AnimationDataPMGUI = AnimationData;
