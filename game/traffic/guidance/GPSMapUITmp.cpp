#include "game/traffic/guidance/GPSMapUITmp.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/traffic/guidance/TrafficGPS.h"

namespace VorurazIvoz::Traffic_v2
{

void GPSMapUITmp::Describe(engine::TypeBuilder<GPSMapUITmp>& type)
{
    type.Field("minimap", &GPSMapUITmp::minimap)
        .Field("map", &GPSMapUITmp::map)
        .Method("OpenMap", &GPSMapUITmp::OpenMap);
}

void GPSMapUITmp::OpenMap()
{
    isMapOpen = !isMapOpen;
    map->SetActive(isMapOpen);
    minimap->SetActive(!isMapOpen);
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance != nullptr && guidance->minimapCamera != nullptr)
    {
        guidance->minimapCamera->Object().SetActive(!isMapOpen);
    }
}

} // namespace VorurazIvoz::Traffic_v2
