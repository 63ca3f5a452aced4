#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class Rigidbody;
}

/// Wakes the bodies of a vehicle's loads and doors when its level has loaded: asleep, they would
/// hang in the air.
class AdditionalRigidbodyHelper final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AdditionalRigidbodyHelper>& type);

    void OnCreate() override;

private:
    void HandleLevelLoaded();

    std::vector<engine::Ref<engine::Rigidbody>> rigidbodies;
};
