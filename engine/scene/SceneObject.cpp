/*
 * Builds the object tree and keeps track of which objects are active. Objects and components are
 * made asleep, so that a whole tree can be put together before its creation calls run; Awaken ends
 * the sleep. Waking and SetActive both go through RefreshActivity, which first settles
 * isActiveInHierarchy for the objects concerned and then tells their components. Dead components
 * may still stand in `components`, so the searches pass over them by IsDead.
 */
#include "engine/scene/SceneObject.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{

SceneObject::SceneObject(std::string newName) : name(std::move(newName)) {}

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string name, engine::Transform* parent)
{
    SceneObject& object = CreateSleeping(std::move(name), parent, false);
    object.Awaken();
    return object;
}

// Checks the parent before anything is made, so that this throw leaves nothing behind. The world
// owns the new object; the caller gets only a reference.
SceneObject& SceneObject::CreateSleeping(std::string name, engine::Transform* parent,
                                         bool asTemplate)
{
    if (parent != nullptr && !IsAlive(parent->Life()))
    {
        ThrowMissingReference("engine::SceneObject");
    }
    World& world = World::Current();
    SceneObject& object = world.Own(std::unique_ptr<SceneObject>(new SceneObject(std::move(name))));
    object.isSleeping = true;
    // Set before AttachSleeping, which reads it to decide whether to register the component with
    // the world. A template belongs to no scene.
    object.isTemplate = asTemplate;
    object.scene = asTemplate ? nullptr : &world.Scenes().Active();
    object.transform =
        static_cast<engine::Transform*>(&object.AttachSleeping(TypeOf<engine::Transform>()));
    object.transform->Attach(parent);
    return object;
}

void SceneObject::Awaken()
{
    SceneObject* const awakened[] = {this};
    AwakenAll(awakened);
}

// Ends the sleep of all trees before RefreshActivity calls the first component, so that one woken
// early finds the other objects awake too.
void SceneObject::AwakenAll(std::span<SceneObject* const> objects)
{
    for (SceneObject* object : objects)
    {
        object->EndSleep();
    }
    RefreshActivity(objects);
}

void SceneObject::EndSleep()
{
    isSleeping = false;
    for (engine::Transform* child : transform->Children())
    {
        child->Object().EndSleep();
    }
}

void SceneObject::SetLayer(int newLayer)
{
    // A layer of 40 becomes 31, and -1 becomes 0.
    layer = std::clamp(newLayer, 0, Layers::count - 1);
    transform->ReportMove(); // whoever watches the place sorts by layer as well
}

void SceneObject::SetLayerWithChildren(int newLayer)
{
    SetLayer(newLayer);
    for (engine::Transform* child : transform->Children())
    {
        child->Object().SetLayerWithChildren(newLayer);
    }
}

void SceneObject::SetActive(bool active)
{
    if (isActive == active)
    {
        return;
    }
    isActive = active;
    SceneObject* const changed[] = {this};
    RefreshActivity(changed);
}

Ref<engine::Scene> SceneObject::Scene() const
{
    return scene;
}

// Changes only the scene pointers of the tree. The lists of roots are for the caller to update, as
// KeepAcrossScenes does.
void SceneObject::MoveToScene(engine::Scene* newScene)
{
    scene = newScene;
    for (engine::Transform* child : transform->Children())
    {
        child->Object().MoveToScene(newScene);
    }
}

void SceneObject::KeepAcrossScenes()
{
    // A template has no scene and is turned away here as well.
    if (transform->Parent() != nullptr || scene == nullptr)
    {
        LogWarning("only an object without a parent can outlive its scene: " + name);
        return;
    }
    engine::Scene& surviving = World::Current().Scenes().Surviving();
    if (scene != &surviving)
    {
        std::erase(scene->roots, this);
        surviving.roots.push_back(this);
        MoveToScene(&surviving);
    }
}

// Works in two steps because component calls may switch objects or change the tree: first the new
// states are settled throughout, then the components hear of them, parents before their children.
void SceneObject::RefreshActivity(std::span<SceneObject* const> roots)
{
    std::vector<SceneObject*> changed;
    for (SceneObject* root : roots)
    {
        const Ref<engine::Transform> parent = root->transform->Parent();
        root->CollectActivityChanges(parent == nullptr || parent->Object().isActiveInHierarchy,
                                     changed);
    }
    for (SceneObject* object : changed)
    {
        object->ForEachComponent([object](Component& component) {
            // Read anew for each component, since an earlier call may have switched the object
            // meanwhile.
            if (object->isActiveInHierarchy)
            {
                component.Awaken();
            }
            else
            {
                component.RefreshSwitch();
                component.StopAllRoutines();
            }
        });
    }
}

void SceneObject::CollectActivityChanges(bool parentIsActive, std::vector<SceneObject*>& changed)
{
    const bool nowActive = parentIsActive && isActive && !isTemplate && !isSleeping && !isDestroyed;
    // An unchanged state ends the descent, since the objects below depend on it. Under an inactive
    // parent, SetActive(true) therefore stops here, and the object follows once its parent becomes
    // active.
    if (nowActive == isActiveInHierarchy)
    {
        return;
    }
    isActiveInHierarchy = nowActive;
    changed.push_back(this);
    for (engine::Transform* child : transform->Children())
    {
        child->Object().CollectActivityChanges(nowActive, changed);
    }
}

