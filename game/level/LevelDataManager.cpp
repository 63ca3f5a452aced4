/*
 * Finds level files and templates by path, builds a level from its placements and swaps the
 * player's vehicle. LoadLevel remembers the data, clears the old elements and places a copy of a
 * template for each placement; ReloadVehicle later takes the car's placement from that remembered
 * data. Paths that end in the car suffix stand for whichever vehicle is selected, so they are
 * resolved at the time of placing. Other templates are kept by path after the first load.
 */
#include "game/level/LevelDataManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelElement.h"
#include "game/level/LevelElementManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/saving/BinaryDataObject.h"

using VorurazIvoz::Levels::LevelData;
using VorurazIvoz::Levels::LevelElementParameters;
using VorurazIvoz::Levels::LevelSettings;

namespace
{

const std::string carSuffix = "/Car";
const std::string templateFolder = "Moldins/PerLevel/";
const std::string vehicleFolder = "Vehicles/";
const std::string levelFolder = "Levels";
const std::string stepFolder = levelFolder + "/steps";

using engine::NameOf;

std::string FolderOf(GameMode mode)
{
    return levelFolder + "/" + NameOf(mode);
}

/// The names of the level files in a folder, in order.
std::vector<std::string> ListLevels(const std::string& folder)
{
    std::vector<std::string> names;
    for (const engine::Ref<BinaryDataObject>& file :
         engine::Resources::LoadFolder<BinaryDataObject>(folder))
    {
        names.push_back(file->Name());
    }
    return names;
}

/// Some elements are left out on slow devices.
bool IsLeftOut(const VorurazIvoz::Levels::LevelElementSerializable& placement)
{
    // Without parameters or without this key the element is placed on every device. A device of
    // exactly the named class leaves it out too.
    const engine::Value* fastest =
        placement.ElementParameters != nullptr
            ? placement.ElementParameters->Find(LevelElementParameters::MinimumPerformanceClass)
            : nullptr;
    return fastest != nullptr && Performance::DevicePerformance::Instance().ClassSlowerEqual(
                                     fastest->Or(Performance::DevicePerformanceClass::None));
}

} // namespace

LevelDataManager& LevelDataManager::Instance()
{
    return engine::OnePerWorld([] { return new LevelDataManager; });
}

bool LevelDataManager::IsCarPath(const std::string& elementID)
{
    // The slash belongs to the suffix: a path ending in /Car matches, one ending in /RaceCar does
    // not.
    return elementID.ends_with(carSuffix);
}

std::string LevelDataManager::VehiclePath()
{
    const Settings::LevelSettings& settings = GameSettings::Instance().levelSettings;
    const auto pathFor = [&](GameDifficulty difficulty) {
        return vehicleFolder + NameOf(settings.VehicleType()) + "/" + NameOf(difficulty) +
               carSuffix;
    };
    // Most vehicles are the same for every difficulty.
    const std::string own = pathFor(settings.GameDifficulty());
    // The folder is added only for the test, because FindTemplate puts it in front of the returned
    // path itself. The path for Normal is returned without a test; if its template is missing,
    // FindTemplate logs that.
    return engine::Templates::Exists(templateFolder + own) ? own : pathFor(GameDifficulty::Normal);
}

std::shared_ptr<LevelData> LevelDataManager::GetLevelData(const std::string& levelName,
                                                          GameMode mode, bool loadStep) const
{
    // Steps share one folder for all modes, so mode has no effect when loadStep is set.
    return LoadData<LevelData>((loadStep ? stepFolder : FolderOf(mode)) + "/" + levelName);
}

std::vector<std::string> LevelDataManager::GetLevelList(GameMode gameMode, bool showSteps) const
{
    std::vector<std::string> levels = ListLevels(FolderOf(gameMode));
    if (showSteps)
    {
        const std::vector<std::string> steps = ListLevels(stepFolder);
        // Appended at the end, so the indexes of the main levels stay the same: with ten levels
        // the first step gets index 10.
        levels.insert(levels.end(), steps.begin(), steps.end());
    }
    return levels;
}

