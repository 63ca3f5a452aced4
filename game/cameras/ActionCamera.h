#pragma once

#include "engine/core/Array.h"
#include "engine/core/Vector.h"
#include "engine/scene/TimeHold.h"
#include "game/level/CrashHandling.h"
#include "game/level/LevelElement.h"

#include <vector>

namespace engine
{
class Camera;
}
class Vehicle;

/// A camera that stands beside the road for some seconds, and looks at the vehicle that drives past
/// in slight slow motion. Sits on that camera's object.
class ActionCameraController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ActionCameraController>& type);

    /// Null in a scene without one.
    static engine::Ref<ActionCameraController> Instance();

    void ActivateActionCam();
    void DisactivateActionCam();

    void OnFirstFrame() override;
    void OnFrame() override;

    float minSpeedForActionCamTrigger = 0.0f; ///< m/s

private:
    void HandleLevelReload();
    void HandleEndAnimation() { DisactivateActionCam(); }
    void HandleStateChanged(RecorderState state);
    void HandleShouldGameEnd(CrashHandling::CrashHandlingResult result);

    engine::Ref<engine::Camera> cam;
    engine::Ref<::Vehicle> car;
    engine::TimeHold slowMotion{"action camera"};
    double activationTime = 0.0;    ///< game time, s
    float maxActiveDuration = 5.0f; ///< game time, s
};

/// Where the vehicle drives into view of the action camera, or out of it; the object's name tells
/// which. The level says where the camera may stand.
class ActionCameraTriggerController final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<ActionCameraTriggerController>& type);

    /// As levels keep the camera's places: three numbers each.
    using Places = engine::Array<engine::Array<float>>;

    void OnFirstFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    /// The places are objects below this one, so that an author can move them.
    void GetPositionsFromChildren();
    void ReplaceChildrenWithSavedCamPositions();

    std::vector<engine::Vector3> camPositions;
    bool triggered = false; ///< the vehicle is inside
};
