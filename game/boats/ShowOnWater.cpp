/*
 * Compares its own height with the water's in each frame and switches a list of objects on or off
 * together. The water is looked up once, on the first frame, and its level is asked for anew each
 * time.
 */
#include "game/boats/ShowOnWater.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/WaterSurface.h"

void ShowOnWater::Describe(engine::TypeBuilder<ShowOnWater>& type)
{
    type.Field("objects", &ShowOnWater::objects).Field("highest", &ShowOnWater::highest);
}

void ShowOnWater::OnFirstFrame()
{
    water = engine::Find<WaterSurface>();
}

void ShowOnWater::OnFrame()
{
    // Without water the objects stay hidden. With the level at 2 and highest at 0.5 they show
    // below 2.5, but not at 2.5 itself.
    const bool isOnWater = water != nullptr && Transform().Position().y < water->Level() + highest;
    for (const engine::Ref<engine::SceneObject>& object : objects)
    {
        object->SetActive(isOnWater);
    }
}
