#pragma once

#include "game/level/LevelElement.h"

#include <vector>

/// Lets the water of the place rise, or fall, until the time is up. Boats rise with it, and flat
/// land goes under.
class Tide final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Tide>&) {}

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    struct Water
    {
        engine::Ref<engine::Transform> part;
        float height; ///< before the tide, m
    };

    void MoveTo(float height);

    float rise = 1.0f; ///< m
    std::vector<Water> waters;
};
