/*
 * Lets the program call Java classes by name and lets messages come back. A call looks its method
 * up in the object's dictionary of answers and runs the function found there, and an unknown name
 * throws a JavaError. Messages go the other way: they are posted to the main thread, matched to a
 * scene object by name and method, and called on its component.
 */
#include "device/Java.h"

#include "device/java/Classes.h"
#include "engine/core/Log.h"
#include "engine/core/MainThreadQueue.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"

using namespace engine;

namespace device
{
namespace
{

/// The component that takes a message; null when there is none.
Ref<Component> FindReceiver(const std::string& objectName, const std::string& method)
{
    for (const Ref<Transform>& transform : FindAll<Transform>())
    {
        // An object of the right name without the method does not end the search, so a later
        // object of the same name can still take the message.
        if (transform->Name() != objectName)
        {
            continue;
        }
        for (Component* component : transform->Object().Components())
        {
            if (component->GetType().FindMethod(method) != nullptr)
            {
                return component;
            }
        }
    }
    return nullptr;
}

// Runs on the main thread, so the receiver is looked up when the message arrives and not when it
// was sent. An object that has come in between can still take it.
void Deliver(const std::string& objectName, const std::string& method, const std::string& argument)
{
    const Ref<Component> receiver = FindReceiver(objectName, method);
    if (receiver == nullptr)
    {
        LogWarning("No object \"" + objectName + "\" takes the message \"" + method + "\"");
        return;
    }
    // Not null here, as FindReceiver returns just those components whose type has the method.
    const Method& target = *receiver->GetType().FindMethod(method);
    // The text is passed only to a method that takes arguments: a count of 0 gives an empty list,
    // a count of 1 gives a list with the text.
    const std::vector<Value> arguments(target.argumentCount > 0 ? 1 : 0, Value(argument));
    receiver->Call(target, arguments);
}

} // namespace

JavaObject& JavaObject::Answer(std::string_view method, Method answer)
{
    methods.Set(std::string(method), std::move(answer));
    return *this;
}

JavaObject& JavaObject::Accept(std::initializer_list<std::string_view> methodNames)
{
    for (const std::string_view method : methodNames)
    {
        // Callers get an empty Value back, so the name is known and the call does not throw.
        Answer(method, [](const JavaCall&) { return Value(); });
    }
    return *this;
}

// A field is a method without arguments, so writing replaces its answer with one that returns the
// new value from then on. The name must have been given an answer before, which makes a misspelt
// field throw instead of adding a new one.
void JavaObject::Write(std::string_view field, Value value)
{
    if (!methods.Contains(std::string(field)))
    {
        throw JavaError("The Java class " + className + " has no field " + std::string(field));
    }
    Answer(field, [value = std::move(value)](const JavaCall&) { return value; });
}

Value JavaObject::CallWith(std::string_view method, std::vector<Value> arguments)
{
    const Method* answer = methods.Find(std::string(method));
    if (answer == nullptr)
    {
        throw JavaError("The Java class " + className + " has no method " + std::string(method));
    }
    return (*answer)({*this, std::move(arguments)});
}

JavaObject& JavaClass(std::string_view name)
{
    return engine::OnePerWorld([] { return new JavaClasses; }).Find(name);
}

void SendJavaMessage(std::string objectName, std::string method, std::string argument)
{
    // The closure owns its three strings, because the sender's may be gone by the time it runs.
    PostToMainThread([objectName = std::move(objectName), method = std::move(method),
                      argument = std::move(argument)] { Deliver(objectName, method, argument); });
}

} // namespace device
