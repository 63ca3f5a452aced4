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
    const float time = GameManager::Instance()->ElapsedTime();
    Show(time);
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
    const GhostRecord& next = *records[std::min(index + 1, records.Size() - 1)];

    bodyTrans->SetPose(Lerp(record.Position(), next.Position(), progress),
                       Lerp(record.Rotation(), next.Rotation(), progress));
    for (std::size_t wheel = 0; wheel < wheelsTrans.size(); ++wheel)
    {
        const std::size_t axle = wheel < 2 ? 0 : 1;
        wheelsTrans[wheel]->SetLocalRotation(
            Lerp(record.WheelRotation(axle), next.WheelRotation(axle), progress));
    }
}

} // namespace PellorGhost
