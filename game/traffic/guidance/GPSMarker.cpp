/*
 * Places a marker on the full map or the minimap, for a followed transform or a fixed position.
 * Setting a target updates the marker at once, and OnFrame repeats that only with constantUpdate.
 * UpdateMarker refreshes targetPosition and picks the kind of map; Place then writes the result to
 * the canvas or the local transform. GPSMarkerPlayer adds a routine that makes the player's
 * vehicle the target when it is loaded.
 */
#include "game/traffic/guidance/GPSMarker.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector2;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void GPSMarker::Describe(engine::TypeBuilder<GPSMarker>& type)
{
    type.Field("applyRotation", &GPSMarker::applyRotation)
        .Field("applyPosition", &GPSMarker::applyPosition)
        .Field("minimapMarker", &GPSMarker::minimapMarker)
        .Field("applyCameraRotation", &GPSMarker::applyCameraRotation)
        .Field("constantUpdate", &GPSMarker::constantUpdate)
        .Field("modifier", &GPSMarker::modifier)
        .Field("startShowFromDistance", &GPSMarker::startShowFromDistance)
        .Field("minimapMaxDistance", &GPSMarker::minimapMaxDistance)
        .Field("followTarget", &GPSMarker::followTarget);
}

void GPSMarker::SetTarget(engine::Ref<engine::Transform> target)
{
    followTarget = target;
    UpdateMarker();
}

void GPSMarker::SetTargetPosition(const Vector3& position)
{
    // A target left in place would overwrite the position in the UpdateMarker call below.
    followTarget = nullptr;
    targetPosition = position;
    UpdateMarker();
}

void GPSMarker::OnFrame()
{
    if (constantUpdate)
    {
        UpdateMarker();
    }
}

void GPSMarker::UpdateMarker()
{
    // Without a target to follow, targetPosition keeps its last value.
    if (followTarget != nullptr)
    {
        targetPosition = followTarget->Position();
        if (applyRotation)
        {
            Vector3 angles = Transform().EulerAngles();
            // The heading's sign is turned for the flat map: 90 degrees become -90 about z.
            angles.z = -followTarget->EulerAngles().y;
            Transform().SetEulerAngles(angles);
        }
    }
    if (!applyPosition)
    {
        return;
    }
    if (!minimapMarker)
    {
        // With a modifier of 0.5, x 100 and z -40 land at (50, -20). It has to equal the map's
        // multipler for the marker to lie where the player clicked.
        Place(Vector2{targetPosition.x, targetPosition.z} * modifier);
        return;
    }
    const engine::Ref<GameManager> level = GameManager::Instance();
    const auto renderer = GetComponent<engine::Renderer>();
    if (level != nullptr && level->Vehicle() != nullptr && renderer != nullptr)
    {
        PlaceOnMinimap(level->Vehicle()->Transform().Position(), *renderer);
    }
    else
    {
        Place({targetPosition.x, targetPosition.z});
    }
}

// Places the marker relative to the player: a direction, turned and mirrored as the minimap needs
// it, times a limited distance. Without guidance or its camera, the marker stays as it was.
void GPSMarker::PlaceOnMinimap(const Vector3& player, engine::Renderer& renderer)
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance == nullptr || guidance->minimapCamera == nullptr)
    {
        return;
    }
    const Vector3 way = targetPosition - player;
    const float distance = way.Length();
    // A startShowFromDistance of 0 means no limit. The distance includes the difference in height.
    const bool isShown = startShowFromDistance == 0.0f || distance <= startShowFromDistance;
    // Set at each update, so a marker that was hidden shows again once the player is near enough.
    renderer.SetEnabled(isShown);
    if (!isShown)
    {
        return;
    }
    Vector3 direction = way.Normalised();
    if (applyCameraRotation)
    {
        const float heading = guidance->minimapCamera->Transform().EulerAngles().y;
        // Undoes the camera's own turn, so the marker fits a minimap that turns with the player.
        direction = engine::Quaternion::Euler({0.0f, -heading, 0.0f}) * direction;
    }
    if (PlayerInput::Instance().ReverseSteering)
    {
        // Comes after the turn, so that it mirrors left and right as seen on the minimap.
        direction.x = -direction.x;
    }
    // Far targets stop at minimapMaxDistance and only show the direction. At distance 200, with a
    // maximum of 150, a size of 100 and a modifier of 50, the scale is 150 * 2 / 100 * 50 = 150.
    const float scale = std::min(distance, minimapMaxDistance) * 2.0f /
                        guidance->minimapCamera->orthographicSize * modifier;
    Place(Vector2{direction.x, direction.z} * scale);
}

void GPSMarker::Place(const Vector2& place)
{
    // A marker on a canvas is moved by its rectangle, any other by its local position, with the
    // level's z as y in both cases.
    if (const auto rectangle = GetComponent<engine::RectTransform>())
    {
        rectangle->position = place;
    }
    else
    {
        Transform().SetLocalPosition({place.x, place.y, 0.0f});
    }
}

void GPSMarkerPlayer::Describe(engine::TypeBuilder<GPSMarkerPlayer>& type)
{
    type.Base<GPSMarker>();
}

void GPSMarkerPlayer::OnCreate()
{
    StartRoutine(FollowLevel());
}

engine::Routine GPSMarkerPlayer::FollowLevel()
{
    // The marker may be created before the level's manager exists, so the handler can only be
    // added once there is one.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager::Instance()->VehicleLoaded.Add(this, &GPSMarkerPlayer::FollowPlayer);
}

void GPSMarkerPlayer::FollowPlayer()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && level->Vehicle() != nullptr)
    {
        SetTarget(&level->Vehicle()->Transform());
    }
}

} // namespace VorurazIvoz::Traffic_v2
