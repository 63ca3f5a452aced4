/*
 * Holds a camera above the vehicle and lets it draw in one frame out of framesToUpdate. A routine
 * waits for the level and hooks up to its vehicle; OnFrame then counts frames, and sets the pose
 * at the end of the frame before the camera draws.
 */
#include "game/traffic/guidance/GPSCameraPlayer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void GPSCameraPlayer::Describe(engine::TypeBuilder<GPSCameraPlayer>& type)
{
    type.Field("mapHeigth", &GPSCameraPlayer::mapHeigth)
        .Field("framesToUpdate", &GPSCameraPlayer::framesToUpdate)
        .Field("followTarget", &GPSCameraPlayer::followTarget);
}

void GPSCameraPlayer::OnCreate()
{
    StartRoutine(FollowLevel());
}

engine::Routine GPSCameraPlayer::FollowLevel()
{
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager::Instance()->VehicleLoaded.Add(this, &GPSCameraPlayer::HandleVehicleLoaded);
    // The vehicle may have been loaded before the handler was added, so it is looked up once
    // directly.
    HandleVehicleLoaded();
}

void GPSCameraPlayer::HandleVehicleLoaded()
{
    if (const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle())
    {
        followTarget = &vehicle->Transform();
    }
}

void GPSCameraPlayer::OnFrame()
{
    // With framesToUpdate at 3 the camera is on at counts 0, 3 and 6, and the pose is set when the
    // count has just become 3 or 6. As a divisor, framesToUpdate must not be 0.
    GetComponent<engine::Camera>()->SetEnabled(count % framesToUpdate == 0);
    ++count;
    if (followTarget == nullptr || count % framesToUpdate != 0)
    {
        return;
    }
    // Ready for the next frame, in which it draws.
    const engine::Vector3 angles = Transform().EulerAngles();
    const engine::Vector3& target = followTarget->Position();
    Transform().SetPose(
        {target.x, mapHeigth, target.z},
        engine::Quaternion::Euler({angles.x, followTarget->EulerAngles().y, angles.z}));
}

} // namespace VorurazIvoz::Traffic_v2
