#pragma once

#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "framework/pools/ObjectPool.h"
#include "framework/utility/Exceptions.h"

#include <stdexcept>
#include <type_traits>

namespace Stavix
{

/// Copies of one template, as objects or as the component T that they carry.
template <class T = engine::SceneObject>
class MoldinObjectPool : public ObjectPool<engine::Ref<T>>
{
public:
    using Element = engine::Ref<T>;

    /// What to do with copies that are new, handed out, taken back or about to go; may be empty.
    struct Callbacks
    {
        std::function<void(const Element&)> objectCreated;
        std::function<void(const Element&)> willDestroyObject;
        std::function<void(const Element&)> objectTaken;
        std::function<void(const Element&)> objectReturned;
    };

    /// A missing template, or one without a T, is an error.
    explicit MoldinObjectPool(std::string_view resourcePath, engine::Transform* parent = nullptr,
                              Callbacks callbacks = {})
        : MoldinObjectPool(LoadMoldin(resourcePath), parent, std::move(callbacks))
    {
    }

    explicit MoldinObjectPool(engine::Ref<engine::SceneObject> moldin,
                              engine::Transform* parent = nullptr, Callbacks callbacks = {})
        : ObjectPool<Element>(Actions(moldin, parent, std::move(callbacks)))
    {
        if constexpr (!holdsObjects)
        {
            if (moldin != nullptr && ElementOf(*moldin) == nullptr)
            {
                Exceptions::Throw(std::invalid_argument(
                    engine::Format("MoldinObjectPool<{0}> requires component of {0} type attached "
                                   "to moldin. Validate ",
                                   engine::TypeOf<T>().Name())));
            }
        }
    }

private:
    static constexpr bool holdsObjects = std::is_same_v<T, engine::SceneObject>;

    static engine::Ref<engine::SceneObject> LoadMoldin(std::string_view resourcePath)
    {
        const engine::Ref<engine::SceneObject> moldin = engine::Templates::Load(resourcePath);
        if (moldin == nullptr)
        {
            Exceptions::Throw(std::invalid_argument(engine::Format(
                "Resource Load Exception. The resource under {0} can't be found!", resourcePath)));
        }
        return moldin;
    }

    static Element ElementOf(engine::SceneObject& object)
    {
        if constexpr (holdsObjects)
        {
            return &object;
        }
        else
        {
            return object.GetComponent<T>();
        }
    }

    static engine::SceneObject& ObjectOf(const Element& element)
    {
        if constexpr (holdsObjects)
        {
            return *element;
        }
        else
        {
            return element->Object();
        }
    }

    static typename ObjectPool<Element>::Callbacks Actions(engine::Ref<engine::SceneObject> moldin,
                                                           engine::Transform* parent,
                                                           Callbacks callbacks)
    {
        const auto create = [moldin, parent = engine::Ref<engine::Transform>(parent),
                             created = std::move(callbacks.objectCreated)] {
            engine::SceneObject& copy =
                engine::Instantiate(*moldin, engine::Vector3(), engine::Quaternion());
            copy.Transform().SetParent(parent.Get(), false);
            const Element element = ElementOf(copy);
            if (created)
            {
                created(element);
            }
            return element;
        };
        const auto destroy = [willDestroy =
                                  std::move(callbacks.willDestroyObject)](const Element& element) {
            if (element == nullptr)
            {
                return;
            }
            if (willDestroy)
            {
                willDestroy(element);
            }
            engine::Destroy(ObjectOf(element));
        };
        return {create, destroy, std::move(callbacks.objectTaken),
                std::move(callbacks.objectReturned)};
    }
};

} // namespace Stavix
