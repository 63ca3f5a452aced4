#pragma once

#include "engine/core/Component.h"

/// Keeps its object's width while the parent is stretched.
class IgnorParentScale final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<IgnorParentScale>&) {}

    void OnFrame() override;
};
