#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <deque>

namespace engine
{
class MeshFilter;
}

/// The wake behind a boat: strands of foam that widen and fade.
class WaveTrail final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaveTrail>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    struct TrailSection
    {
        engine::Vector3 point;
        engine::Vector3 upDir; ///< across the wake
        double time;           ///< game time at which it was left, s
        float foam;            ///< 0..1, more behind a fast boat
    };

    void FollowBoat(double now);
    void Draw(double now);

    float startWidth = 1.0f;  ///< m
    float endWidth = 2.0f;    ///< m
    float time = 2.0f;        ///< s that a section lasts
    float minDistance = 0.1f; ///< between two sections, m
    engine::Colour startColor{1.0f, 1.0f, 1.0f, 1.0f};
    engine::Colour endColor{0.0f, 0.0f, 0.0f, 0.0f};
    std::deque<TrailSection> sections; ///< the oldest first
    engine::Ref<engine::MeshFilter> meshFilter;
};
