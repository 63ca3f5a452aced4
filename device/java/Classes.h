#pragma once

#include "device/Java.h"

namespace device
{

/// All Java classes that the application knows.
class JavaClasses
{
public:
    JavaClasses();

    /// Throws a JavaError when there is no such class.
    JavaObject& Find(std::string_view name) const;

    JavaObject& Add(std::string_view name);

private:
    void AddAndroid();   ///< what the system itself offers
    void AddUtilities(); ///< the publisher's plug-ins
    void AddPrivacy();   ///< consent screens and the advertising identifier
    void AddAnalytics();
    void AddAdverts(); ///< what advert networks do without a client of their own

    engine::Dictionary<std::string, std::shared_ptr<JavaObject>> classes;
};

// --- What several classes do alike

/// The answer of methods that give the class's single object.
engine::Value GiveItself(const JavaCall& call);

/// Calls a listener's method in the next frame: the Java side never answers inside a call. Nothing
/// happens without a listener.
void CallLater(std::shared_ptr<JavaListener> listener, std::string method,
               JavaListener::Arguments arguments);

/// The listener that a class was last given.
using ListenerSlot = std::shared_ptr<std::shared_ptr<JavaListener>>;

/// The answer of methods that take a listener to be kept.
JavaObject::Method KeepListenerIn(ListenerSlot slot);

} // namespace device
