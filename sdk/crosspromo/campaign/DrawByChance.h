#pragma once

#include "engine/core/Random.h"
#include "engine/scene/World.h"

#include <vector>

/// One item by its chance, which `whole` stands for all of. Null when the chances leave some room
/// and the draw falls there.
template <class Item>
const Item* DrawOrMiss(const std::vector<Item>& items, float Item::*chance, float whole)
{
    const float drawn = engine::World::Current().Outside().random->Float(0, whole);
    float sum = 0;
    for (const Item& item : items)
    {
        sum += item.*chance;
        if (drawn <= sum)
        {
            return &item;
        }
    }
    return nullptr;
}

/// The same for chances from 0 to 1; the first item takes the room that is left. Null only when
/// there is none.
template <class Item>
const Item* DrawByChance(const std::vector<Item>& items, float Item::*chance)
{
    const Item* drawn = DrawOrMiss(items, chance, 1.0f);
    return drawn != nullptr || items.empty() ? drawn : &items.front();
}
