#include "game/rewind/ObjectStateRecorder.h"

#include "game/rewind/GameStateRecorder.h"

void ObjectStateRecorder::Register()
{
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        recorder->RegisterRecorder(*this);
    }
}

void ObjectStateRecorder::RegisterWhenReady()
{
    StartRoutine(WaitForRecorder());
}

engine::Routine ObjectStateRecorder::WaitForRecorder()
{
    while (GameStateRecorder::Instance() == nullptr)
    {
        co_await engine::EndOfFrame();
    }
    GameStateRecorder::Instance()->RegisterRecorder(*this);
}

void ObjectStateRecorder::Deregister()
{
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->DeregisterRecorder(*this);
    }
}
