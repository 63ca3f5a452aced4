#pragma once

#include "game/level/VehicleType.h"
#include "game/ui/commands/ButtonCommand.h"

namespace engine
{
class SpriteFont;
}

// How far the player has come in the campaign, and how to begin it anew.

/// Base of the bars that show which part of all stars the player has.
class StarProgressBar : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StarProgressBar>& type);

    /// Shows the stars of a vehicle's chapter; for one that has none, of the same chapter as
    /// before.
    void HandleVehicleChanged(VehicleType vehicleType);

    /// Shows the stars of the whole campaign.
    void CountGlobalPercentage();

    /// Shows a part from 0 to 1.
    void SetProperProgressBarStatus(float share);

    static float CountPercentage(int count, int maxAmount)
    {
        return maxAmount > 0 ? static_cast<float>(count) / static_cast<float>(maxAmount) : 0.0f;
    }

    /// Makes a vehicle's chapter the one that is shown next; one that has none changes nothing.
    void VehicleTypeIndex(VehicleType vehicleType);

    // Each may be absent.
    engine::Ref<engine::SpriteFont> percentTxt;
    engine::Ref<engine::SpriteFont> starsCountTxt;
    engine::Ref<engine::Transform> progressBar; ///< its scale of 1 is the full bar

private:
    int chapter = 0;
};

/// The stars of the whole campaign, or of the chapter whose vehicle is chosen in the garage.
class ProgressBarGlobalOrPerVeh final : public StarProgressBar
{
public:
    static void Describe(engine::TypeBuilder<ProgressBarGlobalOrPerVeh>& type);

    void OnFirstFrame() override;

    bool isGlobalProgress = false;
};

/// The stars of one certain chapter.
class ProgressBarLocalPerVehicle final : public StarProgressBar
{
public:
    static void Describe(engine::TypeBuilder<ProgressBarLocalPerVehicle>& type);

    void OnFirstFrame() override { HandleVehicleChanged(vehicleType); }

    VehicleType vehicleType = VehicleType::ClassicAmerican;
};

/// Takes back what was reached in the campaign. It is stored with the next score.
class ResetProgressButtonCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ResetProgressButtonCommand>& type);

    void ResetProgress();

    void HandlePressed(Button&) override { ResetProgress(); }

    bool resetMissionsLockedState = false; ///< closes all missions but the first, too
};

/// Shows an object only while the publisher wants it, and there is a connection.
class SetActiveBasedOnRemoteParam final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetActiveBasedOnRemoteParam>& type);

    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> objToHide;
};

/// Marks a counter of a chapter's stars; it needs to do nothing itself.
class StarsCounterForChapter final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StarsCounterForChapter>&) {}
};

/// Marks a button for the first mission; it needs to do nothing itself.
class OpenFirstAvailableMission final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenFirstAvailableMission>& type);

    static constexpr const char* firstLevelAvailableToLoad() { return "Level01"; }
};
