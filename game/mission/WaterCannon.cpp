#include "game/mission/WaterCannon.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/mission/EmergencyCheckpoint.h"

using engine::Quaternion;

void WaterCannon::Describe(engine::TypeBuilder<WaterCannon>& type)
{
    type.Field("particle", &WaterCannon::particle)
        .Field("rotationSpeed", &WaterCannon::rotationSpeed);
}

void WaterCannon::OnFirstFrame()
{
    particle->Stop();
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
    particle->Play();
    target = checkpoint.EmergencyObject();
}

void WaterCannon::StopParticle(EmergencyCheckpoint&)
{
    particle->Stop();
    target = nullptr;
}

void WaterCannon::HandleRecorderState(RecorderState)
{
    // The water in the air belongs to another moment.
    if (particle->IsPlaying())
    {
        particle->Clear();
    }
}

void WaterCannon::OnLateFrame()
{
    const float share = engine::Time::Delta() * rotationSpeed * 0.1f;
    if (target == nullptr)
    {
        Transform().SetLocalRotation(
            Lerp(Transform().LocalRotation(), Quaternion::Identity(), share));
        return;
    }
    engine::Vector3 way = target->Position() - Transform().Position();
    way.y = 0.0f;
    Transform().SetRotation(Lerp(Transform().Rotation(), Quaternion::LookRotation(way), share));
}
