/*
 * Sprays water at the object of an emergency checkpoint while the work there goes on. The
 * checkpoint's events set and clear the target, which doubles as the state: while it is null the
 * cannon eases back to rest. With a target, the late frame aims anew each time: Aim sets the slope
 * and speed of the jet, and the cannon itself turns sideways to face the target.
 */
#include "game/mission/WaterCannon.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/mission/EmergencyCheckpoint.h"

#include <algorithm>
#include <cmath>

using engine::Quaternion;
using engine::Vector3;

void WaterCannon::Describe(engine::TypeBuilder<WaterCannon>& type)
{
    type.Field("particle", &WaterCannon::particle)
        .Field("steam", &WaterCannon::steam)
        .Field("sound", &WaterCannon::sound)
        .Field("rotationSpeed", &WaterCannon::rotationSpeed);
}

void WaterCannon::OnFirstFrame()
{
    // The jet is used without a check and has to be there, unlike steam and sound.
    particle->Stop();
    // These events belong to the class, not to one checkpoint, so the cannon answers to whichever
    // checkpoint raises them.
    EmergencyCheckpoint::ActionStarted.Add(this, &WaterCannon::StartParticle);
    EmergencyCheckpoint::ActionStopped.Add(this, &WaterCannon::StopParticle);
    EmergencyCheckpoint::ActionFinished.Add(this, &WaterCannon::StopParticle);
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &WaterCannon::HandleRecorderState);
    }
}

void WaterCannon::StartParticle(EmergencyCheckpoint& checkpoint)
{
    target = checkpoint.EmergencyObject();
    // Needs the target set just before, and comes ahead of Play so that the first drops already
    // fly with the right speed.
    Aim();
    particle->Play();
    if (steam != nullptr)
    {
        steam->Play();
    }
    if (sound != nullptr)
    {
        sound->Play();
    }
}

void WaterCannon::StopParticle(EmergencyCheckpoint&)
{
    particle->Stop();
    if (steam != nullptr)
    {
        steam->Stop();
    }
    if (sound != nullptr)
    {
        sound->Stop();
    }
    // Tells OnLateFrame to stop aiming and to turn back to rest.
    target = nullptr;
}

void WaterCannon::HandleRecorderState(RecorderState)
{
    // The water in the air belongs to another moment.
    if (particle->IsPlaying())
    {
        particle->Clear();
    }
    if (steam != nullptr)
    {
        steam->Clear();
    }
}

/// Gives the water the speed and slope with which it comes down on the target.
void WaterCannon::Aim()
{
    constexpr float arc = 0.5f; // how much steeper it starts than the straight way there
    // Keeps the divisions below away from zero; a target closer than this is aimed at as if it
    // were 2 away.
    constexpr float nearest = 2.0f;
    engine::Transform& jet = particle->Transform();
    const Vector3 way = target->Position() - jet.Position();
    const float distance = std::max(std::hypot(way.x, way.z), nearest);
    const float slope = way.y / distance + arc;
    // The time in which gravity pulls the water down by arc times distance, just what the steeper
    // start adds, so it arrives at the target's height. With a level target 10 away and a gravity
    // of 10 it takes 1 second, at 10 forwards and 5 upwards, a start speed of about 11.2. Gravity
    // must be above zero.
    const float time = std::sqrt(2.0f * arc * distance / particle->gravity);
    particle->startSpeed = distance / time * std::hypot(1.0f, slope);
    // The drops vanish where they hit.
    particle->lifetime = time;
    // Only the tilt is set here; the direction sideways comes from the cannon's own turn. A
    // negative angle points upwards.
    jet.SetLocalRotation(
        Quaternion::Euler(-std::atan(slope) * engine::radiansToDegrees, 0.0f, 0.0f));
    if (steam != nullptr)
    {
        steam->Transform().SetPosition(target->Position());
    }
}

void WaterCannon::OnLateFrame()
{
    // A share of the angle still left, so the turn slows down towards its end. At a speed of 20
    // and 0.02 seconds a frame it is 0.04.
    const float share = engine::Time::Delta() * rotationSpeed * 0.1f;
    if (target == nullptr)
    {
        Transform().SetLocalRotation(
            Lerp(Transform().LocalRotation(), Quaternion::Identity(), share));
        return;
    }
    Aim();
    Vector3 way = target->Position() - Transform().Position();
    // Without the height the cannon turns about the upright axis alone; Aim takes care of the
    // height.
    way.y = 0.0f;
    Transform().SetRotation(Lerp(Transform().Rotation(), Quaternion::LookRotation(way), share));
}
