#pragma once

#include "engine/app/SelfPlay.h"
#include "game/campaign/GhostWriter.h"
#include "game/campaign/MissionDriver.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

/// Shows a mission with the driver at the wheel, and saves pictures of its start, its way and its
/// finish, from behind and from the cabin, and one of whatever the player sees every 3 s.
class MissionShow final : public engine::SelfPlay
{
public:
    /// @param newPictures the folder for the pictures; empty: none
    /// @param ghostFile where the run is written as a ghost; empty: nowhere
    MissionShow(std::string newMission, std::string newPictures, const std::string& ghostFile);

    engine::InputReport Read() override;
    bool HasPictures() const override { return !pictures.empty(); }
    bool IsPictureDue() const override { return !due.empty(); }
    std::vector<std::string> TakePictures() override { return std::exchange(due, {}); }
    bool HasEnded() const override { return hasEnded; }

private:
    /// False while the picture is being taken.
    bool TakeNextPicture();

    engine::ScriptedInput input;
    std::string mission;
    std::unique_ptr<MissionDriver> driver; ///< null until the menu is open
    std::optional<GhostWriter> ghost;
    std::string pictures;
    std::vector<std::string> due;
    std::vector<float> moments; ///< of which there are pictures, by how much of the road is done
    std::size_t taken = 0;
    int pose = 0; ///< frames since the present moment began
    int frames = 0;
    int framesAtEnd = 0;
    bool hasEnded = false;
};
