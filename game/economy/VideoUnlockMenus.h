#pragma once

#include "game/economy/VideoAdRequest.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>

class Label;

/// Base of the windows that open a mission for a video. The derived class says which one.
class VideoUnlockMenu : public engine::Component
{
public:
    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    explicit VideoUnlockMenu(std::string window) : menuName(std::move(window)) {}

    /// Runs once the video was watched to its end.
    virtual engine::Routine Unlock() = 0;

    virtual void HandleOutcome(VideoAdRequest::Outcome outcome);

    /// Opens a mission of the present mode, by its place from 0, for this player on the map too.
    static void UnlockMission(int levelIndex);

    engine::Ref<Button> videoButton; ///< asks for the video
    std::string menuName;            ///< the window that this belongs to

private:
    void HandleButtonUp(Button& button);
};

/// Lets a player who is stuck go on to the next mission.
class SkipLevel final : public VideoUnlockMenu
{
public:
    static void Describe(engine::TypeBuilder<SkipLevel>& type);

    SkipLevel() : VideoUnlockMenu("SkipLevel") {}

private:
    void HandleOutcome(VideoAdRequest::Outcome outcome) override;
    engine::Routine Unlock() override;
};

/// Opens a mission that was chosen elsewhere, and starts it if that was asked for.
class UnlockLevel final : public VideoUnlockMenu
{
public:
    static void Describe(engine::TypeBuilder<UnlockLevel>& type);

    UnlockLevel() : VideoUnlockMenu("UnlockLevel") {}

    /// Null where there is no such window.
    static engine::Ref<UnlockLevel> Instance();

    /// @param newLevelID the mission's number in the present mode, from 1
    void OpenMenu(int newLevelID, bool loadAfterUnlock = false);

    int LevelID() const { return levelID; }

    std::string unlockOneText = "UNLOCK MISSION"; ///< begins the title
    engine::Ref<Label> missionName;               ///< the title; may be absent

private:
    engine::Routine Unlock() override;
    void LoadUnlockedLevel() const;

    int levelID = 0;
    bool autoLoadAfterUnlock = false;
};

/// Offers the mission after the present one.
class OpenUnlockLevelMenu final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenUnlockLevelMenu>& type);

    void HandlePressed(Button& pressed) override;

    bool autoLoadLevel = true;
};
