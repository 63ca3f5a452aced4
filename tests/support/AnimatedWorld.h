#pragma once

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/files/Json.h"
#include "tests/support/TestWorld.h"

#include <memory>
#include <string>
#include <string_view>

/// A world in which clips, state machines, tweens and particles run.
class AnimatedWorld : public TestWorld
{
public:
    AnimatedWorld() { world.AddSystem(std::make_unique<engine::AnimationSystem>()); }
};

/// Makes a clip or state machine out of the JSON of its file, as a resource of that path.
template <class T>
engine::Ref<T> ProvideJson(const std::string& path, std::string_view json)
{
    std::unique_ptr<T> asset = T::Read(engine::ParseJson(json, path));
    asset->SetName(path.substr(path.find_last_of('/') + 1));
    return engine::Resources::Provide<T>(path, std::move(asset));
}
