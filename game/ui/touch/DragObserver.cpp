/*
 * Chooses the one DragObserver that serves the interface and limits which things its fingers may
 * hold. The first to be created, or the one found when somebody asks earlier, becomes the shared
 * instance and announces itself. On each frame only that one acts: it drops touches while they are
 * blocked, notes whether something is held, and then runs the base class's frame.
 */
#include "game/ui/touch/DragObserver.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "game/ui/touch/ObserverCollider.h"

#include <algorithm>

using engine::Ref;

namespace
{

/// This dispatcher finds no touchable things but the game's.
bool CanBeHeldBesideOthers(const BaseObserverCollider& touchable)
{
    // TouchableOn hands out only ObserverColliders, which is what makes this cast hold.
    return static_cast<const ObserverCollider&>(touchable).multiColliderTouch;
}

} // namespace

void DragObserver::Describe(engine::TypeBuilder<DragObserver>& type)
{
    type.Base<BaseDragObserver>();
}

Ref<DragObserver> DragObserver::Instance()
{
    if (instance == nullptr && engine::World::Exists())
    {
        if (const Ref<DragObserver> found = engine::Find<DragObserver>())
        {
            found->BecomeInstance();
        }
    }
    return instance;
}

void DragObserver::OnCreate()
{
    if (instance == nullptr)
    {
        BecomeInstance();
    }
}

void DragObserver::BecomeInstance()
{
    // Set before the announcement, because listeners such as ObserverCollider ask Instance() for
    // it.
    instance = this;
    Init();
    InstanceLoaded();
}

bool DragObserver::IgnoresNewTouches() const
{
    return BlockTouches() || !Cam->Enabled(); // nobody presses what is hidden
}

Ref<BaseObserverCollider> DragObserver::TouchableOn(const engine::Collider& collider) const
{
    return collider.GetComponent<ObserverCollider>();
}

void DragObserver::EndAllTouches()
{
    for (ObserverTouch& touch : Touches)
    {
        if (touch.running)
        {
            touch.EndTouch(-1, touch.position);
        }
    }
}

void DragObserver::CancelAllSingleColliderTouches()
{
    for (ObserverTouch& touch : Touches)
    {
        // A running touch that holds nothing is left alone.
        if (touch.running && touch.touchCollider != nullptr &&
            !CanBeHeldBesideOthers(*touch.touchCollider))
        {
            touch.CancelTouch(-1, touch.position);
        }
    }
}

void DragObserver::OnFrame()
{
    if (instance == this) // else another one serves this scene
    {
        if (BlockTouches())
        {
            CancelAllSingleColliderTouches(); // a window that closes goes from below the finger
        }
        const bool isOneOfSeveral = engine::Input::Touches().size() > 1;
        // Noted before the base frame, so what is first touched during it does not yet count; with
        // one finger it stays false.
        isColliderHeld =
            isOneOfSeveral &&
            std::any_of(Touches.begin(), Touches.end(), [](const ObserverTouch& touch) {
                return touch.running && touch.touchCollider != nullptr;
            });
        BaseDragObserver::OnFrame();
    }
}

bool DragObserver::MayBeTouchedNow(BaseObserverCollider& touched)
{
    if (CanBeHeldBesideOthers(touched))
    {
        // Such a thing takes precedence over those that must be held alone, and leaves others of
        // its kind their fingers.
        CancelAllSingleColliderTouches();
        return true;
    }
    return !isColliderHeld;
}
