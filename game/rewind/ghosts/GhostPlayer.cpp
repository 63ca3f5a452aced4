/*
 * Replays a recorded run on a body and its wheel models. LoadGhostData keeps the run and shows its
 * first moment, Play sets the state in which OnFrame follows the level's clock, and Show turns a
 * time into a blend of two neighbouring records. A run has to be loaded first, since Show reads it
 * unchecked.
 */
#include "game/rewind/ghosts/GhostPlayer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

namespace PellorGhost
{

void GhostPlayer::Describe(engine::TypeBuilder<GhostPlayer>& type)
{
    type.Field("bodyTrans", &GhostPlayer::bodyTrans)
        .Field("wheelsTrans", &GhostPlayer::wheelsTrans)
        .Method("Play", &GhostPlayer::Play);
}

void GhostPlayer::LoadGhostData(std::shared_ptr<const GhostRecordsTable> run)
{
    loadedGhostData = std::move(run);
    // Rest rotations are taken once; at a later load the models have already been turned by Show.
    if (wheels.empty())
    {
        for (const engine::Ref<engine::Transform>& model : wheelsTrans)
        {
            wheels.push_back({model, model->LocalRotation()});
        }
    }
    Show(0.0f);
}

void GhostPlayer::Play()
{
    if (loadedGhostData != nullptr)
    {
        state = State::play;
        PlaybackStarted();
    }
}

void GhostPlayer::OnFrame()
{
    if (state == State::idle)
    {
        return;
    }
    const float time = GameManager::Instance()->ElapsedTime() * speed;
    Show(time);
    // A finished ghost is still posed every frame, so a rewind moves it back, but its end is not
    // announced again.
    if (state == State::play && time > loadedGhostData->EndTime())
    {
        state = State::finish;
        PlaybackEnded();
    }
}

void GhostPlayer::Show(float time)
{
    const auto& records = loadedGhostData->Data;
    const float place = loadedGhostData->PlaceAt(time);
    const auto index = static_cast<std::size_t>(place);
    const float progress = place - static_cast<float>(index);
    const GhostRecord& record = *records[index];
    // On the last record the next one is that record itself, which keeps the index in range.
    const GhostRecord& next = *records[std::min(index + 1, records.Size() - 1)];

    Body().SetPose(Lerp(record.Position(), next.Position(), progress),
                   Lerp(record.Rotation(), next.Rotation(), progress));
    for (std::size_t wheel = 0; wheel < wheels.size(); ++wheel)
    {
        // One wheel of each axle was recorded; the other one may be its mirror image.
        const std::size_t axle = wheel < 2 ? 0 : 1;
        // The turn away from rest is measured on the axle's first wheel, then applied to each
        // wheel's own rest: wheel 0 gets the recorded rotation itself, wheel 1 the same turn from
        // its own stance.
        const engine::Quaternion turn =
            Lerp(record.WheelRotation(axle), next.WheelRotation(axle), progress) *
            wheels[axle * 2].rest.Inverse();
        wheels[wheel].model->SetLocalRotation(turn * wheels[wheel].rest);
    }
}

} // namespace PellorGhost
