/*
 * Starts a timer when a wreck goes out of sight, and retires the car if it has stayed unseen for
 * invisibleTime.
 */
#include "game/traffic/lanegraph/TrafficCarBody.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void TrafficCarBody::Describe(engine::TypeBuilder<TrafficCarBody>& type)
{
    type.Field("despawnAfterCrash", &TrafficCarBody::despawnAfterCrash)
        .Field("invisibleTime", &TrafficCarBody::invisibleTime);
}

void TrafficCarBody::OnCreate()
{
    car = GetComponentInParent<TrafficCarBehaviour>();
}

void TrafficCarBody::OnBecameVisible()
{
    visible = true;
    isLeaving = false;
}

void TrafficCarBody::OnBecameInvisible()
{
    visible = false;
    if (car->Crashed && despawnAfterCrash && !isLeaving)
    {
        isLeaving = true;
        invisibleStartTime = GameManager::Instance()->ElapsedTime();
    }
}

void TrafficCarBody::HandleRewind()
{
    // Has to be cleared first: OnBecameInvisible leaves a running timer alone, and the old start
    // time would remain.
    isLeaving = false;
    if (!visible)
    {
        OnBecameInvisible();
    }
}

void TrafficCarBody::OnFrame()
{
    // Crashed is asked again, as a rewind may have undone it since the timer started.
    if (isLeaving && car->Crashed && despawnAfterCrash &&
        GameManager::Instance()->ElapsedTime() >= invisibleStartTime + invisibleTime)
    {
        // Cleared before the call, so that one wait retires the car once.
        isLeaving = false;
        car->RouteWrapper->Retire();
    }
}

} // namespace VorurazIvoz::Traffic_v2
