#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/core/Type.h"
#include "engine/scene/Platform.h"
#include "engine/scene/SceneManager.h"

#include <array>
#include <memory>
#include <span>
#include <vector>

namespace engine
{

class SceneObject;

/// A part of the engine that takes its turn in every frame: physics, animation, drawing, sound.
class WorldSystem
{
public:
    virtual ~WorldSystem() = default;

    /// Before the first-frame calls: new input, answers from other threads.
    virtual void BeginFrame() {}

    /// Before the first of a frame's physics steps, where there is one.
    virtual void BeginPhysicsSteps() {}

    /// After the components' step calls: solve, then report triggers and collisions.
    virtual void PhysicsStep(float /*seconds*/) {}

    /// After the last step, and in frames without one: how far game time is on its way to the next
    /// step, 0 to 1.
    virtual void EndPhysicsSteps(float /*progress*/) {}

    /// After the late calls: cameras, then the GUI passes.
    virtual void Draw() {}
};

/// Everything that runs: the scenes with their objects, the clocks and the frame.
class World final
{
public:
    explicit World(Platform newPlatform);
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    /// The running world.
    static World& Current();
    static bool Exists();

    /// One frame, always in the same order: messages from other threads, scene loads that are due,
    /// first-frame calls, physics steps, frame calls, routines, animation, late calls, drawing,
    /// routines that wait for the end of the frame, and last the objects marked for destruction.
    void Step();

    /// Lets the next frame begin where the last one ended, however long ago that was.
    void SkipTime();

    /// What the world was given from outside.
    const Platform& Outside() const { return platform; }

    SceneManager& Scenes() { return scenes; }
    RoutineScheduler& Routines() { return routines; }

    /// Adds a part of the engine; parts take their turn in the order in which they were added.
    template <class System>
    System& AddSystem(std::unique_ptr<System> system)
    {
        System& added = *system;
        systems.push_back(std::move(system));
        return added;
    }

    /// A part of the engine, or null when this world runs without it.
    template <class System>
    System* FindSystem() const
    {
        for (const std::unique_ptr<WorldSystem>& system : systems)
        {
            if (System* found = dynamic_cast<System*>(system.get()))
            {
                return found;
            }
        }
        return nullptr;
    }

    /// Tells all components, of inactive objects too.
    void SetPaused(bool paused);
    void SetFocused(bool focused);

    /// Makes one of the engine's calls on every component that has it and is switched on.
    template <class Call>
    void CallAll(Hook hook, Call call);

    /// Makes a call on every component that has it, switched on or not.
    template <class Call>
    void TellAll(Hook hook, Call call);

    /// Fills the list with the watched transforms that have changed in the world since the last
    /// time of asking.
    void TakeMovedTransforms(std::vector<Transform*>& moved);

    /// Runs a call of a component; an error ends only the call, and is logged.
    template <class Call>
    static void Guard(const Component& component, Call call);

    struct Clocks
    {
        double gameTime = 0.0;
        double physicsTime = 0.0; ///< how far the physics steps have come
        double realStart = 0.0;   ///< the outside clock when the world began
        double lastReal = 0.0;
        float delta = 0.0f;
        float unscaledDelta = 0.0f;
        float scale = 1.0f;
        float stepLength = 0.02f;
        std::int64_t frameCount = 0;
        bool isInsideStep = false;
    };
    Clocks clocks;

private:
    friend class Component;
    friend class SceneManager;
    friend class SceneObject;
    friend class Transform;
    friend class WorldSearch;
    friend void Destroy(SceneObject& object, double delay);
    friend void Destroy(Component& component, double delay);
    friend void DestroyNow(SceneObject& object);
    friend void DestroyNow(Component& component);

    struct DelayedCall
    {
        Ref<Component> component;
        const Method* method;
        double time;
    };

    struct Doomed
    {
        Ref<SceneObject> object;
        Ref<Component> component;
        double time;
    };

    SceneObject& Own(std::unique_ptr<SceneObject> object);
    void DestroyAll();
    void Register(Component& component);
    void MarkForFirstFrame(Component& component) { starting.push_back(&component); }

    void AdvanceClocks();
    void ListNewComponents();
    void RunFirstFrameCalls();
    void RunPhysicsSteps();
    void RunDelayedCalls();
    void DestroyDoomed();
    void Remove(SceneObject& object);
    void Remove(Component& component);
    static std::vector<SceneObject*> LivingChildrenOf(std::span<SceneObject* const> objects);

    /// The last call of a component, which still stands for its neighbours.
    static void SayGoodbye(Component& component);

    /// Frees what was destroyed in this frame and takes it out of all lists.
    void Sweep();

    /// All components of a class or interface, in the order of their creation.
    const std::vector<Component*>& ComponentsOf(int typeIndex);

    static constexpr std::size_t hookCount = static_cast<std::size_t>(Hook::Count);

    Platform platform;
    RoutineScheduler routines;
    SceneManager scenes;
    std::vector<std::unique_ptr<WorldSystem>> systems;

    std::vector<std::unique_ptr<SceneObject>> objects;     ///< all of them, templates too
    std::array<std::vector<Component*>, hookCount> called; ///< by hook, in calling order
    std::vector<Component*> unlisted; ///< new components that are not in the lists above yet
    std::vector<Component*> starting; ///< wait for their first-frame call
    std::vector<std::unique_ptr<std::vector<Component*>>> byType; ///< filled when first asked for
    std::vector<DelayedCall> delayedCalls;
    std::vector<DelayedCall> dueCalls; ///< those of this frame that are still to be made
    std::vector<Doomed> doomed;
    std::vector<Ref<Transform>> movedTransforms;
    bool hasRemains = false; ///< something was destroyed since the last sweep
};

void LogCallError(const Component& component, const char* what);

template <class Call>
void World::Guard(const Component& component, Call call)
{
    try
    {
        call();
    }
    catch (const std::exception& error)
    {
        LogCallError(component, error.what());
    }
}

template <class Call>
void World::CallAll(Hook hook, Call call)
{
    const std::vector<Component*>& list = called[static_cast<std::size_t>(hook)];
    for (std::size_t index = 0; index < list.size(); ++index)
    {
        Component& component = *list[index];
        if (component.isSwitchedOn && component.isStarted)
        {
            Guard(component, [&] { call(component); });
        }
    }
}

template <class Call>
void World::TellAll(Hook hook, Call call)
{
    std::vector<Component*> receivers = called[static_cast<std::size_t>(hook)];
    std::copy_if(
        unlisted.begin(), unlisted.end(), std::back_inserter(receivers),
        [hook](const Component* component) { return component->type->component->Has(hook); });
    for (Component* component : receivers)
    {
        if (component->isCreated && !component->isDestroyed)
        {
            Guard(*component, [&] { call(*component); });
        }
    }
}

} // namespace engine
