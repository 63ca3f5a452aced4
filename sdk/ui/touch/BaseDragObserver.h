#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/Layers.h"
#include "sdk/ui/touch/ObserverMultiTouch.h"
#include "sdk/ui/touch/ObserverTouch.h"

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
    virtual engine::Ref<BaseObserverCollider> HitTest(const engine::Vector3& position) = 0;
};

/// Brings the fingers on the screen to what they touch. Its camera is the interface's. The game and
/// the SDK have one each, with touchable things of their own.
class BaseDragObserver : public engine::Component, public IDragObserverHitTest
{
public:
    static constexpr int MaxTouchCount = 8;

    static void Describe(engine::TypeBuilder<BaseDragObserver>& type);

    void AddClient(BaseObserverCollider& collider);
    void RemoveClient(BaseObserverCollider& collider);
    const std::vector<engine::Ref<BaseObserverCollider>>& ObserverClients() const
    {
        return observerClients;
    }

    engine::Ref<BaseObserverCollider> DefaultHitTest(const engine::Vector3& position);
    engine::Ref<BaseObserverCollider> HitTest(const engine::Vector3& position) override
    {
        return DefaultHitTest(position);
    }

    // The touches under way by their places, -1 when there is none (left).
    int GetFirstTouch() const { return GetNextTouch(-1); }
    int GetNextTouch(int startTouch) const;
    int GetFirstNonMultiTouch() const { return GetNextNonMultiTouch(-1); }
    int GetNextNonMultiTouch(int startTouch) const;
    int FindAvailableTouch() const; ///< a place for one more
    int FindObserverTouch(int fingerId) const;
    int FindObserverTouch(engine::Ref<BaseObserverCollider> source) const;
    int FindObserverMultiTouch(int fingerId) const;

    /// Makes a group of touches; null when there are too many groups.
    ObserverMultiTouch* CreateMultiTouch(std::span<const int> touchesIdxs);
    void EndMultiTouch(ObserverMultiTouch& group) { group.EndMultiTouch(); }

    void DebugLog() const;

    // Touches that no collider hears of.
    engine::Event<ObserverTouch&> NCTouchUp;
    engine::Event<ObserverTouch&> NCTouchDown;
    engine::Event<ObserverTouch&> NCBeginMove;
    engine::Event<ObserverTouch&> NCMoving;
    engine::Event<ObserverTouch&> NCEndMove;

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

protected:
    void Init();

    /// Whether new touches are ignored.
    virtual bool IgnoresNewTouches() const = 0;

    /// The touchable thing on a collider's object; null when it has none.
    virtual engine::Ref<BaseObserverCollider> TouchableOn(
        const engine::Collider& collider) const = 0;

    /// Whether something may be touched beside what is held already.
    virtual bool MayBeTouchedNow(BaseObserverCollider& /*touched*/) { return true; }

private:
    friend class ObserverTouch;

    /// Whether touches under way are told to nobody.
    virtual bool IsSilent() const { return false; }

    /// A touch has ended of which its collider may not hear.
    virtual void HandleUnheardEnd(ObserverTouch& /*touch*/) {}

    template <class Test>
    int FindTouch(Test test, int start = 0) const;
    ObserverTouch* TouchOf(const engine::Touch& touch);

    void BeginTouch(const engine::Touch& touch, int systemTouchId);
    void MoveTouch(const engine::Touch& touch, int systemTouchId);
    void EndTouch(const engine::Touch& touch, int systemTouchId);

    std::vector<engine::Ref<BaseObserverCollider>> observerClients;
    engine::RayHit lastHit;
};
