/*
 * Picks, shows, records and stores ghost runs by following the level's events. On preload the old
 * ghost goes; once the vehicle is loaded, a stored run becomes a ghost and a recorder may be
 * attached to the vehicle; the start of the game sets recording and, if wished, the ghost going.
 * At the end the run is written to file only if IsBestRun accepts it. The selected mode, level and
 * vehicle form the file name, so loading and saving meet at the same path.
 */
#include "game/rewind/ghosts/GhostManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/finishes/FollowVehicleFinish.h"
#include "game/rewind/ghosts/GhostBody.h"
#include "game/rewind/ghosts/GhostLevelElement.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/rewind/ghosts/GhostRecorder.h"
#include "game/rewind/ghosts/ServerConnect.h"
#include "game/saving/IOUtils.h"
#include "game/saving/ResourcesDataManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Vehicle.h"

using engine::LogInfo;
using engine::LogWarning;
using engine::Ref;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;

namespace PellorGhost
{

namespace
{

const Settings::LevelSettings& Selected()
{
    return GameSettings::Instance().levelSettings;
}

std::string DocsPath()
{
    return IOUtils::DataPath() + "Ghosts";
}

} // namespace

void GhostManager::Describe(engine::TypeBuilder<GhostManager>& type)
{
    type.Field("recordGhost", &GhostManager::recordGhost)
        .Field("recordOnStart", &GhostManager::recordOnStart)
        .Field("playOnStart", &GhostManager::playOnStart)
        .Field("saveOnGameFinish", &GhostManager::saveOnGameFinish)
        .Field("loadGhostAssetOnStart", &GhostManager::loadGhostAssetOnStart)
        .Field("includeLvlSpecificData", &GhostManager::includeLvlSpecificData)
        .Field("ghostMoldinPrefix", &GhostManager::ghostMoldinPrefix)
        .Field("ghostSpeed", &GhostManager::ghostSpeed);
}

Ref<GhostManager> GhostManager::Instance()
{
    return SceneSingleton<GhostManager>::Find();
}

void GhostManager::OnCreate()
{
    // Without a level manager nothing is subscribed, and the ghosts then act only on direct calls.
    if (const Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &GhostManager::HandleLevelPreload);
        level->VehicleLoaded.Add(this, &GhostManager::HandleVehicleLoaded);
        level->GameStarted.Add(this, &GhostManager::HandleGameStarted);
        level->EndGameAnimationStarted.Add(this, &GhostManager::HandleLevelEnded);
    }
}

// --- The ghost

void GhostManager::PlayGhost(float delay)
{
    // Only a waiting ghost can be sent off; one that is under way is left alone. A later call
    // replaces a pending one, delay included: if a start is due after 5 s and the trigger is
    // entered at 2 s, the ghost sets out at 2 s.
    if (!playOnStart && _ghostCar != nullptr &&
        _ghostCar->CurrentState() == GhostPlayer::State::idle)
    {
        _ghostCar->CancelCalls("Play"); // a vehicle touches the start with several colliders
        _ghostCar->CallLater("Play", delay);
    }
}

Ref<GhostPlayer> GhostManager::CreateGhost(VehicleType vehicle) const
{
    const Ref<engine::SceneObject> own =
        engine::Templates::Load(ghostMoldinPrefix + engine::NameOf(vehicle));
    // A template made for ghosts goes before the copied look of the vehicle.
    if (own != nullptr)
    {
        return engine::Instantiate(*own).GetComponentInChildren<GhostPlayer>(true);
    }
    // In a level whose finish is to follow a vehicle, the ghost is the one to be followed, so it
    // is built solid.
    const bool isFollowed = engine::Find<VorurazIvoz::Levels::FollowVehicleFinish>() != nullptr;
    return BuildGhost(vehicle, isFollowed);
}

// The old ghost goes first, even if no new one can be made; the run is then dropped and the
// manager is left without a ghost.
void GhostManager::LoadGhost(VehicleType vehicleType, std::shared_ptr<const GhostRecordsTable> run)
{
    DestroyCurrentGhost();
    _ghostCar = CreateGhost(vehicleType);
    if (_ghostCar == nullptr)
    {
        LogWarning("Unable to load ghost for " + engine::NameOf(vehicleType));
        return;
    }
    _ghostCar->speed = ghostSpeed;
    _ghostCar->LoadGhostData(std::move(run));
}

