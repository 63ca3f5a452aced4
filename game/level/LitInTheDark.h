#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Shows lights only while it is dark, such as the beam of a lighthouse.
class LitInTheDark final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LitInTheDark>& type);

    void OnFrame() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> lights;
};
