#pragma once

#include "game/level/LevelElement.h"

#include <string>

namespace engine
{
class Animation;
struct Collision;
} // namespace engine

/// Something in the way. What has a paint of its own, such as a car, takes another by its name:
/// "Red" for Materials/PaintRed.
class Obstacle : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Obstacle>& type);

    virtual void ReactToCollision(const engine::Collision& /*collision*/) {}

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    std::string paint; ///< none: as the template has it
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
