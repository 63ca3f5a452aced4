#pragma once

#include "engine/core/Component.h"
#include "game/level/RepeatedWarning.h"

/// The invisible wall round a place. It tells who leans on it to turn back.
class BorderWall final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BorderWall>&) {}

    void OnCollisionStay(const engine::Collision& collision) override;

private:
    RepeatedWarning warning;
};
