#pragma once

#include "engine/core/Quaternion.h"
#include "engine/scene/SceneObject.h"

#include <string_view>
#include <vector>

/// Finding, copying and destroying objects in all loaded scenes. Searches see active objects only,
/// surviving ones included, templates never.
namespace engine
{

class WorldSearch
{
public:
    static Component* First(int typeIndex);
    static std::vector<Component*> All(int typeIndex, bool includeInactive);
};

/// The first component of a class or interface; null when there is none. Costs next to nothing.
template <class T>
Ref<T> Find()
{
    return Ref<T>(dynamic_cast<T*>(WorldSearch::First(TypeIndex::Of<T>())));
}

template <class T>
std::vector<Ref<T>> FindAll(bool includeInactive = false)
{
    std::vector<Ref<T>> result;
    for (Component* component : WorldSearch::All(TypeIndex::Of<T>(), includeInactive))
    {
        result.emplace_back(dynamic_cast<T*>(component));
    }
    return result;
}

/// An object by name, or by a path of names: "Car/Cabin". Null when there is none.
Ref<SceneObject> FindObject(std::string_view path);

Ref<SceneObject> FindWithTag(std::string_view tag);
std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view tag);

/// Copies an object with all below it; references inside the copy point into the copy. The creation
/// calls run before this returns, where the original is active.
SceneObject& Instantiate(const SceneObject& original, Transform* parent = nullptr);
SceneObject& Instantiate(const SceneObject& original, const Vector3& position,
                         const Quaternion& rotation, Transform* parent = nullptr);

/// Marks for destruction at the end of the frame, or after a time in game seconds.
void Destroy(SceneObject& object, double delay = 0.0);
void Destroy(Component& component, double delay = 0.0);

/// Destroys at once. Code that still runs inside the object goes on safely to its end.
void DestroyNow(SceneObject& object);
void DestroyNow(Component& component);

/// The same for a reference; nothing happens when its target is gone.
template <class T>
void Destroy(const Ref<T>& target, double delay = 0.0)
{
    if (T* living = target.Get())
    {
        Destroy(*living, delay);
    }
}

template <class T>
void DestroyNow(const Ref<T>& target)
{
    if (T* living = target.Get())
    {
        DestroyNow(*living);
    }
}

} // namespace engine