std::shared_ptr<LevelSettings> LevelDataManager::LoadLevel(
    const std::shared_ptr<LevelData>& levelData)
{
    // Stored even when null, after which ReloadVehicle has nothing to place. In that case the
    // elements already standing are left alone and neither loading event is raised.
    LastLoadedLevelData = levelData;
    if (levelData == nullptr)
    {
        return nullptr;
    }
    LevelLoadingStarted();
    // Must come before the placing, or the new elements would be cleared along with the old.
    LevelElementManager::Instance().ClearElements();
    for (const auto& [path, placements] : levelData->Elements)
    {
        for (const std::shared_ptr<Placement>& placement : placements)
        {
            if (placement != nullptr && !IsLeftOut(*placement))
            {
                // The result is not needed: an element whose template is missing is logged and
                // skipped, and the rest of the level still loads.
                Place(path, placement);
            }
        }
    }
    LevelLoadingFinished();
    return levelData->Settings;
}

engine::Ref<LevelElement> LevelDataManager::LoadLevelElement(const std::string& path)
{
    // There is no stored placement here, so the element gets a default transform and empty
    // parameters.
    return Place(path, std::make_shared<Placement>());
}

engine::Ref<engine::SceneObject> LevelDataManager::FindTemplate(const std::string& path)
{
    const auto load = [](const std::string& templatePath) {
        const engine::Ref<engine::SceneObject> found =
            engine::Templates::Load(templateFolder + templatePath);
        if (found == nullptr)
        {
            engine::LogWarning("Element not found at " + templatePath);
        }
        return found;
    };
    if (IsCarPath(path))
    {
        // Not kept in elementInstances, since the same path means another template once vehicle or
        // difficulty changes.
        return load(VehiclePath());
    }
    const auto known = elementInstances.find(path);
    // A failed load is kept as well, so a missing template is searched for and reported here only
    // once per path.
    return known != elementInstances.end() ? known->second : elementInstances[path] = load(path);
}

engine::Ref<LevelElement> LevelDataManager::Place(const std::string& path,
                                                  const std::shared_ptr<Placement>& placement)
{
    return PlaceCopy(FindTemplate(path), path, placement);
}

engine::Ref<LevelElement> LevelDataManager::PlaceCopy(
    const engine::Ref<engine::SceneObject>& original, const std::string& path,
    const std::shared_ptr<Placement>& placement)
{
    // The template itself has to carry a LevelElement, because the copy is handled through that
    // component from here on.
    if (original == nullptr || original->GetComponent<LevelElement>() == nullptr)
    {
        engine::LogWarning("Element instance not found " + path);
        return {};
    }
    const engine::Ref<LevelElement> element =
        engine::Instantiate(*original).GetComponent<LevelElement>();
    // Set before the parameters and outside the guard, so that DestroyVehicle can recognise a car
    // by its path even if its parameters fail.
    element->elementPath = path;
    // An element with bad parameters is shown as its template is, and the level goes on.
    engine::World::Guard(*element, [&] { element->SetElementSerializable(placement); });
    return element;
}

// Places the selected vehicle where the last loaded level had its car, using the first placement
// under a car path. The present vehicle is not removed here; DestroyVehicle does that.
engine::Ref<LevelElement> LevelDataManager::ReloadVehicle()
{
    if (LastLoadedLevelData == nullptr)
    {
        return {};
    }
    for (const auto& [path, placements] : LastLoadedLevelData->Elements)
    {
        if (IsCarPath(path) && !placements.empty())
        {
            // The copy is given the path of the selected vehicle, not the one from the level file;
            // both end in the car suffix.
            return PlaceCopy(FindTemplate(path), VehiclePath(), placements.front());
        }
    }
    return {};
}

void LevelDataManager::DestroyVehicle()
{
    for (const engine::Ref<LevelElement>& element : LevelElementManager::Instance().Elements())
    {
        if (element != nullptr && IsCarPath(element->elementPath))
        {
            DestroyLevelElement(*element);
            // Only the first car found is destroyed. Leaving at once also avoids going on through
            // a list that the destruction may change.
            return;
        }
    }
}

void LevelDataManager::DestroyLevelElement(LevelElement& element)
{
    engine::Destroy(element.Object());
}
