#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/Layers.h"
#include "game/ui/touch/ObserverMultiTouch.h"
#include "game/ui/touch/ObserverTouch.h"

#include <deque>
#include <functional>
#include <span>
#include <vector>

namespace engine
{
class Camera;
struct Touch;
} // namespace engine

/// Says what is touchable at a place of the screen, in pixels.
class IDragObserverHitTest
{
public:
    virtual ~IDragObserverHitTest() = default;
    virtual engine::Ref<ObserverCollider> HitTest(const engine::Vector3& position) = 0;
};

/// Brings the fingers on the screen to what they touch. There is one in a scene with an interface;
/// its camera is the interface's.
class DragObserver final : public engine::Component, public IDragObserverHitTest
{
public:
    static constexpr int MaxTouchCount = 8;

    static void Describe(engine::TypeBuilder<DragObserver>& type);

    /// Null when no scene has one.
    static engine::Ref<DragObserver> Instance();

    /// While anybody blocks touches, new ones are ignored and others silent. Each block needs its
    /// own release.
    static bool BlockTouches() { return touchBlockCounter != 0; }
    static void SetBlockTouches(bool block) { touchBlockCounter += block ? 1 : -1; }

    void AddClient(ObserverCollider& collider);
    void RemoveClient(ObserverCollider& collider);
    const std::vector<engine::Ref<ObserverCollider>>& ObserverClients() const
    {
        return observerClients;
    }

    engine::Ref<ObserverCollider> DefaultHitTest(const engine::Vector3& position);
    engine::Ref<ObserverCollider> HitTest(const engine::Vector3& position) override
    {
        return DefaultHitTest(position);
    }

    // The touches under way by their places, -1 when there is none (left).
    int GetFirstTouch() const { return GetNextTouch(-1); }
    int GetNextTouch(int startTouch) const;
    int GetFirstNonMultiTouch() const { return GetNextNonMultiTouch(-1); }
    int GetNextNonMultiTouch(int startTouch) const;
    int FindObserverMultiTouch(int fingerId) const;

    /// Makes a group of touches; null when there are too many groups.
    ObserverMultiTouch* CreateMultiTouch(std::span<const int> touchesIdxs);
    void EndMultiTouch(ObserverMultiTouch& group) { group.EndMultiTouch(); }

    void EndAllTouches();

    /// Takes its finger away from all that cannot be held beside other things.
    void CancelAllSingleColliderTouches();
    void DebugLog() const;

    static inline engine::Event<> InstanceLoaded;

    // Touches that no collider hears of.
    engine::Event<ObserverTouch&> NCTouchUp;
    engine::Event<ObserverTouch&> NCTouchDown;
    engine::Event<ObserverTouch&> NCBeginMove;
    engine::Event<ObserverTouch&> NCMoving;
    engine::Event<ObserverTouch&> NCEndMove;

    void OnCreate() override;
    void OnFrame() override;

    engine::LayerMask LayerMask = engine::LayerMask::All(); ///< what can be touched
    engine::Ref<engine::Camera> Cam;
    bool enableMultitouch = true;
    float RayDepth = 300.0f; ///< how far from the camera things can be touched, m

    /// Others may take over the search.
    engine::Ref<IDragObserverHitTest> HitTestDelegate;

    /// Called as each touch begins, so that it can be put into a group.
    std::function<void()> DispatchDelegate;

    std::deque<ObserverTouch> Touches;
    std::deque<ObserverMultiTouch> MultiTouches;

private:
    void Init();
    int CountHeldColliders(std::size_t deviceTouches);
    ObserverTouch* FindTouch(int fingerId);
    void BeginTouch(const engine::Touch& touch, int systemTouchId, int heldColliders);
    void MoveTouch(const engine::Touch& touch, int systemTouchId);
    void EndTouch(const engine::Touch& touch, int systemTouchId);

    static inline engine::Ref<DragObserver> instance;
    static inline int touchBlockCounter = 0;

    std::vector<engine::Ref<ObserverCollider>> observerClients;
    std::vector<engine::Ref<ObserverCollider>> activeColliders; ///< of this frame
    engine::RayHit lastHit;
};
