/*
 * Counts how many missions have been passed and keeps the numbers current when the selection or
 * the player's progress changes. MissionCount gathers the events, and each of them leads to a
 * Refresh that loads the records anew and writes the text. The counter for a specified vehicle
 * stands apart: it has its own handlers, also listens to purchases, switches between a locked and
 * an unlocked view, and stores its counts instead of writing them. It has to wait for the level
 * names of the ListManager before it can count.
 */
#include "game/frontend/MissionCounts.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/GarageVehicleTypeID.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/ui/lists/ListManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

namespace
{

using Records = LevelScoreDataManager::Records;

bool IsPassed(const Records::value_type& record)
{
    // Both are needed: stars on a record that is still locked do not count.
    return record->LevelState != LevelState::Locked && record->StarCount > 0;
}

int CountPassed(const Records& records)
{
    return static_cast<int>(std::count_if(records.begin(), records.end(), &IsPassed));
}

Records LoadScores(GameMode mode, VehicleType vehicle)
{
    // The difficulty is always the selected one; only mode and vehicle are the caller's choice.
    return LevelScoreDataManager::Instance().LoadModeScores(
        mode, GameSettings::Instance().levelSettings.GameDifficulty(), vehicle);
}

} // namespace

void MissionCount::Describe(engine::TypeBuilder<MissionCount>& type)
{
    type.Field("title", &MissionCount::title).Field("titleAppendix", &MissionCount::titleAppendix);
}

void MissionCount::OnCreate()
{
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.GameModeChanged.Add(this, &MissionCount::HandleGameModeChanged);
    selection.GameDifficultyChanged.Add(this, &MissionCount::HandleGameDifficultyChanged);
    selection.VehicleTypeChanged.Add(this, &MissionCount::HandleVehicleTypeChanged);
    // The GameManager may come before or after this object. If it is there its event is joined
    // now, else as soon as it reports itself.
    if (GameManager::Instance() != nullptr)
    {
        HandleInstanceInit();
    }
    else
    {
        GameManager::InstanceInit.Add(this, &MissionCount::HandleInstanceInit);
    }
}

void MissionCount::HandleInstanceInit()
{
    // Leaves the event first, so that another InstanceInit cannot add Refresh a second time and
    // make each finished game count twice over.
    GameManager::InstanceInit.Remove(this, &MissionCount::HandleInstanceInit);
    GameManager::Instance()->GameFinished.Add(this, &MissionCount::Refresh);
}

void MissionCount::HandleGameModeChanged(GameMode)
{
    Refresh();
}

void MissionCount::HandleGameDifficultyChanged(GameDifficulty)
{
    Refresh();
}

void MissionCount::HandleVehicleTypeChanged(VehicleType)
{
    Refresh();
}

void MissionCount::Write(int passed, int total)
{
    // Three passed out of ten give "3/10", followed directly by the appendix, which must bring its
    // own space if it needs one.
    title->SetText(std::to_string(passed) + "/" + std::to_string(total) + titleAppendix);
}

void MissionCountForAllGameModes::Describe(engine::TypeBuilder<MissionCountForAllGameModes>& type)
{
    type.Base<MissionCount>();
}

void MissionCountForAllGameModes::Refresh()
{
    int passed = 0;
    int total = 0;
    for (const auto& [mode, config] : GameConfigDataManager::Instance().Config().ModeConfigs)
    {
        // Each mode is counted with the vehicle from its own configuration, whatever vehicle is
        // selected.
        const Records records = LoadScores(mode, config->VehicleType);
        passed += CountPassed(records);
        total += static_cast<int>(records.size());
    }
    Write(passed, total);
}

void MissionCountForCurrentGameMode::Describe(
    engine::TypeBuilder<MissionCountForCurrentGameMode>& type)
{
    type.Base<MissionCount>().Field("imagesParent", &MissionCountForCurrentGameMode::imagesParent);
}

void MissionCountForCurrentGameMode::OnCreate()
{
    MissionCount::OnCreate();
    if (imagesParent == nullptr)
    {
        // The text works without pictures: images stays empty, and Refresh then finds none to
        // switch.
        return;
    }
    for (engine::Transform* image : imagesParent->Children())
    {
        // All pictures start hidden, also those whose names fit no vehicle. Refresh shows one when
        // the vehicle changes.
        image->Object().SetActive(false);
        // A picture belongs to the vehicle whose enum name it bears, such as "ClassicAmerican". If
        // two bear the same name, the later one is used and the other stays hidden.
        if (const auto vehicle = engine::TypeOf<VehicleType>().ValueNumber(image->Name()))
        {
            images[static_cast<VehicleType>(*vehicle)] = &image->Object();
        }
        else
        {
            engine::LogWarning("Image \"" + image->Name() + "\": VehicleType missing");
        }
    }
}

void MissionCountForCurrentGameMode::Refresh()
{
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const VehicleType vehicle = selection.VehicleType();
    const Records records = LoadScores(selection.GameMode(), vehicle);
    if (vehicle != currentVehicleType)
    {
        const auto show = [this](VehicleType shown, bool isShown) {
            const auto image = images.find(shown);
            if (image != images.end())
            {
                image->second->SetActive(isShown);
            }
        };
        // The old picture goes before the new one comes. A vehicle without a picture is passed
        // over, so then none is shown.
        show(currentVehicleType, false);
        show(vehicle, true);
        currentVehicleType = vehicle;
    }
    Write(CountPassed(records), static_cast<int>(records.size()));
}

