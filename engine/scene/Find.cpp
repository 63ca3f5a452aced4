/*
 * Searches the loaded scenes depth first through one shared walk, VisitActive, to which each
 * search hands a visitor. A visitor that returns true ends the walk through all levels and scenes;
 * the outcome stays in a variable that it captures by reference. Surviving objects are reached
 * last, in the order of SceneManager::All.
 */
#include "engine/scene/Find.h"

#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

namespace engine
{

namespace
{

/// Visits all active objects, parents before their children, until the visitor has seen enough.
template <class Visitor>
bool VisitActive(SceneObject& object, Visitor& visitor)
{
    // Nothing below an inactive object can be active, so the whole branch is left out.
    if (!object.IsActiveInHierarchy())
    {
        return false;
    }
    if (visitor(object))
    {
        return true;
    }
    for (Transform* child : object.Transform().Children())
    {
        if (VisitActive(child->Object(), visitor))
        {
            return true;
        }
    }
    return false;
}

template <class Visitor>
void VisitActive(Visitor visitor)
{
    for (const Scene* scene : World::Current().Scenes().All())
    {
        for (SceneObject* root : scene->Roots())
        {
            if (VisitActive(*root, visitor))
            {
                return;
            }
        }
    }
}

} // namespace

Ref<SceneObject> FindObject(std::string_view path)
{
    // "Car/Cabin/Seat" splits into "Car", which may stand at any depth, and "Cabin/Seat" for
    // FindChild. Without a slash, substr takes the whole path.
    const std::size_t separator = path.find('/');
    const std::string_view first = path.substr(0, separator);
    SceneObject* found = nullptr;
    VisitActive([&](SceneObject& object) {
        if (object.Name() != first)
        {
            return false;
        }
        if (separator == std::string_view::npos)
        {
            found = &object;
        }
        else if (const Ref<Transform> child =
                     object.Transform().FindChild(path.substr(separator + 1)))
        {
            // An inactive target counts as not found, and the walk goes on to the next object with
            // the first name.
            found = child->Object().IsActiveInHierarchy() ? &child->Object() : nullptr;
        }
        return found != nullptr;
    });
    return found;
}

Ref<SceneObject> FindWithTag(std::string_view tag)
{
    SceneObject* found = nullptr;
    VisitActive([&](SceneObject& object) {
        found = object.Tag() == tag ? &object : nullptr;
        return found != nullptr;
    });
    return found;
}

std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view tag)
{
    std::vector<Ref<SceneObject>> found;
    VisitActive([&](SceneObject& object) {
        if (object.Tag() == tag)
        {
            found.emplace_back(&object);
        }
        // Never true, so that the walk reaches every active object.
        return false;
    });
    return found;
}

} // namespace engine
