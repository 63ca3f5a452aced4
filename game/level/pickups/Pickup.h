#pragma once

#include "engine/core/Event.h"
#include "game/level/LevelElement.h"

#include <string>

namespace engine
{
class Animation;
}

namespace VorurazIvoz::Pickups
{

/// How a pickup waits, and how it goes when somebody takes it.
class PickupAnimationController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PickupAnimationController>& type);

    /// Takes it away; PickupAnimationFinished follows, at once when there is no such clip.
    void Play();

    /// Shows it waiting again.
    void PlayIdle();

    engine::Event<> PickupAnimationFinished;

    void OnCreate() override;

private:
    engine::Routine FinishAfterClip();

    engine::Ref<engine::Animation> anim; ///< the first one below unless it is set
    std::string idleClipName;
    std::string pickupClipName;
};

/// Something in a level that the player takes by driving through it. It comes back when the player
/// rewinds to before that.
class Pickup : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Pickup>& type);

    bool IsTaken() const { return isTaken; }

    /// For the rewind: takes it anew, or puts it back.
    void SetTaken(bool taken);

    engine::Event<Pickup&> PickedUpEvent;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

    std::string pickupName;

protected:
    virtual void HandlePickedUp();
    virtual void HandlePickupAnimationFinished();

    /// Somebody took it, be it again after a rewind.
    virtual void OnPickedUp() { PickedUpEvent(*this); }

    /// It is about to go back to its place; false when it must not.
    virtual bool OnPutBack() { return true; }

    /// It was gone before the level began.
    void BeginTaken();

private:
    engine::Ref<PickupAnimationController>
        pickupAnimController; ///< the first below unless it is set
    int vehicleLayer = -1;
    bool isTaken = false;
};

} // namespace VorurazIvoz::Pickups
