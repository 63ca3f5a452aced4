/*
 * Arranges dots in a ring around the player for registered objects that are far away. Registration
 * makes a dot under dotsParent; each physics step turns the whole radar by the vehicle's heading
 * and gives the dots their directions. Steps do nothing until both a level and a vehicle have
 * loaded, and after a restart both are needed again.
 */
#include "game/hud/radar/MRRadar.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void MRRadar::Describe(engine::TypeBuilder<MRRadar>& type)
{
    type.Field("mapScale", &MRRadar::mapScale)
        .Field("radarDistance", &MRRadar::radarDistance)
        .Field("enemyRadarObject", &MRRadar::enemyRadarObject)
        .Field("targetRadarObject", &MRRadar::targetRadarObject)
        .Field("dotsParent", &MRRadar::dotsParent);
}

engine::Ref<MRRadar> MRRadar::Instance()
{
    const engine::Ref<MRRadar> instance = SceneSingleton<MRRadar>::Find();
    if (instance == nullptr)
    {
        engine::LogWarning("[MRRadar] : Can't find Radar instance!");
    }
    return instance;
}

void MRRadar::OnCreate()
{
    if (GameManager::Instance() != nullptr)
    {
        Initialize();
    }
    else
    {
        // The manager may come later than the radar; Initialize then runs from this event.
        GameManager::InstanceInit.Add(this, &MRRadar::Initialize);
    }
}

void MRRadar::Initialize()
{
    GameManager::InstanceInit.Remove(this, &MRRadar::Initialize);
    GameManager& level = *GameManager::Instance();
    level.LevelLoaded.Add(this, &MRRadar::HandleLevelLoaded);
    level.VehicleLoaded.Add(this, &MRRadar::HandleVehicleLoaded);
    level.GameRestart.Add(this, &MRRadar::HandleGameRestart);
}

void MRRadar::HandleLevelLoaded()
{
    // As a child of the radar it carries the dots along when OnPhysicsStep turns the radar.
    dotsParent->SetParent(&Transform());
    dotsParent->SetLocalPosition({});
    levelInitialized = true;
}

void MRRadar::HandleVehicleLoaded()
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    player = vehicle != nullptr ? &vehicle->Transform() : nullptr;
}

void MRRadar::HandleGameRestart()
{
    player = nullptr;
    levelInitialized = false;
}

void MRRadar::OnPhysicsStep()
{
    if (!levelInitialized || player == nullptr)
    {
        return;
    }
    // Place works with world z pointing up, and this turn brings what lies ahead to the top: at
    // heading 90 an object along x, placed at the right, ends up there.
    Transform().SetEulerAngles({0.0f, 0.0f, player->EulerAngles().y});
    for (const engine::Ref<MRRadarPointer>& dot : dots.pointers)
    {
        Place(*dot);
    }
}

void MRRadar::Place(MRRadarPointer& dot) const
{
    const engine::Vector3 way = dot.ObjectPointed()->Transform().Position() - player->Position();
    const engine::Vector2 onGround{way.x, way.z};
    // Height and distance drop out, leaving the direction. A way of (30, 5, 40) gives (0.6, 0.8),
    // and mapScale 2 puts the dot at (1.2, 1.6).
    const engine::Vector2 place = onGround.Normalised() * mapScale;
    dot.Transform().SetLocalPosition({place.x, place.y, -1.0f});
    // That same object is 50 m away on the ground, so its dot shows with a radarDistance of 40 and
    // hides with 60.
    dot.Show(onGround.Length() > radarDistance);
}

void MRRadar::RegisterObject(MRObjectDetectedOnRadar& object)
{
    engine::LogInfo(" >>>>>>>>> RADAR REGISTER: " + object.Name());
    auto& objects = dots.objectsToDetect;
    if (!object.alwaysShowOnRadar ||
        std::find(objects.begin(), objects.end(), &object) != objects.end())
    {
        return;
    }
    // An object of another kind, or one whose original is not set, is remembered too but gets no
    // dot.
    objects.push_back(&object);
    const engine::Ref<MRRadarPointer> original =
        object.objectType == Radar3DObjectType::ENEMY    ? enemyRadarObject
        : object.objectType == Radar3DObjectType::TARGET ? targetRadarObject
                                                         : nullptr;
    if (original == nullptr)
    {
        return;
    }
    const auto dot =
        engine::Instantiate(original->Object(), dotsParent.Get()).GetComponent<MRRadarPointer>();
    dot->Transform().SetLocalPosition({});
    dot->SetObjectPointed(&object);
    dot->AllowUpdatePosition(false);
    dots.pointers.push_back(dot);
}

void MRRadar::UnregisterObject(const MRObjectDetectedOnRadar& object)
{
    if (const engine::Ref<MRRadarPointer> dot = dots.Take(object))
    {
        engine::Destroy(dot->Object());
    }
}
