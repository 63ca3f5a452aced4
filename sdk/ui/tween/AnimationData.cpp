#include "sdk/ui/tween/AnimationData.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<AnimationData::AnimationType>& type)
{
    type.Value("Move", AnimationData::AnimationType::Move)
        .Value("Scale", AnimationData::AnimationType::Scale)
        .Value("Rotate", AnimationData::AnimationType::Rotate)
        .Value("exSpriteColor", AnimationData::AnimationType::exSpriteColor)
        .Value("exSpriteAlpha", AnimationData::AnimationType::exSpriteAlpha)
        .Value("exSpriteFontColor", AnimationData::AnimationType::exSpriteFontColor)
        .Value("exSpriteFontAlpha", AnimationData::AnimationType::exSpriteFontAlpha);
}

void Describe(engine::TypeBuilder<AnimationData::PositionType>& type)
{
    type.Value("LocalPosition", AnimationData::PositionType::LocalPosition)
        .Value("CurrentPosition", AnimationData::PositionType::CurrentPosition)
        .Value("ScreenEdgeInside", AnimationData::PositionType::ScreenEdgeInside)
        .Value("ScreenEdgeOutside", AnimationData::PositionType::ScreenEdgeOutside)
        .Value("RelativeVector", AnimationData::PositionType::RelativeVector);
}

void Describe(engine::TypeBuilder<AnimationData::ScaleType>& type)
{
    type.Value("LocalScale", AnimationData::ScaleType::LocalScale)
        .Value("CurrentScale", AnimationData::ScaleType::CurrentScale)
        .Value("RelativeScale", AnimationData::ScaleType::RelativeScale);
}

void Describe(engine::TypeBuilder<AnimationData::RotationType>& type)
{
    type.Value("LocalRotation", AnimationData::RotationType::LocalRotation)
        .Value("CurrentRotation", AnimationData::RotationType::CurrentRotation);
}

void Describe(engine::TypeBuilder<AnimationData::ColorType>& type)
{
    type.Value("Color", AnimationData::ColorType::Color)
        .Value("CurrentColor", AnimationData::ColorType::CurrentColor);
}

void Describe(engine::TypeBuilder<AnimationData::AlphaType>& type)
{
    type.Value("Alpha", AnimationData::AlphaType::Alpha)
        .Value("CurrentAlpha", AnimationData::AlphaType::CurrentAlpha);
}

void AnimationData::Describe(engine::TypeBuilder<AnimationData>& type)
{
    type.Field("animationType", &AnimationData::animationType)
        .Field("ease", &AnimationData::ease)
        .Field("isUsed", &AnimationData::isUsed)
        .Field("positionFromType", &AnimationData::positionFromType)
        .Field("positionFrom", &AnimationData::positionFrom)
        .Field("positionFromEdge", &AnimationData::positionFromEdge)
        .Field("edgeMarginFrom", &AnimationData::edgeMarginFrom)
        .Field("positionToType", &AnimationData::positionToType)
        .Field("positionTo", &AnimationData::positionTo)
        .Field("positionToEdge", &AnimationData::positionToEdge)
        .Field("edgeMarginTo", &AnimationData::edgeMarginTo)
        .Field("compensateLocalPosition", &AnimationData::compensateLocalPosition)
        .Field("scaleFromType", &AnimationData::scaleFromType)
        .Field("scaleFrom", &AnimationData::scaleFrom)
        .Field("scaleToType", &AnimationData::scaleToType)
        .Field("scaleTo", &AnimationData::scaleTo)
        .Field("rotationFromType", &AnimationData::rotationFromType)
        .Field("rotationFrom", &AnimationData::rotationFrom)
        .Field("rotationToType", &AnimationData::rotationToType)
        .Field("rotationTo", &AnimationData::rotationTo)
        .Field("colorFromType", &AnimationData::colorFromType)
        .Field("colorFrom", &AnimationData::colorFrom)
        .Field("colorToType", &AnimationData::colorToType)
        .Field("colorTo", &AnimationData::colorTo)
        .Field("fontColorFromType", &AnimationData::fontColorFromType)
        .Field("fontColorFromTop", &AnimationData::fontColorFromTop)
        .Field("fontColorFromBot", &AnimationData::fontColorFromBot)
        .Field("fontColorToType", &AnimationData::fontColorToType)
        .Field("fontColorToTop", &AnimationData::fontColorToTop)
        .Field("fontColorToBot", &AnimationData::fontColorToBot)
        .Field("alphaFromType", &AnimationData::alphaFromType)
        .Field("alphaFrom", &AnimationData::alphaFrom)
        .Field("alphaToType", &AnimationData::alphaToType)
        .Field("alphaTo", &AnimationData::alphaTo)
        .Field("fontAlphaFromType", &AnimationData::fontAlphaFromType)
        .Field("fontAlphaFromTop", &AnimationData::fontAlphaFromTop)
        .Field("fontAlphaFromBot", &AnimationData::fontAlphaFromBot)
        .Field("fontAlphaToType", &AnimationData::fontAlphaToType)
        .Field("fontAlphaToTop", &AnimationData::fontAlphaToTop)
        .Field("fontAlphaToBot", &AnimationData::fontAlphaToBot);
}
