/*
 * Keeps the outside camera from ending up behind walls, and makes the vehicle see-through when the
 * camera has to come too close. Each frame, rays go from the camera's target towards points around
 * the camera. A hit nearer than the wanted distance starts a takeover, which writes its own
 * distance, limits and damping into CarCameras; a clear view or the cabin ends it and puts the
 * saved values back. The see-through part is a second component, added only on faster devices,
 * which must restore each material's shader and colour before it forgets them.
 */
#include "game/cameras/ObstaclesCheck.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

using Performance::DevicePerformance;
using Performance::DevicePerformanceClass;

namespace VorurazIvoz::Cameras
{

using engine::Vector3;
using Gameplay::GameManager;

// --- Looking through the vehicle

namespace
{

// Init gives a material of its own only to these two kinds; any other renderer without materials
// is left as it is.
bool IsSolid(const engine::Renderer& renderer)
{
    return dynamic_cast<const engine::MeshRenderer*>(&renderer) != nullptr ||
           dynamic_cast<const engine::SkinnedRenderer*>(&renderer) != nullptr;
}

} // namespace

void ObjectTransparencyController::Describe(engine::TypeBuilder<ObjectTransparencyController>&) {}

void ObjectTransparencyController::OnCreate()
{
    // After any of these events the list is empty, and SetTransparency does nothing until Init
    // fills it again.
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &ObjectTransparencyController::HandleGameRestart);
        level->GameRestart.Add(this, &ObjectTransparencyController::HandleGameRestart);
        level->GameFinished.Add(this, &ObjectTransparencyController::HandleGameRestart);
    }
}

void ObjectTransparencyController::Init(const std::vector<engine::SceneObject*>& objects)
{
    // Has to come before the list is filled anew: a material that is still see-through would be
    // recorded that way, and its true look would be lost.
    SetTransparency(false);
    looks.clear();
    for (const engine::SceneObject* object : objects)
    {
        for (const engine::Ref<engine::Renderer>& renderer :
             object->GetComponentsInChildren<engine::Renderer>(true))
        {
            if (renderer->SharedMaterials().empty() && IsSolid(*renderer))
            {
                renderer->OwnMaterial(); // a body that brings only its colours
            }
            for (const engine::Ref<engine::Material>& material : renderer->SharedMaterials())
            {
                // A material that several renderers share gets one entry, so it is switched once
                // per change.
                const bool isKnown = std::any_of(looks.begin(), looks.end(), [&](const Look& look) {
                    return look.material == material;
                });
                if (material != nullptr && !isKnown)
                {
                    looks.push_back({material, material->Shader(), material->Colour()});
                }
            }
        }
    }
}

void ObjectTransparencyController::SetTransparency(bool state)
{
    // A vehicle has a dozen surfaces behind each other: each may hide but little.
    constexpr engine::Colour seeThrough{0.0f, 0.0f, 0.0f, 0.03f};
    // With an empty list the state is not changed either, so a request made before Init is not
    // taken as done and works when ForceDistance repeats it.
    if (state == currentTransparencyState || looks.empty())
    {
        return;
    }
    currentTransparencyState = state;
    for (const Look& look : looks)
    {
        if (look.material == nullptr)
        {
            continue;
        }
        look.material->SetShader(state ? engine::Shader::Find("Transparent/Diffuse") : look.shader);
        look.material->SetColour(state ? seeThrough : look.colour);
        if (!state)
        {
            Util::setBackStandardShaderRenderQueue(*look.material);
        }
    }
}

void ObjectTransparencyController::HandleGameRestart()
{
    // Clearing first would make this call return at the empty list, with the materials still
    // see-through and the state still true.
    SetTransparency(false);
    looks.clear();
}

// --- Keeping in front of walls

