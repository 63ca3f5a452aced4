#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Scene.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// A scene load or unload that was asked for; routines can wait for it.
class SceneOperation
{
public:
    bool IsDone() const { return isDone; }

    /// 0 to 1.
    float Progress() const { return isDone ? 1.0f : 0.0f; }

private:
    friend class SceneManager;

    bool isDone = false;
};

/// Loads and unloads scenes. What is asked for within a frame happens, in that order, at the start
/// of the next one.
class SceneManager
{
public:
    SceneManager();
    ~SceneManager();

    /// Replaces all scenes; only objects that are kept across scenes survive.
    std::shared_ptr<SceneOperation> Load(std::string name);

    /// Adds a scene to those that are loaded.
    std::shared_ptr<SceneOperation> LoadAdditive(std::string name);

    /// Replaces the scene that was last loaded whole, and keeps those that were added.
    std::shared_ptr<SceneOperation> Exchange(std::string name);

    std::shared_ptr<SceneOperation> Unload(std::string name);

    /// The scene that was last loaded whole.
    const std::string& CurrentName() const { return currentName; }

    /// A loaded scene, or null.
    Ref<Scene> Find(std::string_view name) const;

    /// A new scene without objects, beside those that are loaded.
    Scene& CreateEmpty(std::string name);

    /// Where new objects go.
    Scene& Active();

    /// The objects that outlive their scenes.
    Scene& Surviving() { return *surviving; }

    /// All loaded scenes, the surviving objects last.
    std::vector<Scene*> All() const;

    /// The scene's objects exist and their creation calls have run; no first-frame call has.
    Event<const std::string&> SceneLoaded;

private:
    friend class World;

    enum class Action
    {
        Replace,
        Exchange,
        Add,
        Remove
    };

    struct Request
    {
        Action action;
        std::string name;
        std::shared_ptr<SceneOperation> operation;
    };

    std::shared_ptr<SceneOperation> Ask(Action action, std::string name);
    void RunRequests();
    void DestroyScene(Scene& scene);
    void DestroyScene(const std::string& name);
    void Build(const std::string& name);

    std::vector<std::unique_ptr<Scene>> scenes;
    std::unique_ptr<Scene> surviving;
    std::vector<Request> requests;
    std::string currentName;
    Scene* target = nullptr; ///< the scene that is being built
};

} // namespace engine
