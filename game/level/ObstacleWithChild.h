#pragma once

#include "game/level/LevelElement.h"

#include <vector>

/// An obstacle of several parts, which each level arranges in its own way.
class ObstacleWithChild final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<ObstacleWithChild>& type);

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    std::vector<engine::Ref<engine::Transform>> childTransforms;
};
