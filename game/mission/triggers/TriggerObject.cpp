/*
 * Two triggers that move things as colliders come and go. UniversalTrigger sends its object a
 * message by name for each vehicle collider, without counting them. BridgeTrigger finds its crane
 * once and then decides by the clip that is playing, so the animation itself is the state that
 * entry and exit share.
 */
#include "game/mission/triggers/TriggerObject.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/mission/triggers/VehicleActionTrigger.h"

void UniversalTrigger::Describe(engine::TypeBuilder<UniversalTrigger>& type)
{
    type.Field("AnimObject", &UniversalTrigger::AnimObject);
}

void UniversalTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (VehicleActionTrigger::IsVehicle(other))
    {
        AnimObject->SendMessage("AnimationStart");
    }
}

void UniversalTrigger::OnTriggerExit(engine::Collider& other)
{
    if (VehicleActionTrigger::IsVehicle(other))
    {
        AnimObject->SendMessage("AnimationBack");
    }
}

void BridgeTrigger::OnFirstFrame()
{
    if (const engine::Ref<engine::SceneObject> crane = engine::FindObject("DzwigAnim"))
    {
        craneAnim = crane->GetComponent<engine::Animation>();
    }
}

void BridgeTrigger::OnTriggerEnter(engine::Collider& other)
{
    // Later colliders find "down" playing in place of "idle" and do not start it anew.
    if (!VehicleActionTrigger::IsTrailer(other) && craneAnim->IsPlaying("idle"))
    {
        craneAnim->Stop();
        craneAnim->Play("down");
    }
}

void BridgeTrigger::OnTriggerExit(engine::Collider& other)
{
    const bool isUp = craneAnim->IsPlaying("idle") || craneAnim->IsPlaying("up");
    if (!VehicleActionTrigger::IsTrailer(other) && !isUp)
    {
        if (craneAnim->IsPlaying("down"))
        {
            craneAnim->Play("down"); // to its end, and what was to follow it no more
        }
        // The crane must end in "idle", since an entry lowers it from there only.
        craneAnim->PlayQueued("up");
        craneAnim->PlayQueued("idle");
    }
}
