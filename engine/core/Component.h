#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/TypeIndex.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class Camera;
class Collider;
class SceneObject;
class Transform;
class Type;
class Value;
template <class T>
class TypeBuilder;
struct Collision;
struct Method;

/// A part of a scene object: what it does. Derived classes override the calls they need; the engine
/// makes only those. A call that throws ends only itself: the error is logged with the component's
/// name, and the frame goes on.
class Component : public Referable
{
public:
    ~Component() override;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    /// The object that this component belongs to.
    SceneObject& Object() const { return *object; }
    engine::Transform& Transform() const;

    /// The object's name.
    const std::string& Name() const;

    /// The component's own switch. Off: no frame, step and GUI calls; events, messages, triggers
    /// and routines still reach it.
    bool Enabled() const { return isEnabled; }
    void SetEnabled(bool enabled);

    /// Enabled, on an object that is active with all its parents.
    bool IsActiveAndEnabled() const;

    /// The description of the component's class.
    const Type& GetType() const { return *type; }

    /// The first component of a class or interface: on this object, on it and its descendants, on
    /// it and its ancestors. Null when there is none.
    template <class T>
    Ref<T> GetComponent() const;
    template <class T>
    Ref<T> GetComponentInChildren(bool includeInactive = false) const;
    template <class T>
    Ref<T> GetComponentInParent() const;
    template <class T>
    std::vector<Ref<T>> GetComponents() const;
    template <class T>
    std::vector<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const;

    /// Runs a routine's first step at once and the rest over the coming frames. It ends with this
    /// component, or when its object is deactivated. Null when it has ended already, or when the
    /// object is inactive: then nothing runs.
    RoutineHandle StartRoutine(Routine routine);

    /// Starts a described method that gives a routine; it can be stopped by its name.
    RoutineHandle StartRoutine(std::string_view methodName);

    void StopRoutine(RoutineHandle routine);
    void StopRoutine(std::string_view methodName);
    void StopAllRoutines();

    /// Calls a described method after a time in game seconds.
    void CallLater(std::string_view methodName, double seconds);

    /// Takes back the delayed calls of one method, or of all.
    void CancelCalls(std::string_view methodName = {});

    /// Calls a described method, or starts it when it is a routine.
    bool Call(const Method& method, std::span<const Value> arguments);

    /// The object exists with all its fields; called once, as soon as the object is active.
    virtual void OnCreate() {}

    /// The component was switched on, by itself or with its object; also right after OnCreate.
    virtual void OnEnable() {}
    virtual void OnDisable() {}

    /// Once, before the first step or frame of a component that is active and enabled.
    virtual void OnFirstFrame() {}

    /// Every 0.02 s of game time.
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}

    /// Moves clips, tweens and particles on by game seconds; after all frame calls and routines, in
    /// the component's first frame, too.
    virtual void OnAnimate(float /*seconds*/) {}

    /// After all frame calls, routines and animation.
    virtual void OnLateFrame() {}

    /// Only for components whose OnCreate has run. Everything that goes at the same time still
    /// stands, and what is put onto a dying object goes with it.
    virtual void OnDestroy() {}

    virtual void OnTriggerEnter(Collider& /*other*/) {}
    virtual void OnTriggerStay(Collider& /*other*/) {}
    virtual void OnTriggerExit(Collider& /*other*/) {}
    virtual void OnCollisionEnter(const Collision& /*collision*/) {}
    virtual void OnCollisionStay(const Collision& /*collision*/) {}
    virtual void OnCollisionExit(const Collision& /*collision*/) {}

    /// A renderer on the same object came into, or went out of, the sight of all cameras.
    virtual void OnBecameVisible() {}
    virtual void OnBecameInvisible() {}

    /// The camera on the same object is about to draw, or has drawn.
    virtual void OnBeforeCamera(Camera& /*camera*/) {}
    virtual void OnAfterCamera(Camera& /*camera*/) {}

    /// Immediate-mode GUI is drawn here; called at least once a frame.
    virtual void OnGui() {}

    /// The animator on the same object has posed its skeleton: hands, feet and head may be placed.
    virtual void OnPlaceLimbs() {}

    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnApplicationFocus(bool /*hasFocus*/) {}
    virtual void OnApplicationQuit() {}

protected:
    Component() = default;

private:
    friend class SceneObject;
    friend class World;
    friend class WorldSearch;

    /// Runs the creation call, once, and switches the component on.
    void Awaken();

    /// Runs the enabled or disabled call when the component went on or off.
    void RefreshSwitch();

    SceneObject* object = nullptr;
    const Type* type = nullptr;
    bool isEnabled = true;
    bool isCreated = false;    ///< between OnCreate and OnDestroy
    bool isSwitchedOn = false; ///< between OnEnable and OnDisable
    bool isStarted = false;    ///< OnFirstFrame has run
    bool isDestroyed = false;
    bool hasRoutines = false; ///< has ever started one
};

} // namespace engine
