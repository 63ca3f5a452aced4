/*
 * Fits objects to the device by settings that are read once, in OnFirstFrame or OnCreate, and not
 * looked at again. Moving and scaling ask whether the screen is big, while the on/off switch asks
 * whether it is HD. The camera settings do not look at the screen at all: they follow their own
 * flag.
 */
#include "game/performance/ScreenSizeSwitches.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/QualitySettings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"

using VorurazIvoz::Util;

void EnableObjectForDevice::Describe(engine::TypeBuilder<EnableObjectForDevice>& type)
{
    type.Field("enabledInHD", &EnableObjectForDevice::enabledInHD);
}

void EnableObjectForDevice::OnFirstFrame()
{
    // With enabledInHD false the object is on without HD (false == false) and off with it; true
    // turns both cases round.
    Object().SetActive(Util::IsScreenHD() == enabledInHD);
}

void MoveObjectOnDevice::Describe(engine::TypeBuilder<MoveObjectOnDevice>& type)
{
    type.Field("positionChangeVector", &MoveObjectOnDevice::positionChangeVector);
}

void MoveObjectOnDevice::OnCreate()
{
    if (!Util::IsScreenBig())
    {
        Transform().SetPosition(Transform().Position() + positionChangeVector);
    }
}

void ScaleObjectToDevice::Describe(engine::TypeBuilder<ScaleObjectToDevice>& type)
{
    type.Field("newScale", &ScaleObjectToDevice::newScale);
}

void ScaleObjectToDevice::OnCreate()
{
    const engine::Vector3 originalScale = Transform().LocalScale();
    if (!Util::IsScreenBig() && newScale != 1.0f)
    {
        // Multiplies what the scene gave: 1.6 makes an x of 2 into 3.2. The z scale becomes 1
        // whatever it was.
        Transform().SetLocalScale({newScale * originalScale.x, newScale * originalScale.y, 1.0f});
    }
}

void CameraQualitySettings::Describe(engine::TypeBuilder<CameraQualitySettings>& type)
{
    type.Field("checkForTestSlowDevice", &CameraQualitySettings::checkForTestSlowDevice);
}

void CameraQualitySettings::OnCreate()
{
    constexpr float testDistance = 1200.0f; // m
    const engine::Ref<engine::Camera> camera = GetComponent<engine::Camera>();
    if (checkForTestSlowDevice && camera != nullptr)
    {
        camera->farDistance = testDistance;
    }
    // Holds for the whole engine, even if the object has no camera.
    engine::QualitySettings::frameRateTarget = 30;
}
