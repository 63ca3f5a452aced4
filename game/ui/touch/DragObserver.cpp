#include "game/ui/touch/DragObserver.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "game/ui/touch/ObserverCollider.h"

#include <algorithm>

using engine::Ref;
using engine::Vector3;

void DragObserver::Describe(engine::TypeBuilder<DragObserver>& type)
{
    type.Field("LayerMask", &DragObserver::LayerMask)
        .Field("Cam", &DragObserver::Cam)
        .Field("enableMultitouch", &DragObserver::enableMultitouch)
        .Field("RayDepth", &DragObserver::RayDepth);
}

Ref<DragObserver> DragObserver::Instance()
{
    if (instance == nullptr && engine::World::Exists())
    {
        if (const Ref<DragObserver> found = engine::Find<DragObserver>())
        {
            found->Init();
        }
    }
    return instance;
}

void DragObserver::OnCreate()
{
    if (instance == nullptr)
    {
        Init();
    }
}

void DragObserver::Init()
{
    instance = this;
    engine::Input::SetMultiTouch(enableMultitouch);
    for (int index = 0; index < MaxTouchCount; ++index)
    {
        Touches.emplace_back(*this, index);
        MultiTouches.emplace_back(*this, index);
    }
    HitTestDelegate = this;
    InstanceLoaded();
}

void DragObserver::AddClient(ObserverCollider& collider)
{
    if (std::find(observerClients.begin(), observerClients.end(), &collider) ==
        observerClients.end())
    {
        observerClients.emplace_back(&collider);
    }
}

void DragObserver::RemoveClient(ObserverCollider& collider)
{
    std::erase(observerClients, Ref<ObserverCollider>(&collider));
}

Ref<ObserverCollider> DragObserver::DefaultHitTest(const Vector3& position)
{
    const engine::QueryFilter filter{.length = RayDepth, .layers = LayerMask};
    std::vector<engine::RayHit> hits =
        engine::Physics::RayCastAll(Cam->ScreenRay({position.x, position.y}), filter);
    std::sort(hits.begin(), hits.end(),
              [](const engine::RayHit& left, const engine::RayHit& right) {
                  return left.point.z < right.point.z;
              });
    for (const engine::RayHit& hit : hits)
    {
        const Ref<ObserverCollider> touchable = hit.collider->GetComponent<ObserverCollider>();
        if (touchable != nullptr && touchable->HitTest())
        {
            lastHit = hit;
            return touchable;
        }
    }
    return nullptr;
}

int DragObserver::GetNextTouch(int startTouch) const
{
    for (int index = startTouch + 1; index < MaxTouchCount; ++index)
    {
        if (Touches[static_cast<std::size_t>(index)].running)
        {
            return index;
        }
    }
    return -1;
}

int DragObserver::GetNextNonMultiTouch(int startTouch) const
{
    int index = GetNextTouch(startTouch);
    while (index >= 0 && Touches[static_cast<std::size_t>(index)].multiTouch)
    {
        index = GetNextTouch(index);
    }
    return index;
}

int DragObserver::FindObserverMultiTouch(int fingerId) const
{
    for (const ObserverTouch& touch : Touches)
    {
        if (touch.running && touch.multiTouch && touch.fingerId == fingerId)
        {
            return touch.touchId;
        }
    }
    return -1;
}

ObserverMultiTouch* DragObserver::CreateMultiTouch(std::span<const int> touchesIdxs)
{
    const auto free = std::find_if(MultiTouches.begin(), MultiTouches.end(),
                                   [](const ObserverMultiTouch& group) { return !group.Running; });
    if (free == MultiTouches.end())
    {
        return nullptr;
    }
    free->CreateMultiTouch(touchesIdxs);
    return &*free;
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
        if (touch.running && touch.touchCollider != nullptr &&
            !touch.touchCollider->multiColliderTouch)
        {
            touch.CancelTouch(-1, touch.position);
        }
    }
}

