/*
 * Builds a scenery out of a data file: it reads the file, removes the nested elements that stand
 * in the world and puts copies of templates in their place. Loading by name and EnsureScenery both
 * end in the LoadScenery that takes data, which raises the two events around the change and calls
 * Place for each element path. The list of current elements is filled by Place, emptied by the
 * next load and kept up to date by DestroySceneryElement.
 */
#include "game/level/SceneryDataManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "game/level/NestedLevelElement.h"
#include "game/saving/BinaryDataObject.h"

namespace
{

// Has no slash at the end, since LoadFolder gets it as it is and GetSceneryData adds one. The
// template folder does end in a slash: the path "Cone" becomes "Moldins/Common/Cone".
const std::string sceneryFolder = "Sceneries";
const std::string templateFolder = "Moldins/Common/";

} // namespace

namespace VorurazIvoz::Levels
{

void ScenerySettings::Describe(engine::TypeBuilder<ScenerySettings>& type)
{
    type.Property("Name", &ScenerySettings::Name)
        .Property("SceneryParameters", &ScenerySettings::SceneryParameters);
}

void SceneryData::Describe(engine::TypeBuilder<SceneryData>& type)
{
    type.Property("Settings", &SceneryData::Settings).Property("Elements", &SceneryData::Elements);
}

} // namespace VorurazIvoz::Levels

SceneryDataManager& SceneryDataManager::Instance()
{
    return engine::OnePerWorld([] { return new SceneryDataManager; });
}

std::shared_ptr<SceneryDataManager::SceneryData> SceneryDataManager::GetSceneryData(
    const std::string& sceneryName) const
{
    const auto data = LoadData<SceneryData>(sceneryFolder + "/" + sceneryName);
    if (data != nullptr && data->Settings != nullptr)
    {
        // The name asked for replaces whatever name the file holds.
        data->Settings->Name = sceneryName;
    }
    return data;
}

std::shared_ptr<SceneryDataManager::ScenerySettings> SceneryDataManager::LoadScenery(
    const std::string& sceneryName)
{
    engine::LogInfo("Loading Scenery " + sceneryName);
    return LoadScenery(GetSceneryData(sceneryName));
}

void SceneryDataManager::EnsureScenery(const std::string& sceneryName)
{
    if (lastLoadedScenery != sceneryName)
    {
        // Kept before loading, so a scenery without data is not tried again on every call with the
        // same name.
        lastLoadedScenery = sceneryName;
        LoadScenery(sceneryName);
    }
}

std::shared_ptr<SceneryDataManager::ScenerySettings> SceneryDataManager::LoadScenery(
    const std::shared_ptr<SceneryData>& sceneryData)
{
    // Comes before the event and the clearing, so that missing data leaves the present scenery
    // standing and listeners hear of no start.
    if (sceneryData == nullptr)
    {
        return nullptr;
    }
    SceneryLoadingStarted();
    currentLevelElements.clear();
    // Goes through the elements found in the world, not just the list, so those that Place did not
    // make are removed too. They go before the new ones are placed, or this search would find the
    // new ones as well.
    for (const engine::Ref<NestedLevelElement>& element : GetAllElements())
    {
        if (element != nullptr) // it may have stood within one that is gone
        {
            engine::DestroyNow(element->Object());
        }
    }
    for (const auto& [path, placements] : sceneryData->Elements)
    {
        Place(path, placements);
    }
    SceneryLoadingFinished();
    return sceneryData->Settings;
}

void SceneryDataManager::Place(
    const std::string& path,
    const std::vector<std::shared_ptr<VorurazIvoz::Levels::LevelElementSerializable>>& placements)
{
    // The template is loaded once for a path and copied for each placement. If it is missing or
    // has no NestedLevelElement, the whole path is skipped and the other paths go on.
    const engine::Ref<engine::SceneObject> original =
        engine::Templates::Load(templateFolder + path);
    if (original == nullptr)
    {
        engine::LogWarning("Scenery element not found");
    }
    if (original == nullptr || original->GetComponent<NestedLevelElement>() == nullptr)
    {
        engine::LogWarning("Element type from scenery data does not exist: " + path);
        return;
    }
    for (const auto& placement : placements)
    {
        if (placement != nullptr)
        {
            const engine::Ref<NestedLevelElement> element =
                engine::Instantiate(*original).GetComponent<NestedLevelElement>();
            // Set before the placement is applied, so the element already knows its path by then.
            element->elementPath = path;
            engine::World::Guard(*element, [&] { element->SetElementSerializable(placement); });
            currentLevelElements.push_back(element);
        }
    }
}

std::vector<engine::Ref<NestedLevelElement>> SceneryDataManager::GetAllElements() const
{
    return engine::FindAll<NestedLevelElement>();
}

void SceneryDataManager::DestroySceneryElement(NestedLevelElement& element)
{
    // Taken off the list first, so that no reference to the destroyed element stays there.
    std::erase(currentLevelElements, engine::Ref<NestedLevelElement>(&element));
    engine::Destroy(element.Object());
}

std::vector<std::string> SceneryDataManager::GetSceneryList() const
{
    std::vector<std::string> names;
    for (const auto& file : engine::Resources::LoadFolder<BinaryDataObject>(sceneryFolder))
    {
        names.push_back(file->Name());
    }
    return names;
}