void MissionCountForSpecifiedVehicle::Describe(
    engine::TypeBuilder<MissionCountForSpecifiedVehicle>& type)
{
    type.Field("stateUnlocked", &MissionCountForSpecifiedVehicle::stateUnlocked)
        .Field("stateLocked", &MissionCountForSpecifiedVehicle::stateLocked)
        .Field("vehicleType", &MissionCountForSpecifiedVehicle::vehicleType)
        .Field("VehicleIndex", &MissionCountForSpecifiedVehicle::VehicleIndex);
}

void MissionCountForSpecifiedVehicle::OnCreate()
{
    using Self = MissionCountForSpecifiedVehicle;
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    // A change of the selected vehicle is not followed, since this counter keeps to its own. A
    // purchase is, because it can unlock that vehicle.
    selection.GameModeChanged.Add(this, &Self::HandleGameModeChanged);
    selection.GameDifficultyChanged.Add(this, &Self::HandleGameDifficultyChanged);
    IAP::StoreManager::Instance().InAppPurchuaseSuccess.Add(this, &Self::HandleItemObtained);
}

void MissionCountForSpecifiedVehicle::OnFirstFrame()
{
    constexpr auto none = static_cast<VehicleType>(-1);
    // A value of -1 means that the vehicle is to be found in the scene: first on this object, then
    // from its parent upwards. If no id is found it stays -1.
    if (vehicleType == none)
    {
        engine::Ref<GarageVehicleTypeID> id = GetComponent<GarageVehicleTypeID>();
        if (id == nullptr || id->vehicleType == none)
        {
            id = Transform().Parent() != nullptr
                     ? Transform().Parent()->GetComponentInParent<GarageVehicleTypeID>()
                     : nullptr;
        }
        vehicleType = id != nullptr ? id->vehicleType : none;
    }
    const IAP::IAPItemID* item = IAP::IAPStoreData::vehiclesToIAPsMap.Find(vehicleType);
    // A vehicle that the store does not list gets the number 0, and Refresh treats a number that
    // is no defined item as not locked.
    iap = item != nullptr ? *item : static_cast<IAP::IAPItemID>(0);
    Refresh();
}

void MissionCountForSpecifiedVehicle::HandleGameModeChanged(GameMode)
{
    Refresh();
}

void MissionCountForSpecifiedVehicle::HandleGameDifficultyChanged(GameDifficulty)
{
    Refresh();
}

void MissionCountForSpecifiedVehicle::HandleItemObtained(const std::string&)
{
    Refresh();
}

void MissionCountForSpecifiedVehicle::SetGarageVehicle(VehicleType newVehicleType)
{
    vehicleType = newVehicleType;
    Refresh();
}

void MissionCountForSpecifiedVehicle::Refresh()
{
    const bool isLocked = engine::TypeOf<IAP::IAPItemID>().IsDefined(static_cast<int>(iap)) &&
                          !IAP::StoreManager::Instance().ItemOrDependenciesPurchaseCheck(iap);
    // Only an unlocked vehicle is counted; a locked one keeps the counts it had.
    if (!isLocked)
    {
        StartRoutine(WaitForSubLevelsDone());
    }
    stateLocked->SetActive(isLocked);
    stateUnlocked->SetActive(!isLocked);
}

engine::Routine MissionCountForSpecifiedVehicle::WaitForSubLevelsDone()
{
    // The list of levels is filled elsewhere, so this looks again at the end of each frame. If the
    // list is ready, the count is made without waiting.
    while (!ListManager::LevelsWithoutSubsDone)
    {
        co_await engine::EndOfFrame();
        engine::LogError("waiting");
    }
    Calculate();
}

void MissionCountForSpecifiedVehicle::Calculate()
{
    constexpr int missionsOfVehicle = IAP::IAPStoreData::levelsPerChapter;
    // Every Refresh can lead here again, so the counts start from zero.
    passedLevels = 0;
    totalLevels = 0;
    const Records records =
        LoadScores(GameSettings::Instance().levelSettings.GameMode(), vehicleType);
    std::vector<std::string>& levels = ListManager::levelsWithousSubs;
    // Sorts the shared list itself, so its other users see the new order too. Names compare as
    // text: "level10" comes before "level2", while names with equally many digits follow their
    // numbers.
    std::sort(levels.begin(), levels.end());
    // Each vehicle owns one block of the sorted list. If a chapter had 10 levels, VehicleIndex 2
    // would cover the entries 20 to 29.
    const auto first = static_cast<std::size_t>(VehicleIndex * missionsOfVehicle);
    for (std::size_t index = first; index < first + missionsOfVehicle; ++index)
    {
        // A block may reach past the end of the list, and names without a number are left out:
        // "level07" leaves "07" and counts, "levelbonus" leaves "bonus" and does not.
        if (index >= levels.size() ||
            !engine::ParseInt(engine::Replace(levels[index], "level", "")).has_value())
        {
            continue;
        }
        ++totalLevels;
        // Level and record are matched by position alone, so the records must come in the order of
        // the sorted names. A level without a record still counts towards the total, as not
        // passed.
        if (index < records.size() && IsPassed(records[index]))
        {
            ++passedLevels;
        }
    }
}