void DragObserver::DebugLog() const
{
    const auto touches = std::count_if(Touches.begin(), Touches.end(),
                                       [](const ObserverTouch& touch) { return touch.running; });
    const auto groups =
        std::count_if(MultiTouches.begin(), MultiTouches.end(),
                      [](const ObserverMultiTouch& group) { return group.Running; });
    engine::LogInfo("Touches: " + std::to_string(touches) +
                    "; MultiTouches: " + std::to_string(groups));
}

void DragObserver::OnFrame()
{
    if (instance != this)
    {
        return; // another one serves this scene
    }
    const std::span<const engine::Touch> touches = engine::Input::Touches();
    const int heldColliders = CountHeldColliders(touches.size());
    for (std::size_t index = 0; index < touches.size(); ++index)
    {
        const engine::Touch& touch = touches[index];
        const auto systemTouchId = static_cast<int>(index);
        switch (touch.phase)
        {
        case engine::TouchPhase::Began:
            BeginTouch(touch, systemTouchId, heldColliders);
            break;
        case engine::TouchPhase::Moved:
            MoveTouch(touch, systemTouchId);
            break;
        case engine::TouchPhase::Ended:
        case engine::TouchPhase::Cancelled:
            EndTouch(touch, systemTouchId);
            break;
        case engine::TouchPhase::Stationary:
            break;
        }
    }
}

int DragObserver::CountHeldColliders(std::size_t deviceTouches)
{
    if (deviceTouches < 2)
    {
        return 0;
    }
    activeColliders.clear();
    for (const ObserverTouch& touch : Touches)
    {
        if (touch.running && touch.touchCollider != nullptr &&
            std::find(activeColliders.begin(), activeColliders.end(), touch.touchCollider) ==
                activeColliders.end())
        {
            activeColliders.push_back(touch.touchCollider);
        }
    }
    return static_cast<int>(activeColliders.size());
}

ObserverTouch* DragObserver::FindTouch(int fingerId)
{
    for (ObserverTouch& touch : Touches)
    {
        if (touch.running && touch.fingerId == fingerId)
        {
            return touch.currentState == FingerState::Canceled ? nullptr : &touch;
        }
    }
    return nullptr;
}

void DragObserver::BeginTouch(const engine::Touch& touch, int systemTouchId, int heldColliders)
{
    const auto free = std::find_if(Touches.begin(), Touches.end(),
                                   [](const ObserverTouch& slot) { return !slot.running; });
    if (BlockTouches() || free == Touches.end())
    {
        return;
    }
    const Vector3 position{touch.position.x, touch.position.y, 0.0f};
    Ref<ObserverCollider> touched = HitTestDelegate->HitTest(position);
    if (touched != nullptr)
    {
        if (touched->multiColliderTouch)
        {
            CancelAllSingleColliderTouches();
        }
        else if (heldColliders >= 1)
        {
            touched = nullptr;
        }
    }
    const bool isHeld =
        std::any_of(Touches.begin(), Touches.end(), [&](const ObserverTouch& other) {
            return other.running && other.touchCollider == touched;
        });
    if (touched != nullptr && isHeld && !touched->isMultitouch)
    {
        touched = nullptr;
    }
    free->BeginTouch(touch.finger, systemTouchId, position, touched, lastHit);
}

void DragObserver::MoveTouch(const engine::Touch& touch, int systemTouchId)
{
    ObserverTouch* moved = FindTouch(touch.finger);
    if (moved == nullptr)
    {
        return;
    }
    const Vector3 position{touch.position.x, touch.position.y, 0.0f};
    const Ref<ObserverCollider> touched = moved->touchCollider;
    if (touched != nullptr && touched->cancelOnExitCollider &&
        HitTestDelegate->HitTest(position) != touched)
    {
        moved->EndTouch(systemTouchId, position, false);
    }
    else
    {
        moved->MoveTouch(systemTouchId, position);
    }
}

void DragObserver::EndTouch(const engine::Touch& touch, int systemTouchId)
{
    if (ObserverTouch* ended = FindTouch(touch.finger))
    {
        ended->EndTouch(systemTouchId, {touch.position.x, touch.position.y, 0.0f});
    }
}
