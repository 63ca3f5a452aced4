/*
 * Declares the play button and the two windows of the mission map, one for missions that can be
 * driven and one for locked ones. Each window puts itself into a static reference when it is
 * created, so other code reaches it through Instance() and then calls one of its filling methods.
 * The play button holds a copy of the choice, which the info window has to write before a press
 * can start the right mission.
 */
#pragma once

#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>

namespace engine
{
class SpriteFont;
}

/// Starts the mission that its window tells about.
class MissionInfoPlayButton final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<MissionInfoPlayButton>& type);

    void HandlePressed(Button& pressed) override;

    // These three are overwritten together by MissionInfoPanel::InjectDataToPlayButton; the
    // defaults hold only until then.
    std::string lvlNameToLoad;
    GameDifficulty difficultyToLoad = GameDifficulty::Normal;
    GameMode gameModeToLoad = GameMode::Quarnel;
};

/// Tells about a mission that can be driven.
class MissionInfoPanel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MissionInfoPanel>& type);

    /// The one that was created last; null when there is none.
    static engine::Ref<MissionInfoPanel> Instance() { return instance; }

    void LoadInfoPanelData(const std::string& lvlName, const std::string& timeToShow,
                           GameDifficulty difficultyToLoad, GameMode gameModeToLoad,
                           int starsToShow);
    // Changes only what a press would start; the texts and stars on the window stay as they are.
    void InjectDataToPlayButton(const std::string& nameToLoad, GameDifficulty difficulty,
                                GameMode gameMode);

    // A panel created later takes the place of an earlier one.
    void OnCreate() override { instance = this; }

    engine::Ref<engine::SpriteFont> lvlTxt;
    engine::Ref<engine::SpriteFont> timeTxt;
    engine::Ref<MissionInfoPlayButton> playButton;
    engine::Ref<engine::SceneObject> star1;
    engine::Ref<engine::SceneObject> star2;
    engine::Ref<engine::SceneObject> star3;
    engine::Ref<engine::SceneObject> starsBackground;

private:
    static inline engine::Ref<MissionInfoPanel> instance;
};

/// Tells why a mission cannot be driven yet.
class MissionLockedInfoPanel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MissionLockedInfoPanel>& type);

    /// The one that was created last; null when there is none.
    static engine::Ref<MissionLockedInfoPanel> Instance() { return instance; }

    void InjectDataToPanel(const std::string& lvlName);
    // With the description given and unlockChapter left out, the chapters button is hidden. A call
    // with the name alone picks the overload above.
    void InjectDataToPanel(const std::string& lvlName, const std::string& description,
                           bool unlockChapter = false);
    void InjectDataToPanelFreeRoam(const std::string& lvlName, const std::string& description);

    void OnCreate() override { instance = this; }

    engine::Ref<engine::SpriteFont> missionTitle;
    engine::Ref<engine::SpriteFont> descriptionTxt;
    engine::Ref<engine::SceneObject> goToAllChaptersButton;

private:
    static inline engine::Ref<MissionLockedInfoPanel> instance;
};
