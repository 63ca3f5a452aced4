#pragma once

#include "game/level/LevelElement.h"

#include <string>

namespace engine
{
class Animation;
struct Collision;
} // namespace engine

/// Something in the way.
class Obstacle : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Obstacle>& type);

    virtual void ReactToCollision(const engine::Collision& /*collision*/) {}
};

/// Falls over to the side that it is pushed to.
class AnimatedObstacle final : public Obstacle
{
public:
    static void Describe(engine::TypeBuilder<AnimatedObstacle>& type);

    void ReactToCollision(const engine::Collision& collision) override;
    void OnCreate() override;

private:
    std::string animationForward = "fallForward";
    std::string animationBackward = "fallBackward";
    engine::Ref<engine::Animation> animation;
};