// Only marks and collects, parents before their children. A child that was marked earlier is left
// out with all below it, so that it does not enter a second family.
void SceneObject::MarkDestroyed(std::vector<SceneObject*>& family)
{
    isDestroyed = true;
    family.push_back(this);
    for (engine::Transform* child : transform->Children())
    {
        if (!child->Object().isDestroyed)
        {
            child->Object().MarkDestroyed(family);
        }
    }
}

// Makes a component without waking it and without adding its companions. It throws when the object
// is gone or the type cannot be created. The component keeps the address of the type, which must
// therefore outlive it.
Component& SceneObject::AttachSleeping(const Type& type)
{
    if (!IsAlive(Life()))
    {
        ThrowMissingReference("engine::SceneObject");
    }
    if (!type.component || type.component->create == nullptr)
    {
        throw std::invalid_argument(type.FullName() + " cannot be added to an object");
    }
    Component& component = *components.emplace_back(type.component->create());
    component.object = this;
    component.type = &type;
    if (!isTemplate)
    {
        World::Current().Register(component);
    }
    return component;
}

Component& SceneObject::AddComponent(const Type& type)
{
    if (!type.component)
    {
        throw std::invalid_argument(type.FullName() + " is not a component");
    }
    // Companions come first, each bringing its own, so that on an active object they are awake
    // before the new component is. A living component whose type is derived from the companion's
    // serves as well.
    for (const TypeGetter companion : type.component->companions)
    {
        const bool isThere =
            std::any_of(components.begin(), components.end(), [&](const auto& component) {
                return !IsDead(*component) && component->type->IsA(companion());
            });
        if (!isThere)
        {
            AddComponent(companion());
        }
    }
    Component& component = AttachSleeping(type);
    if (isActiveInHierarchy)
    {
        component.Awaken();
    }
    return component;
}

// Returns a list of its own, so adding components while walking it does not disturb the walk.
std::vector<Component*> SceneObject::Components() const
{
    std::vector<Component*> living;
    for (const std::unique_ptr<Component>& component : components)
    {
        if (!IsDead(*component))
        {
            living.push_back(component.get());
        }
    }
    return living;
}

Component* SceneObject::FindComponent(int typeIndex) const
{
    for (const std::unique_ptr<Component>& component : components)
    {
        if (!IsDead(*component) && component->type->Answers(typeIndex, *component))
        {
            return component.get();
        }
    }
    return nullptr;
}

Component* SceneObject::FindInChildren(int typeIndex, bool includeInactive) const
{
    // Templates are never active in the hierarchy, so without the exception a search inside one
    // would find nothing.
    if (!includeInactive && !isActiveInHierarchy && !isTemplate)
    {
        return nullptr;
    }
    if (Component* own = FindComponent(typeIndex))
    {
        return own;
    }
    for (const engine::Transform* child : transform->Children())
    {
        if (Component* found = child->Object().FindInChildren(typeIndex, includeInactive))
        {
            return found;
        }
    }
    return nullptr;
}

Component* SceneObject::FindInParents(int typeIndex) const
{
    // Starts at the object itself and looks at inactive objects too.
    for (const engine::Transform* place = transform; place != nullptr;
         place = place->Parent().Get())
    {
        if (Component* found = place->Object().FindComponent(typeIndex))
        {
            return found;
        }
    }
    return nullptr;
}

void SceneObject::CollectComponents(int typeIndex, std::vector<Component*>& found) const
{
    for (const std::unique_ptr<Component>& component : components)
    {
        if (!IsDead(*component) && component->type->Answers(typeIndex, *component))
        {
            found.push_back(component.get());
        }
    }
}

// Appends to what `found` already holds, the object's own components before those of its children,
// and skips inactive branches by the same rule as FindInChildren.
void SceneObject::CollectInChildren(int typeIndex, bool includeInactive,
                                    std::vector<Component*>& found) const
{
    if (!includeInactive && !isActiveInHierarchy && !isTemplate)
    {
        return;
    }
    CollectComponents(typeIndex, found);
    for (const engine::Transform* child : transform->Children())
    {
        child->Object().CollectInChildren(typeIndex, includeInactive, found);
    }
}

// Looks the method up by name in the type of each component visited, so several may receive one
// message. The argument is passed as a list of one. The error comes once, after all were asked,
// and only when the caller needs a receiver.
void SceneObject::SendMessage(std::string_view methodName, const Value& argument,
                              bool needsReceiver)
{
    bool hasReceiver = false;
    ForEachComponent([&](Component& component) {
        if (const Method* method = component.GetType().FindMethod(methodName))
        {
            hasReceiver = true;
            component.Call(*method, {&argument, 1});
        }
    });
    if (!hasReceiver && needsReceiver)
    {
        LogError("no component of " + name + " has a method named " + std::string(methodName));
    }
}

void SceneObject::SendMessage(std::string_view methodName)
{
    // Receivers still get one argument, an empty Value.
    SendMessage(methodName, Value());
}

} // namespace engine
