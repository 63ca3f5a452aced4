#pragma once

#include "engine/core/Component.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <span>
#include <string_view>
#include <vector>

namespace Stavix
{

/// Objects that the device calls by name. They survive scene loads.
class NativeProxyUtility
{
public:
    static constexpr std::string_view NativeProxyParentName = "NativeProxyParent";

    using Initializer = std::function<void(engine::Component& proxy,
                                           std::span<engine::Component* const> allComponents)>;

    /// The T on the object of this name; made when there is none.
    /// @param initializer called before the new components start; may be empty
    template <class T>
    static T& GetOrAddNativeProxy(std::string_view proxyScenodeName,
                                  const Initializer& initializer = {},
                                  const std::vector<const engine::Type*>& additionalComponents = {})
    {
        const engine::Ref<T> present = GetNativeProxy<T>(proxyScenodeName);
        return present != nullptr ? *present
                                  : static_cast<T&>(Add(engine::TypeOf<T>(), proxyScenodeName,
                                                        initializer, additionalComponents));
    }

    /// Null when there is none.
    template <class T>
    static engine::Ref<T> GetNativeProxy(std::string_view proxyScenodeName)
    {
        return static_cast<T*>(Find(engine::TypeOf<T>(), proxyScenodeName));
    }

    /// Whether there was one.
    template <class T>
    static bool RemoveNativeProxy(std::string_view proxyScenodeName)
    {
        return Remove(engine::TypeOf<T>(), proxyScenodeName);
    }

    /// The object that all proxies hang on.
    static engine::SceneObject& NativeProxyParent();

private:
    static engine::Component* Find(const engine::Type& type, std::string_view name);
    static engine::Component& Add(const engine::Type& type, std::string_view name,
                                  const Initializer& initializer,
                                  const std::vector<const engine::Type*>& additionalComponents);
    static bool Remove(const engine::Type& type, std::string_view name);
};

} // namespace Stavix
