/*
 * Renders the guidance camera into a texture, shows that on a picture, and switches camera and
 * content off while there is no path. OnCreate connects everything once and subscribes to
 * onPatchChanged. From then on ShowWithPath, run by that event and by OnEnable, reads the path
 * anew each time.
 */
#include "game/traffic/guidance/GPSMiniMap.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/traffic/guidance/GPSMarker.h"
#include "game/traffic/guidance/TrafficGPS.h"

namespace VorurazIvoz::Traffic_v2
{

void GPSMiniMap::Describe(engine::TypeBuilder<GPSMiniMap>& type)
{
    type.Field("trafficCarIconMoldin", &GPSMiniMap::trafficCarIconMoldin)
        .Field("content", &GPSMiniMap::content)
        .Field("picture", &GPSMiniMap::picture)
        .Field("pictureSize", &GPSMiniMap::pictureSize);
}

// Defined here, where Mesh and RenderTexture are complete types: the header only declares them,
// and unique_ptr can't delete an incomplete type.
GPSMiniMap::GPSMiniMap() = default;
GPSMiniMap::~GPSMiniMap() = default;

void GPSMiniMap::OnCreate()
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance == nullptr)
    {
        return;
    }
    if (guidance->minimapCamera != nullptr && picture != nullptr)
    {
        // With the default pictureSize of 40 this gives 256 / 40 = 6.4 pixels a unit.
        constexpr int size = 256; // pixels
        texture = std::make_unique<engine::RenderTexture>(size, size);
        guidance->minimapCamera->target = texture.get();
        quad = engine::Mesh::Quad(pictureSize, pictureSize);
        picture->GetComponent<engine::MeshFilter>()->SetSharedMesh(quad.get());
        picture->OwnMaterial().SetMainTexture(texture.get());
    }
    guidance->Minimap = this;
    guidance->onPatchChanged.Add(this, &GPSMiniMap::ShowWithPath);
}

// Needs trafficCarIconMoldin to be set and to carry a GPSMarker. The icon comes back inactive;
// showing it is up to the caller.
engine::SceneObject& GPSMiniMap::RegisterTrafficCar(engine::Transform& target)
{
    // Beside the picture, over which it moves.
    engine::SceneObject& icon = engine::Instantiate(
        *trafficCarIconMoldin,
        picture != nullptr ? picture->Transform().Parent().Get() : &Transform());
    icon.SetActive(false);
    icon.GetComponent<GPSMarker>()->SetTarget(&target);
    return icon;
}

void GPSMiniMap::ShowWithPath()
{
    // A change that arrives while this is inactive isn't lost, as OnEnable comes here again.
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance == nullptr || !Object().IsActive())
    {
        return; // the full map is open
    }
    const bool hasPath = !guidance->pathPointsPositions.empty();
    if (content != nullptr)
    {
        content->SetActive(hasPath);
    }
    if (guidance->minimapCamera != nullptr)
    {
        guidance->minimapCamera->Object().SetActive(hasPath);
    }
}

} // namespace VorurazIvoz::Traffic_v2
