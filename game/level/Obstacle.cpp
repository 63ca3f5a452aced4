/*
 * Obstacles that store a paint name with their placement, and a kind that plays a falling
 * animation when hit. The overrides call their base class first, so that its parameters and setup
 * are handled too.
 */
#include "game/level/Obstacle.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/physics/Collision.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void Obstacle::Describe(engine::TypeBuilder<Obstacle>& type)
{
    type.Base<LevelElement>();
}

void Obstacle::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("paint", paint);
}

void Obstacle::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("paint", paint);
    // Without a name the renderer keeps the material that it already has.
    if (!paint.empty())
    {
        GetComponent<engine::Renderer>()->SetSharedMaterial(
            engine::Resources::Load<engine::Material>("Materials/Paint" + paint));
    }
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
    // Compares the direction of the impact with the object's right axis. An angle of 30 degrees
    // plays the forward animation, and 90 or 120 degrees the backward one.
    const bool isForward = engine::Angle(Transform().Right(), collision.relativeVelocity) < 90.0f;
    animation->Play(isForward ? animationForward : animationBackward);
}
