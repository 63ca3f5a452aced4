/*
 * Drives the game frame by frame and owns its objects. Step fixes the order: clocks, queued work
 * and scene requests, first-frame calls, physics steps, the frame's calls, drawing, and
 * destruction at the end. New components wait in unlisted until they are sorted into one list per
 * hook. Destroying has two stages: Remove makes the last calls and ends references at once, while
 * Sweep frees the memory later, when no list is being walked. The free functions and WorldSearch
 * reach the world through one shared pointer, so they need a living World.
 */
#include "engine/scene/World.h"

#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/core/MainThreadQueue.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Time.h"
#include "engine/core/Value.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine
{

namespace
{

/// A frame never counts as longer than this, s: after a standstill the game goes on where it was.
constexpr double longestFrame = 0.25;

// Set by the constructor and cleared at the very end of the destructor; null means that no world
// runs, and World::Current then throws.
World* current = nullptr;

} // namespace

// A call can raise an event whose handler belongs to another component. If such a thrower is
// known, the log names it instead of the component whose call was running.
void LogCallError(const Component& component, const char* what)
{
    const Component* thrower = EventHandlers::Thrower();
    const Component& failed = thrower != nullptr ? *thrower : component;
    LogException(failed.GetType().FullName() + " on \"" + failed.Name() + "\": " + what);
}

World::World(Platform newPlatform) : platform(std::move(newPlatform))
{
    // Set before anything else, so that World::Current already works for whatever the rest of the
    // construction reaches.
    current = this;
    clocks.realStart = platform.clock->Seconds();
    clocks.lastReal = clocks.realStart;
}

// The order matters: quit calls come while everything still stands, the objects go before the
// systems, and current is cleared last because OnDestroy calls may still use World::Current.
World::~World()
{
    TellAll(Hook::ApplicationQuit, [](Component& component) { component.OnApplicationQuit(); });
    DestroyAll();
    systems.clear();
    EndWhatServedTheWorld();
    current = nullptr;
}

World& World::Current()
{
    if (current == nullptr)
    {
        throw std::logic_error("no world is running");
    }
    return *current;
}

bool World::Exists()
{
    return current != nullptr;
}

void World::Step()
{
    AdvanceClocks();
    routines.BeginFrame();
    DrainMainThreadQueue();
    for (const std::unique_ptr<WorldSystem>& system : systems)
    {
        system->BeginFrame();
    }
    scenes.RunRequests();

    RunFirstFrameCalls();
    RunPhysicsSteps();

    CallAll(Hook::Frame, [](Component& component) { component.OnFrame(); });
    RunDelayedCalls();
    routines.Run(RoutinePhase::AfterFrameCalls);
    TellAll(Hook::Animate, [this](Component& component) {
        if (component.IsActiveAndEnabled())
        {
            component.OnAnimate(clocks.delta);
        }
    });
    CallAll(Hook::LateFrame, [](Component& component) { component.OnLateFrame(); });

    for (const std::unique_ptr<WorldSystem>& system : systems)
    {
        system->Draw();
    }
    routines.Run(RoutinePhase::EndOfFrame);
    // After drawing, so that an object doomed during this frame with no delay is still there for
    // the late calls and the picture.
    DestroyDoomed();
    Sweep();
    ++clocks.frameCount;
}

// Makes the next frame count from now. After a load of 3 s that frame would otherwise be counted
// as the full 0.25 s limit.
void World::SkipTime()
{
    clocks.lastReal = platform.clock->Seconds();
}

void World::AdvanceClocks()
{
    const double real = platform.clock->Seconds();
    // A standstill of 2 s counts as 0.25 s, and a clock that went backwards as 0. As lastReal
    // takes the true reading, the cut-off time is dropped, not made up for in later frames.
    const double passed = std::clamp(real - clocks.lastReal, 0.0, longestFrame);
    clocks.lastReal = real;
    clocks.unscaledDelta = static_cast<float>(passed);
    // Game time follows the scale: 0.1 s at scale 0.5 moves it by 0.05 s, and at scale 0 it stands
    // still. Delayed calls, destruction and physics steps are all measured by it.
    clocks.delta = clocks.unscaledDelta * clocks.scale;
    clocks.gameTime += clocks.delta;
}

void World::RunFirstFrameCalls()
{
    // Stable, so that components of equal order keep the order in which they were put in. Those
    // added during the loop below come at the end, whatever their order.
    std::stable_sort(starting.begin(), starting.end(), [](const Component* a, const Component* b) {
        return a->type->component->order < b->type->component->order;
    });
    // By index: a first-frame call may create components, whose own follows in the same frame.
    for (std::size_t index = 0; index < starting.size(); ++index)
    {
        Component& component = *starting[index];
        // The flag is set before the call, so a component that is listed twice starts once. One
        // that is switched off is passed over and leaves the list with the flag still unset.
        if (!component.isStarted && component.isSwitchedOn)
        {
            component.isStarted = true;
            Guard(component, [&] { component.OnFirstFrame(); });
        }
    }
    starting.clear();
    // After the loop, so that components created by first-frame calls are listed too and take part
    // in this frame's physics and frame calls.
    ListNewComponents();
}

void World::ListNewComponents()
{
    const auto isBefore = [](const Component* a, const Component* b) {
        return a->type->component->order < b->type->component->order;
    };
    for (Component* component : unlisted)
    {
        for (std::size_t hook = 0; hook < hookCount; ++hook)
        {
            if (component->type->component->Has(static_cast<Hook>(hook)))
            {
                std::vector<Component*>& list = called[hook];
                // The upper bound puts a new component behind those of equal order: with orders 0,
                // 0, 5 in the list, another 0 goes to index 2. This keeps each list sorted without
                // sorting it again.
                list.insert(std::upper_bound(list.begin(), list.end(), component, isBefore),
                            component);
            }
        }
    }
    unlisted.clear();
}

// Catches up with game time in steps of fixed length and leaves the rest for later frames. With a
// step of 0.02 s, physics at 0 and game time at 0.05, two steps run and 0.01 s stays over.
void World::RunPhysicsSteps()
{
    // Half a step's tolerance for rounding would be too much, none at all loses steps.
    constexpr double tolerance = 1e-6;
    const auto isStepDue = [&] {
        // Asked again before every step, so a step that sets the scale to 0 holds back the ones
        // still due.
        return clocks.scale > 0.0f &&
               clocks.physicsTime + clocks.stepLength <= clocks.gameTime + tolerance;
    };
    if (isStepDue())
    {
        for (const std::unique_ptr<WorldSystem>& system : systems)
        {
            system->BeginPhysicsSteps();
        }
    }
    // While steps run, delta is the step length, so that code called from them sees the time that
    // the step covers. The frame's own value has to come back for the calls after physics.
    const float frameDelta = clocks.delta;
    clocks.isInsideStep = true;
    while (isStepDue())
    {
        clocks.physicsTime += clocks.stepLength;
        clocks.delta = clocks.stepLength;
        CallAll(Hook::PhysicsStep, [](Component& component) { component.OnPhysicsStep(); });
        for (const std::unique_ptr<WorldSystem>& system : systems)
        {
            system->PhysicsStep(clocks.stepLength);
        }
        routines.Run(RoutinePhase::PhysicsStep);
    }
    clocks.isInsideStep = false;
    clocks.delta = frameDelta;

    // Runs in frames without a step as well, unlike BeginPhysicsSteps, since the progress towards
    // the next step changes in those too.
    for (const std::unique_ptr<WorldSystem>& system : systems)
    {
        system->EndPhysicsSteps(Time::StepProgress());
    }
}

void World::RunDelayedCalls()
{
    // Apart from the others, so that what they ask for waits for the next frame, and one by one, so
    // that each can take back those after it.
    const auto isDue = [this](const DelayedCall& call) { return call.time <= clocks.gameTime; };
    std::copy_if(delayedCalls.begin(), delayedCalls.end(), std::back_inserter(dueCalls), isDue);
    std::erase_if(delayedCalls, isDue);
    std::stable_sort(dueCalls.begin(), dueCalls.end(),
                     [](const DelayedCall& a, const DelayedCall& b) { return a.time < b.time; });
    while (!dueCalls.empty())
    {
        // Copied and taken off the list before it runs, because the method may itself change
        // dueCalls, which would leave a reference into it dangling.
        const DelayedCall call = dueCalls.front();
        dueCalls.erase(dueCalls.begin());
        // The reference is empty if the component was destroyed in the meantime, perhaps by an
        // earlier call of this same loop.
        if (Component* component = call.component.Get())
        {
            component->Call(*call.method, {});
        }
    }
}

void World::SetPaused(bool paused)
{
    TellAll(Hook::ApplicationPause,
            [paused](Component& component) { component.OnApplicationPause(paused); });
}

void World::SetFocused(bool focused)
{
    TellAll(Hook::ApplicationFocus,
            [focused](Component& component) { component.OnApplicationFocus(focused); });
}

// Replaces the content of moved and empties the world's own list, so each move is handed out once:
// a second call straight after finds nothing. Transforms destroyed since they were listed are left
// out.
void World::TakeMovedTransforms(std::vector<Transform*>& moved)
{
    moved.clear();
    for (const Ref<Transform>& transform : movedTransforms)
    {
        if (transform != nullptr)
        {
            // Up to date again, so that its next move is reported as well.
            transform->Refresh();
            transform->isListedAsMoved = false;
            moved.push_back(transform.Get());
        }
    }
    movedTransforms.clear();
}

// The world holds the object by pointer, so the returned reference stays valid while the list
// grows, until the object is swept.
SceneObject& World::Own(std::unique_ptr<SceneObject> object)
{
    return *objects.emplace_back(std::move(object));
}

void World::Register(Component& component)
{
    unlisted.push_back(&component);
    // Only lists that someone has already asked for are kept up here. A null entry is left alone,
    // as ComponentsOf fills it from all objects on first use.
    for (std::size_t index = 0; index < byType.size(); ++index)
    {
        if (byType[index] != nullptr && component.type->Answers(static_cast<int>(index), component))
        {
            byType[index]->push_back(&component);
        }
    }
}

// Builds the list for a type on the first request and returns the same one afterwards, kept
// current by Register and Sweep. It can hold destroyed components until the next Sweep, so users
// have to check isDestroyed.
const std::vector<Component*>& World::ComponentsOf(int typeIndex)
{
    const std::size_t index = static_cast<std::size_t>(typeIndex);
    if (index >= byType.size())
    {
        byType.resize(index + 1);
    }
    if (byType[index] == nullptr)
    {
        // Held by pointer, so that a later resize of byType moves the pointers and not the lists,
        // and references returned before stay valid.
        byType[index] = std::make_unique<std::vector<Component*>>();
        for (const std::unique_ptr<SceneObject>& object : objects)
        {
            if (!object->isTemplate)
            {
                object->CollectComponents(typeIndex, *byType[index]);
            }
        }
    }
    return *byType[index];
}

void World::DestroyDoomed()
{
    const auto isDue = [this](const Doomed& entry) { return entry.time <= clocks.gameTime; };
    // Destroying may doom others, which then go in the same frame.
    for (auto next = std::find_if(doomed.begin(), doomed.end(), isDue); next != doomed.end();
         next = std::find_if(doomed.begin(), doomed.end(), isDue))
    {
        // Copied and erased first, as destroying may add to doomed and invalidate the iterator.
        // For the same reason the search starts again from the front. One of the two references in
        // an entry is always empty.
        const Doomed entry = *next;
        doomed.erase(next);
        DestroyNow(entry.object);
        DestroyNow(entry.component);
    }
}

void World::Remove(SceneObject& object)
{
    if (object.isDestroyed)
    {
        return;
    }
    // First the calls, while everything still stands. What they put below the dying objects goes
    // with them.
    std::vector<SceneObject*> family;
    std::vector<SceneObject*> dying{&object};
    while (!dying.empty())
    {
        // Marks where this round's objects begin in family, so that those of earlier rounds do not
        // get their calls again.
        const std::size_t first = family.size();
        for (SceneObject* root : dying)
        {
            root->MarkDestroyed(family);
        }
        SceneObject::RefreshActivity(dying);
        for (std::size_t index = first; index < family.size(); ++index)
        {
            family[index]->ForEachComponent([](Component& component) { SayGoodbye(component); });
        }
        // An OnDestroy call may have put new children below the dying objects. They form the next
        // round, and the loop ends when a round leaves none alive.
        dying = LivingChildrenOf(family);
    }

    // Then the end of all references, and of the ties to what lives on.
    for (SceneObject* member : family)
    {
        const Transform* parent = member->transform->parent;
        // Only the top of a dying tree is detached; links between two dying objects may stay, as
        // both are freed together.
        if (parent == nullptr || !parent->Object().isDestroyed)
        {
            member->transform->Detach();
        }
        member->ForEachComponent([this](Component& component) { Remove(component); });
        member->EndLife();
    }
    hasRemains = true;
}

std::vector<SceneObject*> World::LivingChildrenOf(std::span<SceneObject* const> objects)
{
    std::vector<SceneObject*> living;
    for (const SceneObject* object : objects)
    {
        for (const Transform* child : object->transform->Children())
        {
            if (!child->Object().isDestroyed)
            {
                living.push_back(&child->Object());
            }
        }
    }
    return living;
}

void World::SayGoodbye(Component& component)
{
    // The flag is cleared before the call, so OnDestroy runs at most once. That lets Remove for a
    // component call this again after the family's round of goodbyes without effect.
    if (std::exchange(component.isCreated, false))
    {
        Guard(component, [&] { component.OnDestroy(); });
    }
}

void World::Remove(Component& component)
{
    if (component.isDestroyed)
    {
        return;
    }
    // Marked first, so that a call made by the steps below which leads back here returns at once.
    component.isDestroyed = true;
    component.RefreshSwitch();
    component.StopAllRoutines();
    SayGoodbye(component);
    component.EndLife();
    hasRemains = true;
}

void World::Sweep()
{
    if (!hasRemains)
    {
        return;
    }
    hasRemains = false;
    // The lists hold plain pointers and this test reads the component itself, so they must be
    // cleaned before the objects and components are freed further down.
    const auto isDead = [](const Component* component) { return component->isDestroyed; };
    for (std::vector<Component*>& list : called)
    {
        std::erase_if(list, isDead);
    }
    for (const std::unique_ptr<std::vector<Component*>>& list : byType)
    {
        if (list != nullptr)
        {
            std::erase_if(*list, isDead);
        }
    }
    std::erase_if(unlisted, isDead);
    std::erase_if(starting, isDead);
    std::erase_if(delayedCalls, [](const DelayedCall& call) { return call.component == nullptr; });

    std::erase_if(objects,
                  [](const std::unique_ptr<SceneObject>& object) { return object->isDestroyed; });
    // Living objects may have lost single components, which are freed here.
    for (const std::unique_ptr<SceneObject>& object : objects)
    {
        std::erase_if(object->components, [](const std::unique_ptr<Component>& component) {
            return component->isDestroyed;
        });
    }
}

void World::DestroyAll()
{
    for (Scene* scene : scenes.All())
    {
        // Takes the front root anew each time, because OnDestroy calls may add or remove roots.
        // The loop relies on Remove detaching the root from its scene.
        while (!scene->Roots().empty())
        {
            Remove(*scene->Roots().front());
        }
    }
    Sweep();
    // Frees what no scene's roots led to; these objects get no Remove.
    objects.clear();
}

Component* WorldSearch::First(int typeIndex)
{
    for (Component* component : World::Current().ComponentsOf(typeIndex))
    {
        // Looks at the activity of the object, not at whether the component itself is switched on.
        if (!component->isDestroyed && component->Object().IsActiveInHierarchy())
        {
            return component;
        }
    }
    return nullptr;
}

// Returns a copy, so the caller may create or destroy components while going through it.
std::vector<Component*> WorldSearch::All(int typeIndex, bool includeInactive)
{
    std::vector<Component*> found;
    for (Component* component : World::Current().ComponentsOf(typeIndex))
    {
        if (!component->isDestroyed &&
            (includeInactive || component->Object().IsActiveInHierarchy()))
        {
            found.push_back(component);
        }
    }
    return found;
}

void Destroy(SceneObject& object, double delay)
{
    World& world = World::Current();
    // The delay counts in game time, so it stretches with the scale. With no delay the entry is
    // due at the end of the current frame; at game time 10 a delay of 2 waits for the first frame
    // that reaches 12.
    world.doomed.push_back({Ref<SceneObject>(&object), {}, world.clocks.gameTime + delay});
}

void Destroy(Component& component, double delay)
{
    World& world = World::Current();
    world.doomed.push_back({{}, Ref<Component>(&component), world.clocks.gameTime + delay});
}

// OnDestroy has run and references have ended when this returns; the memory itself stays until the
// next Sweep.
void DestroyNow(SceneObject& object)
{
    World::Current().Remove(object);
}

void DestroyNow(Component& component)
{
    World::Current().Remove(component);
}

} // namespace engine
