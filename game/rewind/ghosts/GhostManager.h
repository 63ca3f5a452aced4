#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/level/VehicleType.h"
#include "game/rewind/ghosts/GhostRecordsTable.h"

#include <string>

namespace PellorGhost
{

class GhostPlayer;
class GhostRecorder;

/// Shows an earlier run of the level beside the player, and keeps the player's own when it is the
/// best. Levels ask for that with a GhostLevelElement.
class GhostManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GhostManager>& type);

    /// Null when the scene has none.
    static engine::Ref<GhostManager> Instance();

    /// Null without a ghost.
    engine::Ref<GhostPlayer> ghostCar() const { return _ghostCar; }

    /// Whether the level brought a ghost.
    bool IsLoaded() const { return isLoaded; }

    /// Lets the ghost set out, unless it has, or sets out with the player; s.
    void PlayGhost(float delay = 0.0f);

    /// Replaces the ghost.
    void LoadGhost(VehicleType vehicleType, std::shared_ptr<const GhostRecordsTable> run);
    void DestroyCurrentGhost();

    /// The player's run so far; null when it is not recorded.
    std::shared_ptr<GhostRecordsTable> GetRecordedGhost() const;

    /// The run that ships with the level, or else the player's best one. Null when there is none
    /// that can be used; the log then names the file and says why.
    std::shared_ptr<GhostRecordsTable> LoadFromFile() const;

    /// Keeps a run as the player's best one of the level.
    void Save(const GhostRecordsTable& run, bool saveOnServer = false);

    engine::Event<> GhostSaved;
    engine::Event<> GhostLoaded; ///< the level brought a ghost

    void OnCreate() override;

    // --- Switches for all levels

    bool recordGhost = false;
    bool recordOnStart = false;
    bool playOnStart = false;           ///< the ghost sets out with the player, and never else
    bool saveOnGameFinish = false;      ///< when the run is the best
    bool loadGhostAssetOnStart = false; ///< also in levels that do not ask for a ghost
    bool includeLvlSpecificData = true; ///< off: all vehicles share the runs of a level

    /// Of the templates of ghosts, before the vehicle's name. A vehicle without one has a ghost
    /// that looks like itself.
    std::string ghostMoldinPrefix = "Ghosts/Ghost_";
    float ghostSpeed = 1.0f; ///< 2: ghosts drive twice as fast as their run

private:
    engine::Ref<GhostPlayer> CreateGhost(VehicleType vehicle) const;

    std::string Filename(VehicleType vehicle) const;
    std::string PathOf(VehicleType vehicle) const;
    void ReportOtherVehicles() const;

    void HandleLevelPreload();
    void HandleVehicleLoaded();
    void HandleGameStarted();
    void HandleLevelEnded();
    bool IsBestRun() const;

    engine::Ref<GhostRecorder> currentGhostRecorder;
    engine::Ref<GhostPlayer> _ghostCar;
    bool isLoaded = false;
};

} // namespace PellorGhost
