/*
 * Switches between minimap and full map through one toggle, OpenMap, which the button, the keys,
 * OnFrame and OnDisable share. It flips isMapOpen first and sets the map, key layer, touch block,
 * pause and minimap from it, so that they change together.
 */
#include "game/traffic/guidance/GPSMapUITmp.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/navigation/MenuNavigation.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void GPSMapUITmp::Describe(engine::TypeBuilder<GPSMapUITmp>& type)
{
    type.Base<ButtonCommand>()
        .Field("minimap", &GPSMapUITmp::minimap)
        .Field("map", &GPSMapUITmp::map)
        .Method("OpenMap", &GPSMapUITmp::OpenMap);
}

void GPSMapUITmp::OpenMap()
{
    isMapOpen = !isMapOpen;
    map->SetActive(isMapOpen);
    isMapOpen ? keys.Open() : keys.Close();
    touches.Set(isMapOpen); // it covers the other buttons
    isMapOpen ? pause.StopAndSilence() : pause.Release();
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance != nullptr && guidance->minimapCamera != nullptr)
    {
        // The whole object is switched off, since a GPSCameraPlayer on it would otherwise enable
        // its camera again.
        guidance->minimapCamera->Object().SetActive(!isMapOpen);
    }
    minimap->SetActive(!isMapOpen);
}

void GPSMapUITmp::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Only stops by others count here; the map's own pause would otherwise close it again right
    // after opening.
    const bool isDriving = level != nullptr && !pause.IsStoppedByOthers() &&
                           (level->GameState() == Gameplay::GameState::WaitingForPlayer ||
                            level->GameState() == Gameplay::GameState::Playing);
    if (isMapOpen && !isDriving)
    {
        OpenMap();
    }
    HandleKeys();
}

void GPSMapUITmp::OnDisable()
{
    // OpenMap is a toggle, so without this test a closed map would open here. Closing also
    // releases the pause and the touch block.
    if (isMapOpen)
    {
        OpenMap();
    }
}

void GPSMapUITmp::HandleKeys()
{
    const engine::InputLayer& own = isMapOpen ? keys : engine::InputLayer::Ground();
    const bool isToggled =
        own.WasPressed(engine::KeyOf('m')) || own.WasPressed(engine::PadButton(9));
    const bool isLeft =
        own.WasReleased(engine::Key::Escape) || own.WasReleased(engine::PadButton(1));
    // An open map closes on either kind of key. A closed one opens only on a toggle key, and only
    // while its button could be pressed as well.
    if (isMapOpen ? isToggled || isLeft : isToggled && MenuNavigation::CanBePressed(*button))
    {
        OpenMap();
    }
}

} // namespace VorurazIvoz::Traffic_v2
