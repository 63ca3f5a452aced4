#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/Value.h"

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// The Java side of the application, which is reached by the names of its classes and methods. On
/// this system plain stand-ins answer in its place; device/java has them.
namespace device
{

class JavaObject;

/// A call that the Java side could not answer.
struct JavaError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// Takes calls from the Java side by method name, for as long as somebody holds it. They may come
/// on any thread.
struct JavaListener
{
    using Arguments = std::vector<engine::Value>;

    std::function<void(const std::string& method, const Arguments& arguments)> call;
};

/// One call as the Java side sees it.
struct JavaCall
{
    JavaObject& object;
    std::vector<engine::Value> arguments;

    /// An argument, or a default value when it is absent, null or of another type.
    template <class T>
    T Argument(std::size_t index) const
    {
        return index < arguments.size() ? arguments[index].Or(T()) : T();
    }

    /// An argument that is an object or a listener; null when it is none.
    template <class T>
    std::shared_ptr<T> Object(std::size_t index) const
    {
        return index < arguments.size() ? arguments[index].Object<T>() : nullptr;
    }
};

/// A Java object with its methods. A class is one too: static methods are called on it, fields are
/// read like methods without arguments, and it also stands for the objects that are made of it.
class JavaObject : public std::enable_shared_from_this<JavaObject>
{
public:
    using Method = std::function<engine::Value(const JavaCall& call)>;

    explicit JavaObject(std::string newClassName) : className(std::move(newClassName)) {}

    const std::string& ClassName() const { return className; }

    /// Calls a method; throws a JavaError when there is none of that name.
    template <class... Arguments>
    engine::Value Call(std::string_view method, Arguments&&... arguments)
    {
        return CallWith(method, {engine::Value(std::forward<Arguments>(arguments))...});
    }

    /// Calls a method that gives an object of its own.
    template <class... Arguments>
    std::shared_ptr<JavaObject> CallForObject(std::string_view method, Arguments&&... arguments)
    {
        return Call(method, std::forward<Arguments>(arguments)...).template Object<JavaObject>();
    }

    /// Says what a method does; it takes the place of an earlier one.
    JavaObject& Answer(std::string_view method, Method answer);

    /// For methods whose outcome nobody sees.
    JavaObject& Accept(std::initializer_list<std::string_view> methodNames);

    /// Changes a field; throws a JavaError when there is none of that name.
    void Write(std::string_view field, engine::Value value);

private:
    engine::Value CallWith(std::string_view method, std::vector<engine::Value> arguments);

    std::string className;
    engine::Dictionary<std::string, Method> methods;
};

/// A class by its full name; throws a JavaError when the application has none.
JavaObject& JavaClass(std::string_view name);

/// Hands a message from the Java side to the object of this name that has the method, in the next
/// frame. Where nobody has it, the log says so.
void SendJavaMessage(std::string objectName, std::string method, std::string argument = {});

} // namespace device
