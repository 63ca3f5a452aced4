#pragma once

#include "engine/core/Colour.h"

#include <initializer_list>
#include <vector>

namespace engine
{

struct GradientKey
{
    float time = 0.0f;
    Colour colour;

    static void Describe(TypeBuilder<GradientKey>& type);
};

/// Colours that flow into each other over 0..1: [[0, "#ffffff"], [1, "#ff000000"]].
class Gradient
{
public:
    Gradient() = default;
    Gradient(std::initializer_list<GradientKey> newKeys) { SetKeys(newKeys); }

    /// The first and last colour go on outside their keys; white without any key.
    Colour Evaluate(float time) const;

    /// In the order of their times.
    const std::vector<GradientKey>& Keys() const { return keys; }
    void SetKeys(std::vector<GradientKey> newKeys);

    static void Describe(TypeBuilder<Gradient>& type);

private:
    std::vector<GradientKey> keys;
};

} // namespace engine
