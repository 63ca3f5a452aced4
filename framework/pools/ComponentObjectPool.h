#pragma once

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "framework/pools/ObjectPool.h"

#include <string>

namespace Stavix
{

/// Components of one class that all live on one object.
template <class T>
class ComponentObjectPool : public ObjectPool<engine::Ref<T>>
{
public:
    using Element = engine::Ref<T>;

    explicit ComponentObjectPool(int initialSize = 0)
        : ComponentObjectPool(
              &engine::SceneObject::Create(std::string(engine::TypeOf<T>().Name()) + "Root"),
              initialSize)
    {
    }

    /// The object that the components live on.
    engine::Ref<engine::SceneObject> Scenode() const { return scenode; }

private:
    ComponentObjectPool(engine::Ref<engine::SceneObject> newScenode, int initialSize)
        : ObjectPool<Element>({[newScenode] { return Element(&newScenode->AddComponent<T>()); },
                               [](const Element& element) { engine::Destroy(element); },
                               {},
                               {}},
                              initialSize),
          scenode(newScenode)
    {
    }

    engine::Ref<engine::SceneObject> scenode;
};

} // namespace Stavix
