#pragma once

#include "engine/core/Component.h"

#include <string>

namespace engine
{
class Camera;
}

// Small parts that turn with another thing, or say what it is.

/// Takes over some of another object's own angles.
class FolowObjectRotation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FolowObjectRotation>& type);

    void OnLateFrame() override;

    engine::Ref<engine::Transform> anchor;
    bool axisX = false;
    bool axisY = false;
    bool axisZ = false;
};

/// Turns its front to the outside camera.
class LookAtCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LookAtCamera>&) {}

    void OnFrame() override;
};

/// Stands as the outside camera does.
class RotateAsCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RotateAsCamera>&) {}

    void OnFrame() override;
};

/// Knows an object by its tag.
class AnchorToOtherObject final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AnchorToOtherObject>& type);

    /// Null while there is none.
    engine::Ref<engine::Transform> AnchorTransform();

    std::string anchorTag;

private:
    engine::Ref<engine::Transform> anchorTransform;
};

/// Makes a camera's picture square.
class SetCameraViewPort final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetCameraViewPort>& type);

    void OnFirstFrame() override;

    engine::Ref<engine::Camera> cam;
};
