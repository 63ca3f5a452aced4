#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

namespace engine
{
class Rigidbody;
class SpriteFont;
class WheelCollider;
} // namespace engine

// Small helps for whoever builds and checks scenes.

/// Knows the box around its object's picture. Others measure by it, and it can be seen.
class DrawBounds final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DrawBounds>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

    engine::Bounds bounds;
    engine::Colour gizmoColorBase{1.0f, 1.0f, 1.0f, 0.5f};
    float boundSizeMultiplier = 1.05f;
    bool drawOnPlay = false;
};

/// Keeps the camera on its object at one width by height.
class CameraAspectRatio final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CameraAspectRatio>& type);

    void OnCreate() override;

    float aspectRatio = 1.0f;
};

/// Has the program aim at 60 frames a second.
class SetFPS final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetFPS>&) {}

    void OnFirstFrame() override;
};

/// Draws what its camera sees once, so that it is loaded, and goes with its object.
class DestroyOnLoad final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyOnLoad>&) {}

    void OnFirstFrame() override;
};

/// Takes its parent's place and turn out of its own.
class ResetTransformAtStart final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ResetTransformAtStart>&) {}

    void OnFirstFrame() override;
};

/// Drives wheels up to a speed, and measures the way to a stop once it is told to brake.
class CarTest final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarTest>& type);

    void OnFrame() override;

    std::vector<engine::Ref<engine::WheelCollider>> wheelColliders; ///< the first two are driven
    engine::Ref<engine::Rigidbody> body;
    float velo = 15.0f;    ///< m/s
    float motor = 400.0f;  ///< Nm
    float brake = 4000.0f; ///< Nm
    bool startbreak = false;

    float Distance() const { return distance; }

private:
    float distance = 0.0f; ///< since it brakes, m
    engine::Vector3 lastPosition;
};

/// Writes how fast the body on its object moves and turns.
class ShowVelocity final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowVelocity>& type);

    void OnFrame() override;

    engine::Ref<engine::SpriteFont> text;
};

/// Writes which lightmap its object has, and the part of it.
class FontLightmapDebug final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FontLightmapDebug>& type);

    void OnFrame() override;

    engine::Ref<engine::SpriteFont> text;
    engine::Ref<engine::SceneObject> fontPivot; ///< turns to the car's camera; may be absent
};

/// Shows the number that a slider stands at.
class SliderText final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SliderText>&) {}

    void OnCreate() override;

private:
    void ShowValue(float value);
};
