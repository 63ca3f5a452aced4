/*
 * Ties marked objects of the level to the dots and pointers that show them. A marked object
 * registers with the radar and the map, where the scene has them, on its first frame, and leaves
 * both when it is destroyed. A pointer takes over its object's follow flag when the object is
 * assigned, and from then on may move along with it late in the frame.
 */
#include "game/hud/radar/MRRadarPointer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Transform.h"
#include "game/hud/radar/MRMap.h"
#include "game/hud/radar/MRRadar.h"

void Describe(engine::TypeBuilder<Radar3DObjectType>& type)
{
    type.Value("NONE", Radar3DObjectType::NONE)
        .Value("PLAYER", Radar3DObjectType::PLAYER)
        .Value("ENEMY", Radar3DObjectType::ENEMY)
        .Value("TARGET", Radar3DObjectType::TARGET);
}

void MRObjectDetectedOnRadar::Describe(engine::TypeBuilder<MRObjectDetectedOnRadar>& type)
{
    type.Field("objectType", &MRObjectDetectedOnRadar::objectType)
        .Field("alwaysShowOnRadar", &MRObjectDetectedOnRadar::alwaysShowOnRadar)
        .Field("updateRadarPosition", &MRObjectDetectedOnRadar::updateRadarPosition);
}

void MRObjectDetectedOnRadar::OnFirstFrame()
{
    if (const engine::Ref<MRRadar> radar = MRRadar::Instance())
    {
        radar->RegisterObject(*this);
    }
    if (const engine::Ref<MRMap> map = MRMap::Instance())
    {
        map->RegisterObject(*this);
    }
}

void MRObjectDetectedOnRadar::OnDestroy()
{
    if (const engine::Ref<MRRadar> radar = MRRadar::Instance())
    {
        radar->UnregisterObject(*this);
    }
    if (const engine::Ref<MRMap> map = MRMap::Instance())
    {
        map->UnregisterObject(*this);
    }
}

void MRRadarPointer::Describe(engine::TypeBuilder<MRRadarPointer>& type)
{
    type.Field("pointerRenderers", &MRRadarPointer::pointerRenderers);
}

void MRRadarPointer::SetObjectPointed(engine::Ref<MRObjectDetectedOnRadar> object)
{
    objectPointed = object;
    if (object != nullptr)
    {
        // Copied once: a later change of the object's flag does not reach the pointer, while
        // AllowUpdatePosition can still override it.
        updatePosition = object->updateRadarPosition;
    }
}

void MRRadarPointer::Show(bool isShown)
{
    // Read at the time of the call, so an object switched off later stays visible until Show runs
    // again.
    const bool isHidden = objectPointed != nullptr && !objectPointed->Enabled();
    for (const engine::Ref<engine::Renderer>& renderer : pointerRenderers)
    {
        renderer->SetEnabled(isShown && !isHidden);
    }
}

void MRRadarPointer::OnLateFrame()
{
    if (updatePosition && objectPointed != nullptr)
    {
        const engine::Vector3 place = objectPointed->Transform().Position();
        // The pointer keeps its own height: for an object at (5, 2, 9), one at height 50 goes to
        // (5, 50, 9).
        Transform().SetPosition({place.x, Transform().Position().y, place.z});
    }
}

engine::Ref<MRRadarPointer> RadarPointers::Take(const MRObjectDetectedOnRadar& object)
{
    // The object is forgotten even when it has no pointer.
    std::erase(objectsToDetect, &object);
    const auto found = std::find_if(pointers.begin(), pointers.end(), [&](const auto& pointer) {
        return pointer->ObjectPointed() == &object;
    });
    if (found == pointers.end())
    {
        return nullptr;
    }
    // Copied before the erase, which makes the iterator invalid.
    const engine::Ref<MRRadarPointer> pointer = *found;
    pointers.erase(found);
    return pointer;
}
