#include "game/level/Obstacle.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collision.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void Obstacle::Describe(engine::TypeBuilder<Obstacle>& type)
{
    type.Base<LevelElement>();
}

void AnimatedObstacle::Describe(engine::TypeBuilder<AnimatedObstacle>& type)
{
    type.Base<Obstacle>()
        .Field("animationForward", &AnimatedObstacle::animationForward)
        .Field("animationBackward", &AnimatedObstacle::animationBackward);
}

void AnimatedObstacle::OnCreate()
{
    Obstacle::OnCreate();
    animation = GetComponent<engine::Animation>();
}

void AnimatedObstacle::ReactToCollision(const engine::Collision& collision)
{
    const bool isForward = engine::Angle(Transform().Right(), collision.relativeVelocity) < 90.0f;
    animation->Play(isForward ? animationForward : animationBackward);
}
