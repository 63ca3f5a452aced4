/*
 * Keeps one list of level elements and one of scenery elements, which they enter and leave through
 * RegisterClient and RemoveClient. Level elements are destroyed at once, scenery only at the end
 * of the frame, and the two ways of looping over the lists follow from that. The searches for
 * intersections and duplicates share FindPairs and differ in their test and in the elements they
 * look at.
 */
#include "game/level/LevelElementManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/level/LevelElement.h"
#include "game/level/NestedLevelElement.h"

#include <algorithm>

namespace
{

// Searches the whole list first, so registering the same element twice leaves a single entry.
template <class T>
void AddOnce(std::vector<engine::Ref<T>>& list, T& element)
{
    if (std::find(list.begin(), list.end(), &element) == list.end())
    {
        list.emplace_back(&element);
    }
}

// Drops null entries along with the element, so whatever else has died leaves the list on the same
// occasion.
template <class T>
void TakeOut(std::vector<engine::Ref<T>>& list, T& element)
{
    std::erase_if(
        list, [&](const engine::Ref<T>& entry) { return entry == nullptr || entry == &element; });
}

/// All pairs of elements for which the test holds.
template <class Test>
std::vector<LevelElementManager::ObjectPair> FindPairs(
    const std::vector<engine::Ref<LevelElement>>& elements, Test test)
{
    std::vector<LevelElementManager::ObjectPair> pairs;
    for (std::size_t i = 0; i < elements.size(); ++i)
    {
        // Starting behind i gives each pair once and never pairs an element with itself: three
        // elements are tested as 0-1, 0-2 and 1-2. The entries are dereferenced unchecked, so none
        // may be null.
        for (std::size_t j = i + 1; j < elements.size(); ++j)
        {
            if (test(elements[i]->Object(), elements[j]->Object()))
            {
                pairs.emplace_back(&elements[i]->Object(), &elements[j]->Object());
            }
        }
    }
    return pairs;
}

} // namespace

LevelElementManager& LevelElementManager::Instance()
{
    return engine::OnePerWorld([] { return new LevelElementManager; });
}

void LevelElementManager::RegisterClient(LevelElement& element)
{
    AddOnce(elements, element);
}

void LevelElementManager::RegisterClient(NestedLevelElement& element)
{
    AddOnce(sceneryElements, element);
}

void LevelElementManager::RemoveClient(LevelElement& element)
{
    TakeOut(elements, element);
}

void LevelElementManager::RemoveClient(NestedLevelElement& element)
{
    TakeOut(sceneryElements, element);
}

std::vector<engine::Ref<LevelElement>> LevelElementManager::GetAllElements() const
{
    return engine::FindAll<LevelElement>();
}

void LevelElementManager::DestroyElements(std::vector<engine::Ref<LevelElement>>& list)
{
    // The loop below needs this separate list: destroying an element leads to RemoveClient, which
    // erases from the registered elements, and the list passed in may be that very vector.
    std::vector<engine::Ref<LevelElement>> all = GetAllElements();
    // What the level file placed goes even when it is switched off, as taken coins are.
    std::ranges::copy_if(elements, std::back_inserter(all), [](const auto& element) {
        return element != nullptr && !element->elementPath.empty();
    });
    // An active element from a level file is in here twice, once from the search and once from the
    // registered ones. After the first DestroyNow the second entry is null and is skipped.
    for (const engine::Ref<LevelElement>& element : all)
    {
        // One element may stand below another that has gone already.
        if (element != nullptr)
        {
            engine::DestroyNow(element->Object());
        }
    }
    list.clear();
}

void LevelElementManager::ClearScenery()
{
    // Looping over the member itself works because Destroy waits for the end of the frame, so no
    // entry is erased meanwhile.
    for (const engine::Ref<NestedLevelElement>& element : sceneryElements)
    {
        if (element != nullptr)
        {
            engine::Destroy(element->Object());
        }
    }
}

// Looks at the registered elements, also those switched off, while GetDuplicates looks at those on
// active objects.
std::vector<LevelElementManager::ObjectPair> LevelElementManager::GetIntersections() const
{
    return FindPairs(elements, [](engine::SceneObject& a, engine::SceneObject& b) {
        return VorurazIvoz::Util::CalculateObjectBounds(a).Intersects(
            VorurazIvoz::Util::CalculateObjectBounds(b));
    });
}

std::vector<LevelElementManager::ObjectPair> LevelElementManager::GetDuplicates() const
{
    constexpr float samePlace = 0.01f; // m
    return FindPairs(GetAllElements(), [](engine::SceneObject& a, engine::SceneObject& b) {
        // The limit itself is excluded: objects 0.005 m apart are a pair, objects 0.02 m apart are
        // not.
        return Distance(a.Transform().Position(), b.Transform().Position()) < samePlace;
    });
}
