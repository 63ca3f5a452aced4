/*
 * Lets a dolphin swim to and fro between its starting place and a target, circle for a while at
 * each end, and cheer while a vehicle is near. OnFrame chooses between Move and Rest by the wait
 * flag, which SetWaiting changes together with the timer and the animator. The trigger calls
 * switch the cheering, and MakeSounds spaces out its sounds. Splash is apart from this and draws
 * on a small pool of particle systems filled in OnFirstFrame.
 */
#include "game/mission/DolphinBehaviour.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "game/mission/ObjectSoundManager.h"

#include <algorithm>

using engine::Vector3;

namespace
{

constexpr float turnSpeed = 45.0f; // degrees per second

float RandomSeconds(float from, float to)
{
    return engine::World::Current().Outside().random->Float(from, to);
}

bool IsVehicle(const engine::Collider& collider)
{
    return collider.Object().Layer() == engine::Layers::Number("Vehicle");
}

} // namespace

void Describe(engine::TypeBuilder<DolphinBehaviour::MovementMode>& type)
{
    using Mode = DolphinBehaviour::MovementMode;
    type.Name("DolphinBehaviour+MovementMode")
        .Value("None", Mode::None)
        .Value("Linear", Mode::Linear)
        .Value("Circle", Mode::Circle)
        .Value("Square", Mode::Square);
}

void DolphinBehaviour::Describe(engine::TypeBuilder<DolphinBehaviour>& type)
{
    type.Field("mode", &DolphinBehaviour::mode)
        .Field("speed", &DolphinBehaviour::speed)
        .Field("waitTime", &DolphinBehaviour::waitTime)
        .Field("targetPosition", &DolphinBehaviour::targetPosition)
        .Field("splashParticle", &DolphinBehaviour::splashParticle)
        .Field("splashOffset", &DolphinBehaviour::splashOffset)
        .Method("Splash", &DolphinBehaviour::Splash);
}

void DolphinBehaviour::OnFirstFrame()
{
    animator = GetComponent<engine::Animator>();
    soundManager = GetComponent<ObjectSoundManager>();
    // Kept as the second end of the route, to which Move returns when reverse is set.
    startPosition = Transform().Position();
    if (splashParticle == nullptr)
    {
        return;
    }
    constexpr int splashes = 3;
    for (int count = 0; count < splashes; ++count)
    {
        // The copies hang on the dolphin's parent, so a splash stays where it was made while the
        // dolphin swims on. Only copies with a particle system enter the pool.
        engine::SceneObject& copy =
            engine::Instantiate(*splashParticle, Transform().Parent().Get());
        if (const auto particles = copy.GetComponent<engine::ParticleSystem>())
        {
            splashPool.push_back(particles);
        }
    }
}

void DolphinBehaviour::SetCheering(bool cheering)
{
    cheer = cheering;
    if (animator != nullptr)
    {
        animator->SetBool("isCheering", cheering);
        animator->SetTrigger("changeState");
    }
}

void DolphinBehaviour::SetWaiting(bool waiting)
{
    wait = waiting;
    if (waiting)
    {
        // Holds the moment at which the rest ends, not a remaining time, so Rest only has to
        // compare it with the clock.
        waitTimer = engine::Time::Now() + waitTime;
    }
    if (animator != nullptr)
    {
        animator->SetBool("isWaiting", waiting);
    }
}

void DolphinBehaviour::OnFrame()
{
    if (targetPosition == nullptr || engine::Time::Scale() == 0.0f)
    {
        return;
    }
    if (!wait)
    {
        Move();
    }
    // A second test rather than an else: Move may just have arrived and set the flag, and the rest
    // then begins in the same frame.
    if (wait)
    {
        Rest();
    }
    MakeSounds();
}

void DolphinBehaviour::Move()
{
    if (mode != MovementMode::Linear)
    {
        return;
    }
    constexpr float arrived = 1.0f; // m
    // In local coordinates x tells how far the goal lies to the side. Divided by the distance it
    // runs from -1 to 1, so a goal 30 degrees to the right gives 0.5 and a turn of 22.5 degrees
    // per second.
    const Vector3 goal =
        Transform().ToLocalPoint(reverse ? startPosition : targetPosition->Position());
    const float distance = goal.Length();
    // Guards the division when the dolphin is exactly at its goal.
    if (distance > 0.0f)
    {
        // It turns faster the further the goal lies to its side.
        Swim(goal.x / distance * turnSpeed, speed);
    }
    if (distance < arrived)
    {
        reverse = !reverse;
        SetWaiting(true);
    }
}

void DolphinBehaviour::Rest()
{
    // A constant turn at a third of the speed makes a circle, so the dolphin keeps moving while it
    // waits.
    Swim(-turnSpeed, speed / 3.0f);
    if (waitTimer <= engine::Time::Now())
    {
        SetWaiting(false);
    }
}

void DolphinBehaviour::Swim(float degreesPerSecond, float swimmingSpeed)
{
    const float seconds = engine::Time::Delta();
    Transform().Rotate({0.0f, degreesPerSecond * seconds, 0.0f});
    Transform().Translate({0.0f, 0.0f, swimmingSpeed * seconds});
}

void DolphinBehaviour::MakeSounds()
{
    // A new sound needs both the last one to be over and the timer to have run out. The timer also
    // falls while a sound plays, so the pause of 1 to 7 s is counted from the start of that sound,
    // not from its end.
    if (cheer && soundManager != nullptr && !soundManager->IsAudioPlaying() && soundTimer <= 0.0f)
    {
        soundManager->PlayAndChangeClip();
        soundTimer = RandomSeconds(1.0f, 7.0f);
    }
    else
    {
        soundTimer -= engine::Time::Delta();
    }
}

void DolphinBehaviour::OnTriggerEnter(engine::Collider& other)
{
    // Further colliders of the same vehicle find cheer already set and so don't draw a new delay.
    if (IsVehicle(other) && !cheer)
    {
        SetCheering(true);
        // A random delay of up to 5 s keeps several dolphins from starting in chorus.
        soundTimer = RandomSeconds(0.0f, 5.0f);
    }
}

void DolphinBehaviour::OnTriggerExit(engine::Collider& other)
{
    if (IsVehicle(other) && cheer)
    {
        SetCheering(false);
    }
}

void DolphinBehaviour::Splash()
{
    // Takes the first system that isn't playing. While all of them are busy the splash is left
    // out, so none is cut short.
    const auto free = std::find_if(splashPool.begin(), splashPool.end(),
                                   [](const auto& particles) { return !particles->IsPlaying(); });
    if (free == splashPool.end())
    {
        return;
    }
    (*free)->Transform().SetPosition(Transform().Position() +
                                     Transform().Rotation() * splashOffset);
    (*free)->Play();
    if (const auto sound = (*free)->GetComponentInChildren<ObjectSoundManager>())
    {
        sound->PlayAndChangeClip();
    }
}