void GhostManager::DestroyCurrentGhost()
{
    if (_ghostCar != nullptr)
    {
        // The whole tree is removed from its root, since in a ghost made from a template the
        // player component may sit below the top object.
        engine::DestroyNow(_ghostCar->Transform().Root().Object());
    }
}

// --- Files

std::string GhostManager::Filename(VehicleType vehicle) const
{
    // All difficulties share their runs.
    const std::string mode = engine::NameOf(Selected().GameMode()) + "_";
    // With the switch on, the name holds the vehicle as well, as in ghost_Normal_, mode, vehicle,
    // level; with it off, only mode and level remain. Shipped and own runs use the same name in
    // different places.
    return includeLvlSpecificData
               ? "ghost_Normal_" + mode + engine::NameOf(vehicle) + "_" + Selected().LevelName()
               : "ghost_" + mode + Selected().LevelName();
}

std::string GhostManager::PathOf(VehicleType vehicle) const
{
    return engine::PathInside(DocsPath(), Filename(vehicle) + ".bin");
}

std::shared_ptr<GhostRecordsTable> GhostManager::LoadFromFile() const
{
    const std::string shipped = "Ghosts/GhostsFiles/" + Filename(Selected().VehicleType());
    // A shipped run that is missing or fails IsSound does not end the search; the player's own
    // file is tried next.
    if (auto run = BinaryResourcesDataManager().LoadData<GhostRecordsTable>(shipped);
        run != nullptr && run->IsSound())
    {
        return run;
    }
    const std::string path = PathOf(Selected().VehicleType());
    if (!engine::FileExists(path))
    {
        LogInfo("File: " + path + " not exist!");
        ReportOtherVehicles();
        return nullptr;
    }
    // Stays null when reading fails, so an unreadable file and a damaged run both end at the check
    // below and count as no ghost.
    std::shared_ptr<GhostRecordsTable> run;
    try
    {
        run = Serializer::Deserialize<GhostRecordsTable>(engine::ReadFile(path));
    }
    catch (const engine::FileError& error)
    {
        engine::LogError(error.what()); // the level goes on without a ghost
    }
    if (run == nullptr || !run->IsSound())
    {
        LogWarning("the ghost run " + path + " is damaged, and left out");
        return nullptr;
    }
    return run;
}

void GhostManager::ReportOtherVehicles() const
{
    // Called only when the selected vehicle has no file, so a hit belongs to another one. If the
    // vehicle is not part of the name, all paths are that same missing one and nothing is
    // reported.
    for (const engine::EnumerationValue& vehicle : engine::TypeOf<VehicleType>().values)
    {
        const std::string path = PathOf(static_cast<VehicleType>(vehicle.number));
        if (engine::FileExists(path))
        {
            LogWarning("the ghost run " + path + " is from another vehicle, and left out");
        }
    }
}

// Upload and event come only after the file is written. A failed write returns early, so listeners
// of GhostSaved can count on the file.
void GhostManager::Save(const GhostRecordsTable& run, bool saveOnServer)
{
    const VehicleType vehicle = Selected().VehicleType();
    try
    {
        LogInfo(PathOf(vehicle));
        engine::WriteFile(PathOf(vehicle), Serializer::Serialize(run));
    }
    catch (const engine::FileError& error)
    {
        engine::LogError(error.what()); // the level ends all the same
        return;
    }
    if (saveOnServer)
    {
        ServerConnect::UploadFile(DocsPath() + "/", Filename(vehicle), ".bin", "application/bin");
    }
    GhostSaved();
    LogInfo("=-->FILE SAVED<--=");
}

// --- The level

void GhostManager::HandleLevelPreload()
{
    // Both are cleared together, so that the next VehicleLoaded does not take the last level's
    // ghost for an opponent.
    DestroyCurrentGhost();
    isLoaded = false;
}

