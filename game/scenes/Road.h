#pragma once

#include "game/scenes/SceneSingleton.h"
#include "game/scenes/StoringTessel.h"

/// Marks how high the ground of a level lies: tools that place things on it look the object up.
class Road final : public StoringTessel
{
public:
    /// Null when the scene has none.
    static engine::Ref<Road> Instance() { return SceneSingleton<Road>::Find(); }
};
