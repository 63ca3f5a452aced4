#pragma once

#include "device/Java.h"
#include "sdk/config/ZQLogger.h"

#include <string>
#include <string_view>

/// One Java object of an application's own, which a method of its class gives. What goes wrong
/// there stands in the SDK's log and changes nothing; the next use tries again.
class JavaWrapper
{
public:
    JavaWrapper(std::string className, std::string instanceGetter)
        : ClassName(std::move(className)),
          InstanceGetter(std::move(instanceGetter))
    {
    }

    const std::string ClassName;
    const std::string InstanceGetter; ///< the method

    /// The application's activity; null when there is none.
    static std::shared_ptr<device::JavaObject> GetContext()
    {
        std::shared_ptr<device::JavaObject> context;
        Try([&] { context = device::JavaClass("com.zentiq.MainActivity").shared_from_this(); });
        return context;
    }

    template <class... Arguments>
    void Call(std::string_view method, const Arguments&... arguments) const
    {
        Try([&] { Instance().Call(method, arguments...); });
    }
    template <class... Arguments>
    void CallStatic(std::string_view method, const Arguments&... arguments) const
    {
        Try([&] { device::JavaClass(ClassName).Call(method, arguments...); });
    }

    /// A field; its type's default when there is none of that type.
    template <class T>
    T Get(std::string_view field) const
    {
        T value{};
        Try([&] { value = Instance().Call(field).Or(T()); });
        return value;
    }
    template <class T>
    T GetStatic(std::string_view field) const
    {
        T value{};
        Try([&] { value = device::JavaClass(ClassName).Call(field).Or(T()); });
        return value;
    }

    void Set(std::string_view field, const engine::Value& value) const
    {
        Try([&] { Instance().Write(field, value); });
    }
    void SetStatic(std::string_view field, const engine::Value& value) const
    {
        Try([&] { device::JavaClass(ClassName).Write(field, value); });
    }

private:
    device::JavaObject& Instance() const
    {
        const auto instance = device::JavaClass(ClassName).CallForObject(InstanceGetter);
        if (instance == nullptr)
        {
            throw device::JavaError(ClassName + " has no object");
        }
        return *instance;
    }

    template <class Work>
    static void Try(const Work& work)
    {
        try
        {
            work();
        }
        catch (const device::JavaError& error)
        {
            ZQLogger::Info(error.what());
        }
    }
};
