#pragma once

#include "engine/core/Ref.h"

#include <utility>
#include <vector>

namespace engine
{
class SceneObject;
}
class LevelElement;
class NestedLevelElement;

/// Knows all elements that levels and sceneries have placed.
class LevelElementManager
{
public:
    using ObjectPair =
        std::pair<engine::Ref<engine::SceneObject>, engine::Ref<engine::SceneObject>>;

    static LevelElementManager& Instance();

    void RegisterClient(LevelElement& element);
    void RegisterClient(NestedLevelElement& element);
    void RemoveClient(LevelElement& element);
    void RemoveClient(NestedLevelElement& element);

    const std::vector<engine::Ref<LevelElement>>& Elements() const { return elements; }

    /// The elements on active objects, registered or not.
    std::vector<engine::Ref<LevelElement>> GetAllElements() const;

    /// Destroys all of these at once, and empties a list that may hold them.
    void DestroyElements(std::vector<engine::Ref<LevelElement>>& list);
    void ClearElements() { DestroyElements(elements); }

    /// Destroys what belongs to the scenery at the end of the frame.
    void ClearScenery();

    /// For whoever edits levels: elements that stand in each other, or in the same place.
    std::vector<ObjectPair> GetIntersections() const;
    std::vector<ObjectPair> GetDuplicates() const;

private:
    std::vector<engine::Ref<LevelElement>> elements;
    std::vector<engine::Ref<NestedLevelElement>> sceneryElements;
};
