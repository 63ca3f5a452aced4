#pragma once

#include "engine/core/Component.h"
#include "engine/core/Type.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{

class Scene;
class World;

/// A thing in a scene: a name, a place and the components that make it what it is.
class SceneObject final : public Referable
{
public:
    /// Creates an object at the root of the current scene, or below a parent.
    static SceneObject& Create(std::string name, engine::Transform* parent = nullptr);

    /// For whoever builds objects from a description or a copy: creates one whose components get no
    /// call before Awaken, so that all their fields can be set first.
    static SceneObject& CreateSleeping(std::string name, engine::Transform* parent,
                                       bool asTemplate);
    Component& AttachSleeping(const Type& type);
    void Awaken();
    static void AwakenAll(std::span<SceneObject* const> objects);

    ~SceneObject() override;

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

    const std::string& Tag() const { return tag; }
    void SetTag(std::string newTag) { tag = std::move(newTag); }

    /// The layer's number, 0 to 31.
    int Layer() const { return layer; }
    void SetLayer(int newLayer);
    void SetLayerWithChildren(int newLayer);

    /// The object's own switch, and whether it and all its parents are on.
    bool IsActive() const { return isActive; }
    bool IsActiveInHierarchy() const { return isActiveInHierarchy; }

    /// The calls of the components that are switched on or off run before this returns.
    void SetActive(bool active);

    engine::Transform& Transform() const { return *transform; }

    /// The scene that the object belongs to; null for a template.
    Ref<engine::Scene> Scene() const;

    /// Adds a component with the companions it needs. On an active object its OnCreate and OnEnable
    /// run before this returns.
    template <class T>
    T& AddComponent()
    {
        return static_cast<T&>(AddComponent(TypeOf<T>()));
    }
    Component& AddComponent(const Type& type);

    template <class T>
    Ref<T> GetComponent() const
    {
        return Ref<T>(Cast<T>(FindComponent(TypeIndex::Of<T>())));
    }

    template <class T>
    Ref<T> GetComponentInChildren(bool includeInactive = false) const
    {
        return Ref<T>(Cast<T>(FindInChildren(TypeIndex::Of<T>(), includeInactive)));
    }

    template <class T>
    Ref<T> GetComponentInParent() const
    {
        return Ref<T>(Cast<T>(FindInParents(TypeIndex::Of<T>())));
    }

    template <class T>
    std::vector<Ref<T>> GetComponents() const
    {
        std::vector<Component*> found;
        CollectComponents(TypeIndex::Of<T>(), found);
        return CastAll<T>(found);
    }

    template <class T>
    std::vector<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const
    {
        std::vector<Component*> found;
        CollectInChildren(TypeIndex::Of<T>(), includeInactive, found);
        return CastAll<T>(found);
    }

    /// All components, in the order in which they were added; the transform comes first.
    std::vector<Component*> Components() const;

    /// Calls a described method on every component that has it. Without a receiver an error is
    /// logged, unless that is allowed.
    void SendMessage(std::string_view methodName, const Value& argument, bool needsReceiver = true);
    void SendMessage(std::string_view methodName);

    /// Lets the object, which must be a root, outlive its scene.
    void KeepAcrossScenes();

    /// Does something with each living component of the object.
    template <class Visitor>
    void ForEachComponent(Visitor visitor)
    {
        // By index: the visitor may add components, which it then sees as well.
        for (std::size_t index = 0; index < components.size(); ++index)
        {
            if (!IsDead(*components[index]))
            {
                visitor(*components[index]);
            }
        }
    }

private:
    friend class Component;
    friend class SceneManager;
    friend class engine::Transform;
    friend class World;

    explicit SceneObject(std::string newName);

    template <class T>
    static T* Cast(Component* component)
    {
        if constexpr (requires { static_cast<T*>(component); })
        {
            return static_cast<T*>(component);
        }
        else
        {
            return dynamic_cast<T*>(component);
        }
    }

    template <class T>
    static std::vector<Ref<T>> CastAll(const std::vector<Component*>& found)
    {
        std::vector<Ref<T>> result;
        result.reserve(found.size());
        for (Component* component : found)
        {
            result.emplace_back(Cast<T>(component));
        }
        return result;
    }

    Component* FindComponent(int typeIndex) const;
    Component* FindInChildren(int typeIndex, bool includeInactive) const;
    Component* FindInParents(int typeIndex) const;
    void CollectComponents(int typeIndex, std::vector<Component*>& found) const;
    void CollectInChildren(int typeIndex, bool includeInactive,
                           std::vector<Component*>& found) const;

    /// Works out anew which of these objects are active in their hierarchy, descendants included,
    /// and then runs the calls due: all of them see the others as they are now.
    static void RefreshActivity(std::span<SceneObject* const> roots);
    void CollectActivityChanges(bool parentIsActive, std::vector<SceneObject*>& changed);

    /// Marks this object and its living descendants, and adds them to the list.
    void MarkDestroyed(std::vector<SceneObject*>& family);

    void EndSleep();
    void MoveToScene(engine::Scene* newScene);
    static bool IsDead(const Component& component) { return component.isDestroyed; }

    std::string name;
    std::string tag;
    int layer = 0;
    bool isActive = true;
    bool isActiveInHierarchy = false;
    bool isTemplate = false; ///< its components are never called and never found
    bool isDestroyed = false;
    bool isSleeping = false; ///< still being built
    engine::Transform* transform = nullptr;
    engine::Scene* scene = nullptr;

    /// Destroyed components stay here until the frame ends.
    std::vector<std::unique_ptr<Component>> components;
};

template <class T>
Ref<T> Component::GetComponent() const
{
    return object->GetComponent<T>();
}

template <class T>
Ref<T> Component::GetComponentInChildren(bool includeInactive) const
{
    return object->GetComponentInChildren<T>(includeInactive);
}

template <class T>
Ref<T> Component::GetComponentInParent() const
{
    return object->GetComponentInParent<T>();
}

template <class T>
std::vector<Ref<T>> Component::GetComponents() const
{
    return object->GetComponents<T>();
}

template <class T>
std::vector<Ref<T>> Component::GetComponentsInChildren(bool includeInactive) const
{
    return object->GetComponentsInChildren<T>(includeInactive);
}

template <class T>
bool TypeIndex::Test(const Component& component)
{
    return dynamic_cast<const T*>(&component) != nullptr;
}

} // namespace engine
