/*
 * Queues what is asked for and carries it out in RunRequests, which destroys scenes, builds new
 * ones and marks each operation as done. While a scene is being built, `target` points to it and
 * Active sends new objects there; at other times the scene named by currentName comes first. The
 * scene of surviving objects stands apart from `scenes`, so replacing all scenes leaves it alone.
 */
#include "engine/scene/SceneManager.h"

#include "engine/core/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SceneReader.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{

SceneManager::SceneManager() : surviving(std::make_unique<Scene>("surviving objects")) {}

SceneManager::~SceneManager() = default;

std::shared_ptr<SceneOperation> SceneManager::Load(std::string name)
{
    return Ask(Action::Replace, std::move(name));
}

std::shared_ptr<SceneOperation> SceneManager::LoadAdditive(std::string name)
{
    return Ask(Action::Add, std::move(name));
}

std::shared_ptr<SceneOperation> SceneManager::Exchange(std::string name)
{
    return Ask(Action::Exchange, std::move(name));
}

std::shared_ptr<SceneOperation> SceneManager::Unload(std::string name)
{
    return Ask(Action::Remove, std::move(name));
}

std::shared_ptr<SceneOperation> SceneManager::Ask(Action action, std::string name)
{
    // The queue and the caller share the operation, which is how the caller sees isDone change
    // later.
    return requests.emplace_back(action, std::move(name), std::make_shared<SceneOperation>())
        .operation;
}

Ref<Scene> SceneManager::Find(std::string_view name) const
{
    const auto found = std::find_if(scenes.begin(), scenes.end(),
                                    [&](const auto& scene) { return scene->Name() == name; });
    return found == scenes.end() ? Ref<Scene>() : Ref<Scene>(found->get());
}

Scene& SceneManager::CreateEmpty(std::string name)
{
    return *scenes.emplace_back(std::make_unique<Scene>(std::move(name)));
}

Scene& SceneManager::Active()
{
    if (target != nullptr)
    {
        return *target;
    }
    if (const Ref<Scene> main = Find(currentName))
    {
        return *main;
    }
    // Without a scene of that name the first in the list serves, and without any an empty one is
    // made, so the caller gets a scene in every case.
    return scenes.empty() ? CreateEmpty(currentName) : *scenes.front();
}

std::vector<Scene*> SceneManager::All() const
{
    std::vector<Scene*> all;
    for (const std::unique_ptr<Scene>& scene : scenes)
    {
        all.push_back(scene.get());
    }
    all.push_back(surviving.get());
    return all;
}

void SceneManager::RunRequests()
{
    // What a loaded scene asks for on its creation waits for the next frame.
    const std::vector<Request> due = std::exchange(requests, {});
    for (const Request& request : due)
    {
        switch (request.action)
        {
        case Action::Replace:
            while (!scenes.empty())
            {
                DestroyScene(*scenes.front());
            }
            currentName = request.name;
            break;
        case Action::Exchange:
            // With "A" current and "B" asked for, the name becomes "B" first, then "A" is
            // destroyed; other scenes stay.
            DestroyScene(std::exchange(currentName, request.name));
            break;
        case Action::Remove:
            DestroyScene(request.name);
            break;
        case Action::Add:
            break;
        }
        if (request.action != Action::Remove)
        {
            Build(request.name);
        }
        // Also set when there was no scene of that name to unload.
        request.operation->isDone = true;
    }
}

void SceneManager::DestroyScene(const std::string& name)
{
    if (const Ref<Scene> scene = Find(name))
    {
        DestroyScene(*scene);
    }
}

void SceneManager::DestroyScene(Scene& scene)
{
    // Remove has to take the object out of the roots, or this loop would not end. Taking the front
    // anew each time allows for the list changing meanwhile.
    while (!scene.roots.empty())
    {
        World::Current().Remove(*scene.roots.front());
    }
    std::erase_if(
        scenes, [&](const std::unique_ptr<Scene>& candidate) { return candidate.get() == &scene; });
}

void SceneManager::Build(const std::string& name)
{
    Scene& scene = CreateEmpty(name);
    target = &scene;
    const std::vector<SceneObject*> roots = SceneReader::ReadScene(name);
    // The whole scene is read before the first creation call runs. The target is held until those
    // calls are over, so that what they create joins this scene.
    SceneObject::AwakenAll(roots);
    target = nullptr;
    RunGuarded("a scene has been loaded", [&] { SceneLoaded(name); });
}

} // namespace engine
