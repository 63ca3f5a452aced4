/*
 * Turns the frame's list of fingers into touches held in a fixed set of places, and ties each to
 * the collider it began on. OnFrame sorts the fingers by phase; a new one takes a free place after
 * a hit test, and later phases find it again by its finger number. Init must run first, since it
 * makes the places and sets the hit test. The client list is kept for others to read and plays no
 * part in the ray search.
 */
#include "sdk/ui/touch/BaseDragObserver.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "sdk/ui/touch/BaseObserverCollider.h"

#include <algorithm>

using engine::Ref;
using engine::Vector3;

void BaseDragObserver::Describe(engine::TypeBuilder<BaseDragObserver>& type)
{
    type.Field("LayerMask", &BaseDragObserver::LayerMask)
        .Field("Cam", &BaseDragObserver::Cam)
        .Field("enableMultitouch", &BaseDragObserver::enableMultitouch)
        .Field("RayDepth", &BaseDragObserver::RayDepth);
}

void BaseDragObserver::Init()
{
    engine::Input::SetMultiTouch(enableMultitouch);
    for (int index = 0; index < MaxTouchCount; ++index)
    {
        // The finders return `touchId` and callers use it as an index, so each entry's number must
        // equal its place. A second Init would append entries with repeated numbers.
        Touches.emplace_back(*this, index);
        MultiTouches.emplace_back(*this, index);
    }
    // A delegate of someone else's must be set after this, or it is replaced.
    HitTestDelegate = this;
}

void BaseDragObserver::AddClient(BaseObserverCollider& collider)
{
    // A collider added twice is kept once.
    if (std::find(observerClients.begin(), observerClients.end(), &collider) ==
        observerClients.end())
    {
        observerClients.emplace_back(&collider);
    }
}

void BaseDragObserver::RemoveClient(BaseObserverCollider& collider)
{
    std::erase(observerClients, Ref<BaseObserverCollider>(&collider));
}

Ref<BaseObserverCollider> BaseDragObserver::DefaultHitTest(const Vector3& position)
{
    const engine::QueryFilter filter{.length = RayDepth, .layers = LayerMask};
    std::vector<engine::RayHit> hits =
        engine::Physics::RayCastAll(Cam->ScreenRay({position.x, position.y}), filter);
    // Orders by world z, not by distance along the ray: of hits at z = 5 and z = 2, the second is
    // tried first. This is front to back for a camera that looks towards +z.
    std::sort(hits.begin(), hits.end(),
              [](const engine::RayHit& left, const engine::RayHit& right) {
                  return left.point.z < right.point.z;
              });
    for (const engine::RayHit& hit : hits)
    {
        const Ref<BaseObserverCollider> touchable = TouchableOn(*hit.collider);
        // Hits with nothing touchable, or with something inactive, are passed over, so a plain
        // collider in front does not block what lies behind.
        if (touchable != nullptr && touchable->HitTest())
        {
            // Written on success alone, so it belongs to the collider returned and says nothing
            // after a miss.
            lastHit = hit;
            return touchable;
        }
    }
    return nullptr;
}

// Looks through running touches from `start`, which may be from 0 up to the number of places. At
// the upper end the range is empty and the result is -1.
template <class Test>
int BaseDragObserver::FindTouch(Test test, int start) const
{
    const auto found =
        std::find_if(Touches.begin() + start, Touches.end(),
                     [&](const ObserverTouch& touch) { return touch.running && test(touch); });
    return found != Touches.end() ? found->touchId : -1;
}

int BaseDragObserver::GetNextTouch(int startTouch) const
{
    // The search starts one past the given place. With touches running in 0 and 3, starting from
    // -1 gives 0, then 3, then -1.
    return FindTouch([](const ObserverTouch&) { return true; }, startTouch + 1);
}

int BaseDragObserver::GetNextNonMultiTouch(int startTouch) const
{
    return FindTouch([](const ObserverTouch& touch) { return !touch.multiTouch; }, startTouch + 1);
}