void GhostManager::HandleVehicleLoaded()
{
    const Ref<GhostLevelElement> element = engine::Find<GhostLevelElement>();
    const bool hasOpponent =
        _ghostCar != nullptr; // of a challenge, who goes before the level's own
    // An opponent already present keeps its place and leaves isLoaded as it was, so after a
    // preload GhostLoaded is not raised for it.
    if (!hasOpponent && (element != nullptr || loadGhostAssetOnStart))
    {
        if (std::shared_ptr<GhostRecordsTable> run = LoadFromFile())
        {
            LoadGhost(Selected().VehicleType(), std::move(run));
            // Having a run is not enough: LoadGhost may fail to build a body for the vehicle, and
            // then nothing counts as loaded.
            isLoaded = _ghostCar != nullptr;
        }
    }
    // The recorder belongs to one vehicle object, so it is replaced each time a vehicle is loaded
    // and does not stay tied to an earlier one.
    engine::Destroy(currentGhostRecorder);
    currentGhostRecorder = nullptr;
    // Any of the three attaches a recorder, but recordGhost alone does not start it;
    // HandleGameStarted starts it only for the other two.
    if ((element != nullptr && element->recordGhostData) || recordOnStart || recordGhost)
    {
        currentGhostRecorder =
            &GameManager::Instance()->Vehicle()->Object().AddComponent<GhostRecorder>();
    }
    if (isLoaded)
    {
        // Listeners hear of the ghost before its delayed start is arranged. PlayGhost ignores that
        // start when the ghost sets out with the player.
        GhostLoaded();
        if (element != nullptr && element->delayStart > 0.0f)
        {
            PlayGhost(element->delayStart);
        }
    }
}

void GhostManager::HandleGameStarted()
{
    const Ref<GhostLevelElement> element = engine::Find<GhostLevelElement>();
    const bool isLevelRecorded = element != nullptr && element->recordGhostData;
    if (currentGhostRecorder != nullptr && (recordOnStart || isLevelRecorded))
    {
        currentGhostRecorder->Record();
    }
    // Calls the ghost directly, because PlayGhost refuses while playOnStart is set.
    if (playOnStart && _ghostCar != nullptr)
    {
        _ghostCar->Play();
    }
}

std::shared_ptr<GhostRecordsTable> GhostManager::GetRecordedGhost() const
{
    return currentGhostRecorder != nullptr ? currentGhostRecorder->GetGhostSavedData() : nullptr;
}

void GhostManager::HandleLevelEnded()
{
    if (!saveOnGameFinish || currentGhostRecorder == nullptr)
    {
        return;
    }
    // The decision must come before saving, since IsBestRun compares with the stored run that Save
    // would overwrite. A recorder that returns no run leaves the old file as it is.
    if (!IsBestRun())
    {
        currentGhostRecorder->Cancel();
    }
    else if (const auto run = currentGhostRecorder->Save())
    {
        Save(*run);
    }
}

// Penalties count: 80 s driven and 5 s of penalty make 85. Against a record of 90 the run is kept
// at once; against 82 it can still win if the stored run took 88. An equal time counts as best, so
// the newer run replaces the older.
bool GhostManager::IsBestRun() const
{
    const GameManager& level = *GameManager::Instance();
    const bool isFinished = level.GameResult() == GameResult::Finished;
    const float time = level.ElapsedTime() + level.PenaltyTime();
    const auto record = level.CurrentScoreData();
    // A best time of zero or less means that none has been set. An unfinished run also needs a
    // score entry to exist and no usable run to be found, shipped ones included.
    if (!isFinished)
    {
        // Better than none, but never in place of another one.
        return record != nullptr && record->TimeBest <= 0.0f && LoadFromFile() == nullptr;
    }
    if (record != nullptr && (record->TimeBest <= 0.0f || time <= record->TimeBest))
    {
        return true;
    }
    // The record may be another vehicle's, or its run may be damaged; and a level outside the list
    // has no record but the run itself.
    const auto best = LoadFromFile();
    // LoadFromFile prefers a shipped run, so where there is one, its time is the one to beat here.
    return best == nullptr || time <= best->Time;
}

} // namespace PellorGhost
