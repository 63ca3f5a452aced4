/*
 * Moves the water in proportion to the time that has passed. The heights noted on the first frame
 * are the base of each move, so moves do not add up, and a height of zero restores the beginning.
 */
#include "game/mission/Tide.h"

#include "engine/core/Maths.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/WaterSurface.h"
#include "game/level/GameManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

void Tide::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("rise", rise);
}

void Tide::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("rise", rise);
}

void Tide::OnFirstFrame()
{
    // What bears the boats, and what is seen beside it.
    const auto add = [this](engine::Ref<engine::Transform> part) {
        // Several surfaces may share a parent and so lead to the same "Water"; it is listed once.
        const bool isKnown = std::any_of(waters.begin(), waters.end(),
                                         [&](const Water& water) { return water.part == part; });
        if (part != nullptr && !isKnown)
        {
            waters.push_back({part, part->LocalPosition().y});
        }
    };
    for (const engine::Ref<WaterSurface>& surface : engine::FindAll<WaterSurface>())
    {
        add(&surface->Transform());
        if (const engine::Ref<engine::Transform> place = surface->Transform().Parent())
        {
            add(place->FindChild("Water"));
        }
    }
}

void Tide::OnFrame()
{
    const GameManager& level = *GameManager::Instance();
    // Without a time limit the water stays still, and the division below is never by zero.
    if (level.TimeLimit() > 0.0f)
    {
        // With a rise of 1 m and a limit of 120 s, the water stands 0.25 m higher after 30 s. Past
        // the limit it stays at the full rise.
        MoveTo(rise * engine::Clamp01(level.ElapsedTime() / level.TimeLimit()));
    }
}

void Tide::OnDestroy()
{
    LevelElement::OnDestroy();
    MoveTo(0.0f);
}

void Tide::MoveTo(float height)
{
    for (const Water& water : waters)
    {
        if (water.part != nullptr)
        {
            engine::Vector3 place = water.part->LocalPosition();
            place.y = water.height + height;
            water.part->SetLocalPosition(place);
        }
    }
}
