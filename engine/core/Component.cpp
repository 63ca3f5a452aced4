/*
 * Carries a component through its switched states and passes its routines and delayed calls to the
 * current World. Awaken raises OnCreate once; RefreshSwitch then compares the wanted state with
 * the last announced one, so OnEnable and OnDisable take turns. Methods given by name are looked
 * up in the component's type description. The list behind TypeIndex stands apart from this and
 * hands out positions as indices of component tests.
 */
#include "engine/core/Component.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/Value.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <deque>

namespace engine
{

namespace
{

std::deque<ComponentTest>& Tests()
{
    // Built on first use, so Add also works while other static objects are still being
    // initialised.
    static std::deque<ComponentTest> tests;
    return tests;
}

} // namespace

int TypeIndex::Add(ComponentTest test)
{
    Tests().push_back(test);
    // The new test is the last one, so the first Add gives 0. Nothing here removes entries, which
    // keeps earlier indices valid.
    return static_cast<int>(Tests().size()) - 1;
}

ComponentTest TypeIndex::TestOf(int index)
{
    return Tests()[static_cast<std::size_t>(index)];
}

Component::~Component() = default;

engine::Transform& Component::Transform() const
{
    return object->Transform();
}

const std::string& Component::Name() const
{
    return object->Name();
}

bool Component::IsActiveAndEnabled() const
{
    // The object is asked last, so a component that is switched off or destroyed answers without
    // touching it.
    return isEnabled && !isDestroyed && object->IsActiveInHierarchy();
}

void Component::SetEnabled(bool enabled)
{
    if (isEnabled == enabled)
    {
        return;
    }
    isEnabled = enabled;
    if (object != nullptr)
    {
        RefreshSwitch();
    }
}

void Component::RefreshSwitch()
{
    if (!isCreated || isSwitchedOn == IsActiveAndEnabled())
    {
        return;
    }
    // The flag changes before the call, so a SetEnabled made inside OnEnable or OnDisable compares
    // against the new state and can switch back.
    isSwitchedOn = !isSwitchedOn;
    if (!isSwitchedOn)
    {
        World::Guard(*this, [this] { OnDisable(); });
        return;
    }
    if (!isStarted)
    {
        World::Current().MarkForFirstFrame(*this);
    }
    World::Guard(*this, [this] { OnEnable(); });
}

void Component::Awaken()
{
    if (!isCreated && !isDestroyed)
    {
        // Set before OnCreate, so an Awaken reached from inside it does not run it again.
        isCreated = true;
        World::Guard(*this, [this] { OnCreate(); });
    }
    RefreshSwitch();
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (isDestroyed || !object->IsActiveInHierarchy())
    {
        return {};
    }
    hasRoutines = true;
    return World::Current().Routines().Start(*this, std::move(routine));
}

RoutineHandle Component::StartRoutine(std::string_view methodName)
{
    const Method* method = type->FindMethod(methodName);
    if (method == nullptr || !method->routine)
    {
        LogError(type->FullName() + " has no routine named " + std::string(methodName));
        return {};
    }
    if (isDestroyed || !object->IsActiveInHierarchy())
    {
        return {};
    }
    hasRoutines = true;
    // The cast to void pointer gives the start of the most derived object, whichever base this
    // points through.
    return World::Current().Routines().Start(*this, method->routine(dynamic_cast<void*>(this)),
                                             std::string(methodName));
}

void Component::StopRoutine(RoutineHandle routine)
{
    World::Current().Routines().Stop(routine);
}

void Component::StopRoutine(std::string_view methodName)
{
    World::Current().Routines().Stop(*this, methodName);
}

void Component::StopAllRoutines()
{
    if (hasRoutines)
    {
        World::Current().Routines().StopAll(*this);
    }
}

void Component::CallLater(std::string_view methodName, double seconds)
{
    const Method* method = type->FindMethod(methodName);
    if (method == nullptr)
    {
        LogError(type->FullName() + " has no method named " + std::string(methodName));
        return;
    }
    World::Current().delayedCalls.push_back({Ref<Component>(this), method, Time::Now() + seconds});
}

void Component::CancelCalls(std::string_view methodName)
{
    const auto isMeant = [&](const World::DelayedCall& call) {
        return call.component == this && (methodName.empty() || call.method->name == methodName);
    };
    // A call may wait in either list, so both are swept; an empty name matches every call of this
    // component.
    std::erase_if(World::Current().delayedCalls, isMeant);
    std::erase_if(World::Current().dueCalls, isMeant);
}

bool Component::Call(const Method& method, std::span<const Value> arguments)
{
    if (method.routine)
    {
        return StartRoutine(method.name) != nullptr;
    }
    World::Guard(*this, [&] { method.call(dynamic_cast<void*>(this), arguments); });
    return true;
}

} // namespace engine
