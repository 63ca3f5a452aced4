#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <functional>
#include <optional>

/// Somebody who waits near a point of interest or a bus stop, and comes along when that is visited.
/// From a stop they run to the vehicle's doors. After a rewind they wait again.
class Evacuee final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Evacuee>&) {}

    bool HasComeAlong() const { return isFetched && isFetched(); }

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void RunToDoors(float share);

    std::function<bool()> isFetched; ///< whether the nearest place was visited; empty without one
    float boarding = 0.0f;           ///< how long the way to the vehicle takes, s
    std::optional<float> fetchedAt;  ///< on the level's clock, s

    // Where they wait.
    engine::Vector3 place;
    engine::Quaternion rotation;
};