void ObstaclesCheck::Describe(engine::TypeBuilder<ObstaclesCheck>& type)
{
    type.Field("collisionLayerMask", &ObstaclesCheck::collisionLayerMask)
        .Field("cameraColliders", &ObstaclesCheck::cameraColliders)
        .Field("carCamera", &ObstaclesCheck::carCamera)
        .Field("disableRenderers", &ObstaclesCheck::disableRenderers)
        .Field("bufferExtraOffset", &ObstaclesCheck::bufferExtraOffset)
        .Field("maxLerpDistance", &ObstaclesCheck::maxLerpDistance)
        .Field("maxLerpDistanceRatio", &ObstaclesCheck::maxLerpDistanceRatio)
        .Field("distanceDampeningSpeed", &ObstaclesCheck::distanceDampeningSpeed);
}

void ObstaclesCheck::OnCreate()
{
    DevicePerformance& performance = DevicePerformance::Instance();
    if (performance.IsInitialized())
    {
        HandlePerformanceInitialized();
    }
    else
    {
        performance.PerformanceInitialized.Add(this, &ObstaclesCheck::HandlePerformanceInitialized);
    }
    if (carCamera == nullptr)
    {
        carCamera = GetComponent<CarCameras>();
    }
    carCamera->DistanceChanged.Add(this, &ObstaclesCheck::HandleDistanceChanged);
    carCamera->LimitsChanging.Add(this, &ObstaclesCheck::StopForcing);
    // The point farthest along the camera's axis decides, in front or behind; a configured value
    // is the least that counts. Points at z -1.0 and 0.5 with a ratio of 0.3 give 0.3 m.
    for (const engine::Ref<engine::SceneObject>& point : cameraColliders)
    {
        maxLerpDistance = std::max(maxLerpDistance, std::abs(point->Transform().LocalPosition().z));
    }
    maxLerpDistance *= maxLerpDistanceRatio;
}

void ObstaclesCheck::HandlePerformanceInitialized()
{
    // A second call ends here instead of adding another controller.
    if (transparencyController != nullptr ||
        DevicePerformance::Instance().ClassSlowerEqual(DevicePerformanceClass::Medium_Slow))
    {
        return;
    }
    transparencyController = &Object().AddComponent<ObjectTransparencyController>();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &ObstaclesCheck::HandleVehicleLoaded);
        // A vehicle that is already there is taken at once, as its event may have been raised
        // before the handler was added.
        if (level->Vehicle() != nullptr)
        {
            HandleVehicleLoaded();
        }
    }
}

void ObstaclesCheck::HandleVehicleLoaded()
{
    const GameManager& level = *GameManager::Instance();
    std::vector<engine::SceneObject*> objects{&level.Vehicle()->Object()};
    for (const engine::Ref<::Trailer>& trailer : level.Trailers())
    {
        objects.push_back(&trailer->Object());
    }
    transparencyController->Init(objects);
}

void ObstaclesCheck::HandleDistanceChanged(bool allowIncrease)
{
    // During a takeover the camera's distance is mostly the forced one, so not every change is a
    // new wish. With 8 m wanted and a minimum of 4 m, 6 m is accepted, but 9 m only with
    // allowIncrease.
    const float wanted = carCamera->distance;
    if (isForcingDistance &&
        (allowIncrease || (wanted > preferedMinDistance && wanted < preferedDistance)))
    {
        preferedDistance = wanted;
    }
}

float ObstaclesCheck::GetLimitedDistance() const
{
    // Subtracts only where enough is left, so the result does not turn negative: with 0.3 m to
    // come closer, 5 m becomes 4.7 m, while 0.2 m stays.
    return bufferDistance >= maxLerpDistance ? bufferDistance - maxLerpDistance : bufferDistance;
}

void ObstaclesCheck::OnFrame()
{
    if (carCamera->target == nullptr)
    {
        return;
    }
    // The cabin is tested first: no rays are cast there, and a takeover that is still running
    // ends.
    if (CameraSettingsManager::Instance().CurrentCamType() != CameraType::Cabin &&
        MeasureFreeDistance())
    {
        if (!isForcingDistance)
        {
            StartForcing();
        }
        ForceDistance();
    }
    else
    {
        StopForcing();
    }
}

