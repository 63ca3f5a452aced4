#pragma once

#include "engine/core/Component.h"

/// Writes which gear the player's car is in.
class GearLabel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GearLabel>& type);

    void OnFrame() override;

private:
    bool onlyReverse = false; ///< says nothing while the car goes ahead
};
