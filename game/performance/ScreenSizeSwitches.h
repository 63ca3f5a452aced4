#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

// What differs on small screens. Each decides once.

/// Only on large screens, or only on small ones.
class EnableObjectForDevice final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<EnableObjectForDevice>& type);

    void OnFirstFrame() override;

    bool enabledInHD = false;
};

/// Stands elsewhere on small screens.
class MoveObjectOnDevice final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MoveObjectOnDevice>& type);

    void OnCreate() override;

    engine::Vector3 positionChangeVector; ///< in the world
};

/// Is larger on small screens.
class ScaleObjectToDevice final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ScaleObjectToDevice>& type);

    void OnCreate() override;

    float newScale = 1.6f;
};

/// Spares a camera and the device: 30 frames a second, and a shorter view where slow devices are
/// to be tried out.
class CameraQualitySettings final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CameraQualitySettings>& type);

    void OnCreate() override;

    bool IsDevideSlow() const { return checkForTestSlowDevice; }

    bool checkForTestSlowDevice = false;
};