bool ObstaclesCheck::MeasureFreeDistance()
{
    const Vector3& from = carCamera->TargetPosition();
    // Read only outside a takeover; otherwise the forced distance would become the wanted one, and
    // the camera would not go back out.
    if (!isForcingDistance)
    {
        preferedDistance = carCamera->distance;
    }
    bufferDistance = preferedDistance;

    // It looks for the points where they are while nothing is in the way. From nearer a camera
    // would look past what keeps it there, and go to and fro.
    const Vector3 back =
        carCamera->Transform().Forward() * (carCamera->CurrentDistance() - preferedDistance);
    for (const engine::Ref<engine::SceneObject>& point : cameraColliders)
    {
        // A point behind the camera has a negative z, which lengthens its ray: 8 m wanted and z
        // -0.5 give 8.5 m.
        const engine::Transform& place = point->Transform();
        const auto hit =
            engine::Physics::RayCast({from, (place.Position() + back - from).Normalised()},
                                     {.length = preferedDistance - place.LocalPosition().z,
                                      .layers = collisionLayerMask,
                                      .triggers = false});
        // The nearest hit wins. One at 5 m with an extra offset of 0.1 m leaves 4.9 m; one closer
        // than the offset is used unchanged.
        if (hit && hit->distance < bufferDistance)
        {
            bufferDistance = hit->distance >= bufferExtraOffset ? hit->distance - bufferExtraOffset
                                                                : hit->distance;
        }
    }
    return bufferDistance < preferedDistance;
}

void ObstaclesCheck::StartForcing()
{
    // Saved before anything is overwritten. OnFrame calls this only at the start of a takeover, as
    // a later call would save the forced limits as the camera's own.
    preferedMaxDistance = carCamera->distanceMax;
    preferedMinDistance = carCamera->distanceMin;
    preferedDistanceDampeningSpeed = carCamera->distanceDamping;
    isForcingDistance = true;
    carCamera->distanceDamping = distanceDampeningSpeed;
    // At once: the wall is in the way now. A camera that is still nearer may take its time.
    carCamera->SetDistance(std::min(bufferDistance, carCamera->CurrentDistance()));
    carCamera->distance = GetLimitedDistance();
}

void ObstaclesCheck::ForceDistance()
{
    const float limited = GetLimitedDistance();
    // With a minimum of 4 m and 0.3 m to come closer, 6 m free sets distance and maximum to 5.7 m.
    // With 3 m free and disableRenderers set, both limits become 2.7 m and the vehicle turns
    // see-through.
    const bool isTooClose = bufferDistance <= preferedMinDistance;
    carCamera->distanceMax = limited;
    if (!isTooClose)
    {
        carCamera->distance = limited;
    }
    if (disableRenderers)
    {
        SetTransparency(isTooClose);
        carCamera->distanceMin = isTooClose ? limited : preferedMinDistance;
    }
}

void ObstaclesCheck::StopForcing()
{
    // This runs in every frame with a clear view and on LimitsChanging; without the check, old
    // saved values would overwrite the camera's present ones.
    if (!isForcingDistance)
    {
        return;
    }
    carCamera->distanceMax = preferedMaxDistance;
    // ForceDistance changes the minimum only with this setting, so only then is there one to put
    // back.
    if (disableRenderers)
    {
        carCamera->distanceMin = preferedMinDistance;
        SetTransparency(false);
    }
    carCamera->distance = preferedDistance;
    carCamera->distanceDamping = preferedDistanceDampeningSpeed;
    isForcingDistance = false;
}

void ObstaclesCheck::SetTransparency(bool state)
{
    if (transparencyController != nullptr)
    {
        transparencyController->SetTransparency(state);
    }
}

} // namespace VorurazIvoz::Cameras
