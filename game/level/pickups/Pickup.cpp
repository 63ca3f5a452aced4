/*
 * Takes a pickup from waiting to taken and back. A vehicle's touch goes through HandlePickedUp,
 * which starts the clip and calls OnPickedUp; the object is switched off once the controller
 * reports the end. SetTaken changes the same state without the clip, and BeginTaken sets it
 * without telling anybody.
 */
#include "game/level/pickups/Pickup.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/level/pickups/PickupManager.h"

namespace VorurazIvoz::Pickups
{

void PickupAnimationController::Describe(engine::TypeBuilder<PickupAnimationController>& type)
{
    type.Field("anim", &PickupAnimationController::anim)
        .Field("idleClipName", &PickupAnimationController::idleClipName)
        .Field("pickupClipName", &PickupAnimationController::pickupClipName);
}

void PickupAnimationController::OnCreate()
{
    if (anim == nullptr)
    {
        anim = GetComponentInChildren<engine::Animation>();
    }
    PlayIdle();
}

void PickupAnimationController::PlayIdle()
{
    // Play may have switched this object off, when there was no clip to show.
    Object().SetActive(true);
    if (anim != nullptr)
    {
        anim->Play(idleClipName);
    }
}

void PickupAnimationController::Play()
{
    // Both ways raise PickupAnimationFinished, so a listener need not know whether a clip exists.
    // Without one the event comes before Play returns.
    if (anim != nullptr && anim->Play(pickupClipName))
    {
        StartRoutine(FinishAfterClip());
    }
    else
    {
        Object().SetActive(false);
        PickupAnimationFinished();
    }
}

engine::Routine PickupAnimationController::FinishAfterClip()
{
    while (anim->IsPlaying(pickupClipName))
    {
        co_await engine::NextFrame();
    }
    PickupAnimationFinished();
}

void Pickup::Describe(engine::TypeBuilder<Pickup>& type)
{
    type.Base<LevelElement>()
        .Field("pickupName", &Pickup::pickupName)
        .Field("pickupAnimController", &Pickup::pickupAnimController);
}

void Pickup::OnCreate()
{
    LevelElement::OnCreate();
    // Looked up once here, as OnTriggerEnter compares it at every touch.
    vehicleLayer = engine::Layers::Number("Vehicle");
    if (pickupAnimController == nullptr)
    {
        pickupAnimController = GetComponentInChildren<PickupAnimationController>();
    }
    if (pickupAnimController != nullptr)
    {
        pickupAnimController->PickupAnimationFinished.Add(this,
                                                          &Pickup::HandlePickupAnimationFinished);
    }
}

void Pickup::OnFirstFrame()
{
    if (const engine::Ref<PickupManager> manager = PickupManager::Instance())
    {
        manager->RegisterClient(*this);
    }
}

void Pickup::OnDestroy()
{
    if (const engine::Ref<PickupManager> manager = PickupManager::Instance())
    {
        manager->RemoveClient(*this);
    }
    LevelElement::OnDestroy();
}

void Pickup::OnTriggerEnter(engine::Collider& other)
{
    // A vehicle has several colliders, and takes it once.
    if (!isTaken && other.Object().Layer() == vehicleLayer)
    {
        HandlePickedUp();
    }
}

void Pickup::HandlePickedUp()
{
    // Set before Play, which may call HandlePickupAnimationFinished at once; that does nothing
    // while isTaken is false.
    isTaken = true;
    if (pickupAnimController != nullptr)
    {
        pickupAnimController->Play();
    }
    else
    {
        HandlePickupAnimationFinished();
    }
    // Does not wait for the clip: listeners hear of it while the pickup may still be seen.
    OnPickedUp();
}

void Pickup::HandlePickupAnimationFinished()
{
    if (isTaken) // and not put back meanwhile
    {
        Object().SetActive(false);
    }
}

void Pickup::SetTaken(bool taken)
{
    // Nothing happens when the state is already right. Otherwise OnPutBack is asked only on the
    // way back, while isTaken is still true: SetTaken(false) on a taken pickup stops here if it
    // answers false, and the pickup stays gone.
    if (taken == isTaken || (!taken && !OnPutBack()))
    {
        return;
    }
    isTaken = taken;
    Object().SetActive(!taken);
    if (taken)
    {
        // Taking it anew runs the same hook as a touch, so subclasses report it again.
        OnPickedUp();
    }
    else if (pickupAnimController != nullptr)
    {
        pickupAnimController->PlayIdle();
    }
}

// Skips OnPickedUp, and with it PickedUpEvent, because nobody took it in this run.
void Pickup::BeginTaken()
{
    isTaken = true;
    Object().SetActive(false);
}

} // namespace VorurazIvoz::Pickups
