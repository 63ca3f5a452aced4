#pragma once

#include "engine/core/Component.h"
#include "game/level/RepeatedWarning.h"

/// The sea at the edge of a place. It flows along its own forward axis and carries boats back that
/// would sail on: they lose their way outwards, and their bows come round.
class HomeCurrent final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HomeCurrent>& type);

    void OnPhysicsStep() override { hasPushed = false; }
    void OnTriggerStay(engine::Collider& other) override;

private:
    float reach = 30.0f; ///< how far in front of the edge it begins, m

    bool hasPushed = false; ///< in this step
    RepeatedWarning warning;
};
