/*
 * Keeps a pointer on the map for registered enemies and targets that have an entry to copy, and
 * moves a camera along with the player's vehicle. Objects enter and leave through RegisterObject
 * and UnregisterObject, and the late frame shows the pointers. The camera part waits for the
 * GameManager, takes its target when a vehicle has loaded, and rests from a restart until the next
 * vehicle.
 */
#include "game/hud/radar/MRMap.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void MRMap::MapHelperClass::Describe(engine::TypeBuilder<MapHelperClass>& type)
{
    type.Field("objectType", &MapHelperClass::objectType)
        .Field("pointerMoldin", &MapHelperClass::pointerMoldin);
}

void MRMap::Describe(engine::TypeBuilder<MRMap>& type)
{
    type.Field("mapTransform", &MRMap::mapTransform)
        .Field("pointersMoldins", &MRMap::pointersMoldins);
}

engine::Ref<MRMap> MRMap::Instance()
{
    const engine::Ref<MRMap> instance = SceneSingleton<MRMap>::Find();
    if (instance == nullptr)
    {
        engine::LogWarning("[MRMap] : Can't find Map instance!");
    }
    return instance;
}

void MRMap::RegisterObject(MRObjectDetectedOnRadar& object)
{
    auto& objects = onMap.objectsToDetect;
    // Registering an object twice must not make a second pointer.
    if (std::find(objects.begin(), objects.end(), &object) != objects.end())
    {
        return;
    }
    // Entered before the kind is looked at, so an object without a pointer counts as registered
    // too.
    objects.push_back(&object);
    const auto original = std::find_if(
        pointersMoldins.begin(), pointersMoldins.end(),
        [&](const MapHelperClass& entry) { return entry.objectType == object.objectType; });
    const bool hasPointer = object.objectType == Radar3DObjectType::ENEMY ||
                            object.objectType == Radar3DObjectType::TARGET;
    if (!hasPointer || original == pointersMoldins.end())
    {
        return;
    }
    const auto pointer = engine::Instantiate(original->pointerMoldin->Object(), mapTransform.Get())
                             .GetComponent<MRRadarPointer>();
    const engine::Vector3 place = object.Transform().Position();
    // For a map at height 500, an object at (10, 3, 20) gets its pointer at (10, 501, 20), just
    // above the map.
    pointer->Transform().SetPosition({place.x, mapTransform->Position().y + 1.0f, place.z});
    pointer->SetObjectPointed(&object);
    onMap.pointers.push_back(pointer);
}

void MRMap::UnregisterObject(const MRObjectDetectedOnRadar& object)
{
    if (const engine::Ref<MRRadarPointer> pointer = onMap.Take(object))
    {
        engine::Destroy(pointer->Object());
    }
}

void MRMap::OnLateFrame()
{
    for (const engine::Ref<MRRadarPointer>& pointer : onMap.pointers)
    {
        pointer->Show(true);
    }
}

void MRCameraFollowAfterTarget::Describe(engine::TypeBuilder<MRCameraFollowAfterTarget>&) {}

void MRCameraFollowAfterTarget::OnFirstFrame()
{
    if (GameManager::Instance() != nullptr)
    {
        Initialize();
    }
    else
    {
        GameManager::InstanceInit.Add(this, &MRCameraFollowAfterTarget::Initialize);
    }
}

void MRCameraFollowAfterTarget::Initialize()
{
    // A further call would add the handlers below a second time, so the event is let go first.
    GameManager::InstanceInit.Remove(this, &MRCameraFollowAfterTarget::Initialize);
    GameManager& level = *GameManager::Instance();
    level.VehicleLoaded.Add(this, &MRCameraFollowAfterTarget::HandleVehicleLoaded);
    level.GameRestart.Add(this, &MRCameraFollowAfterTarget::HandleGameRestart);
}

void MRCameraFollowAfterTarget::HandleVehicleLoaded()
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    target = vehicle != nullptr ? &vehicle->Transform() : nullptr;
    // Set even without a vehicle, so OnLateFrame has to test the target as well.
    canFollow = true;
}

void MRCameraFollowAfterTarget::OnLateFrame()
{
    if (canFollow && target != nullptr)
    {
        const engine::Vector3 place = target->Position();
        // The camera keeps its own height, so a vehicle going uphill does not bring it farther
        // from the map.
        Transform().SetPosition({place.x, Transform().Position().y, place.z});
    }
}
