/*
 * Keeps named objects under one lasting parent and a list that finds their components by type and
 * name. The list holds references that turn null when a component dies, so an object destroyed
 * elsewhere simply counts as absent.
 */
#include "framework/host/NativeProxyUtility.h"

#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace Stavix
{
namespace
{

struct Proxy
{
    const engine::Type* type;
    std::string name;
    engine::Ref<engine::Component> component;
};

std::vector<Proxy> proxies;
engine::Ref<engine::SceneObject> nativeProxyParent;

} // namespace

engine::SceneObject& NativeProxyUtility::NativeProxyParent()
{
    // Made on first use, and again if the parent has been destroyed since.
    if (nativeProxyParent == nullptr)
    {
        nativeProxyParent = &engine::SceneObject::Create(std::string(NativeProxyParentName));
        nativeProxyParent->KeepAcrossScenes();
    }
    return *nativeProxyParent;
}

engine::Component* NativeProxyUtility::Find(const engine::Type& type, std::string_view name)
{
    const auto found = std::find_if(proxies.begin(), proxies.end(), [&](const Proxy& proxy) {
        // The type must be exactly the one the proxy was added with; asking for a base class finds
        // nothing.
        return proxy.type == &type && proxy.name == name;
    });
    return found != proxies.end() ? found->component.Get() : nullptr;
}

engine::Component& NativeProxyUtility::Add(
    const engine::Type& type, std::string_view name, const Initializer& initializer,
    const std::vector<const engine::Type*>& additionalComponents)
{
    engine::SceneObject& object = engine::SceneObject::Create(std::string(name));
    // Kept inactive until the initializer has run, so that no component starts half set up.
    object.SetActive(false);
    engine::Component& component = object.AddComponent(type);
    for (const engine::Type* additional : additionalComponents)
    {
        object.AddComponent(*additional);
    }
    object.Transform().SetParent(&NativeProxyParent().Transform(), false);

    // Dead entries go first; otherwise one with the same type and name would be found before the
    // new one and hide it.
    std::erase_if(proxies, [](const Proxy& proxy) { return proxy.component == nullptr; });
    // Listed before the initializer runs, so a lookup from inside it finds this proxy instead of
    // making a second.
    proxies.push_back({&type, std::string(name), &component});
    if (initializer)
    {
        initializer(component, object.Components());
    }
    object.SetActive(true);
    return component;
}

bool NativeProxyUtility::Remove(const engine::Type& type, std::string_view name)
{
    engine::Component* const component = Find(type, name);
    if (component != nullptr)
    {
        engine::Destroy(component->Object());
        std::erase_if(proxies, [&](const Proxy& proxy) { return proxy.component == component; });
    }
    return component != nullptr;
}

} // namespace Stavix
