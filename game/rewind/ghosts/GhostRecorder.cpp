/*
 * Samples the pose of a vehicle and two of its wheels into a list, stamped with the level's clock.
 * OnLateFrame paces the sampling by game time, AddRecord keeps the list in order of time, and Run
 * packs it into a table for Save and GetGhostSavedData.
 */
#include "game/rewind/ghosts/GhostRecorder.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Wheel.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"

using engine::Quaternion;
using VorurazIvoz::Gameplay::GameManager;

namespace PellorGhost
{

void GhostRecorder::Cancel()
{
    if (state == State::record)
    {
        state = State::idle;
    }
}

std::shared_ptr<GhostRecordsTable> GhostRecorder::Save()
{
    if (state != State::record)
    {
        return nullptr;
    }
    state = State::end_record;
    // A closing record lets the run reach up to the moment of saving, not just to the last regular
    // sample.
    AddRecord();
    return Run(GameManager::Instance()->ElapsedTime());
}

std::shared_ptr<GhostRecordsTable> GhostRecorder::GetGhostSavedData() const
{
    const GameManager& level = *GameManager::Instance();
    return Run(level.ElapsedTime() + level.PenaltyTime());
}

std::shared_ptr<GhostRecordsTable> GhostRecorder::Run(float time) const
{
    auto run = std::make_shared<GhostRecordsTable>();
    // The table shares the record objects with the recorder.
    run->Data = engine::Array(ghostData);
    run->Count = static_cast<int>(ghostData.size());
    run->Time = time;
    return run;
}

void GhostRecorder::OnLateFrame()
{
    if (nextUpdateTime < engine::Time::Now())
    {
        nextUpdateTime = engine::Time::Now() + stepDeltaTime;
        if (state == State::record)
        {
            AddRecord();
        }
    }
}

void GhostRecorder::AddRecord()
{
    // After a rewind the run goes on from an earlier moment.
    const float time = GameManager::Instance()->ElapsedTime();
    // Dropping all that is not earlier keeps the times strictly ascending: with records at 4.8,
    // 4.9 and 5.0, a rewind to 4.85 removes the last two before 4.85 is added. While the clock
    // stands still, the newest record is replaced.
    while (!ghostData.empty() && ghostData.back()->FrameTime >= time)
    {
        ghostData.pop_back();
    }
    // A full list takes no more records, until a rewind has made room.
    if (ghostData.size() < mostRecords)
    {
        constexpr std::size_t front = 0;
        constexpr std::size_t rear = 2;
        ghostData.push_back(
            std::make_shared<GhostRecord>(Transform().Position(), Transform().Rotation(),
                                          WheelRotation(front), WheelRotation(rear), time));
    }
}

Quaternion GhostRecorder::WheelRotation(std::size_t wheel) const
{
    const engine::Ref<carphysics::Axles> axles = GetComponent<carphysics::Axles>();
    // A vehicle without axles, or with too few wheels, is recorded with unturned wheels.
    return axles != nullptr && wheel < axles->allWheels.size()
               ? axles->allWheels[wheel]->model->LocalRotation()
               : Quaternion::Identity();
}

} // namespace PellorGhost
