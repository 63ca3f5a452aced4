/*
 * Keeps the Java classes by full name and offers the answers that several of them share. The
 * constructor fills the dictionary group by group, and Find then serves lookups from it.
 */
#include "device/java/Classes.h"

#include "engine/core/MainThreadQueue.h"

namespace device
{

JavaClasses::JavaClasses()
{
    AddAndroid();
    AddUtilities();
    AddPrivacy();
    AddAnalytics();
    AddAdverts();
}

JavaObject& JavaClasses::Find(std::string_view name) const
{
    const std::shared_ptr<JavaObject>* found = classes.Find(std::string(name));
    if (found == nullptr)
    {
        throw JavaError("There is no Java class " + std::string(name));
    }
    return **found;
}

// The returned reference points to an object owned through a shared pointer, so it does not move
// with the dictionary. GiveItself needs that ownership too, as shared_from_this throws without it.
JavaObject& JavaClasses::Add(std::string_view name)
{
    auto added = std::make_shared<JavaObject>(std::string(name));
    classes.Set(std::string(name), added);
    return *added;
}

engine::Value GiveItself(const JavaCall& call)
{
    return call.object.shared_from_this();
}

// The posted closure holds the listener until the call is done, even if its owner lets go before.
// A null listener is skipped.
void CallLater(std::shared_ptr<JavaListener> listener, std::string method,
               JavaListener::Arguments arguments)
{
    if (listener != nullptr)
    {
        engine::PostToMainThread(
            [listener = std::move(listener), method = std::move(method),
             arguments = std::move(arguments)] { listener->call(method, arguments); });
    }
}

// An argument that is no listener stores null, which takes the earlier one out of the slot.
JavaObject::Method KeepListenerIn(ListenerSlot slot)
{
    return [slot = std::move(slot)](const JavaCall& call) {
        *slot = call.Object<JavaListener>(0);
        return engine::Value();
    };
}

} // namespace device
