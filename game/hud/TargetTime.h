#pragma once

#include "engine/core/Component.h"

/// Writes the level's target time on the label beside it.
class TargetTime final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TargetTime>& type);

    void OnCreate() override;

private:
    void HandleLevelLoaded();
};
