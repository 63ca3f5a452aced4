#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class Collider;
}

/// Shows the first child of its object only to who looks through binoculars, or only to who
/// doesn't.
class HideWhenBinocularsActive final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HideWhenBinocularsActive>& type);

    void OnFirstFrame() override;

private:
    void LayAside();
    void HandleLevelLoaded();
    void Switch(bool isLooking);

    bool showWhenBinocularsActive = false;
    bool includeColliders = false; ///< of the object and all below it

    std::vector<engine::Ref<engine::Collider>> colliders;
};