int BaseDragObserver::FindAvailableTouch() const
{
    // FindTouch cannot serve here, because it skips the places that are not running.
    const auto free = std::find_if(Touches.begin(), Touches.end(),
                                   [](const ObserverTouch& touch) { return !touch.running; });
    return free != Touches.end() ? free->touchId : -1;
}

int BaseDragObserver::FindObserverTouch(int fingerId) const
{
    return FindTouch([=](const ObserverTouch& touch) { return touch.fingerId == fingerId; });
}

int BaseDragObserver::FindObserverTouch(Ref<BaseObserverCollider> source) const
{
    return FindTouch([&](const ObserverTouch& touch) {
        // Without the null test, a null source would match touches that hold no collider.
        return source != nullptr && touch.touchCollider == source;
    });
}

int BaseDragObserver::FindObserverMultiTouch(int fingerId) const
{
    return FindTouch(
        [=](const ObserverTouch& touch) { return touch.multiTouch && touch.fingerId == fingerId; });
}

ObserverMultiTouch* BaseDragObserver::CreateMultiTouch(std::span<const int> touchesIdxs)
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

void BaseDragObserver::DebugLog() const
{
    const auto touches = std::count_if(Touches.begin(), Touches.end(),
                                       [](const ObserverTouch& touch) { return touch.running; });
    const auto groups =
        std::count_if(MultiTouches.begin(), MultiTouches.end(),
                      [](const ObserverMultiTouch& group) { return group.Running; });
    engine::LogInfo("Touches: " + std::to_string(touches) +
                    "; MultiTouches: " + std::to_string(groups));
}

void BaseDragObserver::OnFrame()
{
    const std::span<const engine::Touch> touches = engine::Input::Touches();
    for (std::size_t index = 0; index < touches.size(); ++index)
    {
        const engine::Touch& touch = touches[index];
        // This is the place in this frame's list; the finger number is what links a touch to its
        // earlier phases.
        const auto systemTouchId = static_cast<int>(index);
        switch (touch.phase)
        {
        case engine::TouchPhase::Began:
            BeginTouch(touch, systemTouchId);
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

ObserverTouch* BaseDragObserver::TouchOf(const engine::Touch& touch)
{
    const int index = FindObserverTouch(touch.finger);
    return index >= 0 ? &Touches[static_cast<std::size_t>(index)] : nullptr;
}

void BaseDragObserver::BeginTouch(const engine::Touch& touch, int systemTouchId)
{
    const int free = FindAvailableTouch();
    // A finger turned away here gets no place, so its later moves and its end find nothing and are
    // ignored.
    if (IgnoresNewTouches() || free < 0)
    {
        return;
    }
    const Vector3 position{touch.position.x, touch.position.y, 0.0f};
    Ref<BaseObserverCollider> touched = HitTestDelegate->HitTest(position);
    // A refused collider does not stop the touch: it begins with none and still takes a place.
    // This happens to a second finger on a thing that is already held and does not take several.
    if (touched != nullptr &&
        (!MayBeTouchedNow(*touched) || (FindObserverTouch(touched) >= 0 && !touched->isMultitouch)))
    {
        touched = nullptr;
    }
    Touches[static_cast<std::size_t>(free)].BeginTouch(touch.finger, systemTouchId, position,
                                                       touched, lastHit);
}

void BaseDragObserver::MoveTouch(const engine::Touch& touch, int systemTouchId)
{
    ObserverTouch* const moved = TouchOf(touch);
    if (moved == nullptr)
    {
        return;
    }
    const Vector3 position{touch.position.x, touch.position.y, 0.0f};
    const Ref<BaseObserverCollider> touched = moved->touchCollider;
    // The order of the tests spares a ray search on every move for touches without a collider or
    // whose collider allows leaving. Another touchable thing coming in front also counts as
    // leaving.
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

void BaseDragObserver::EndTouch(const engine::Touch& touch, int systemTouchId)
{
    if (ObserverTouch* const ended = TouchOf(touch))
    {
        ended->EndTouch(systemTouchId, {touch.position.x, touch.position.y, 0.0f});
    }
}
