#pragma once

#include "engine/core/Ref.h"

#include <array>
#include <unordered_map>
#include <vector>

namespace engine
{

class AnimationClip;
class Component;
class SceneObject;

/// Mixes clips by weight and writes the outcome onto an object and its descendants.
class PoseMixer
{
public:
    /// Adds a clip at a time of its own, s.
    void Add(const AnimationClip& clip, SceneObject& object, float time, float weight);

    /// Poses the object and starts anew.
    void Apply();

private:
    /// What is moved, whichever clips move it.
    struct Channel
    {
        Ref<SceneObject> object;
        Ref<Component> component;
        const AnimationClip* clip = nullptr; ///< one that moves it, and the number of its track
        std::size_t track = 0;

        std::array<float, 4> sum = {};
        float weight = 0.0f;
    };

    /// The channel of each track of a clip; -1 for a child that the object lacks.
    using Binding = std::vector<int>;

    const Binding& Bind(const AnimationClip& clip, SceneObject& object);
    int FindChannel(const AnimationClip& clip, std::size_t track, SceneObject& object);

    std::vector<Channel> channels;
    std::unordered_map<const AnimationClip*, Binding> bindings;
};

} // namespace engine
