/*
 * Fills the two windows that tell about a mission, and starts the mission when its play button is
 * pressed. MissionInfoPanel writes the texts and stars and hands name, difficulty and mode to its
 * play button. The button keeps them until it is pressed, then copies them into the shared level
 * settings and loads the game scene. MissionLockedInfoPanel only shows text, and a button to the
 * chapters where the caller asks for it. Both panels turn a level name into a title the same way.
 */
#include "game/frontend/MissionInfoPanel.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/scenes/VantorSceneManager.h"

namespace
{

// Titles "level07" as "MISSION7": the number goes through an int, so leading zeros are lost. A
// name without a number leaves the font's present text as it was.
void WriteMission(engine::SpriteFont& font, const std::string& levelName)
{
    if (const std::optional<int> number = MissionNames::NumberOf(levelName))
    {
        font.SetText("MISSION" + std::to_string(*number));
    }
}

} // namespace

void MissionInfoPlayButton::Describe(engine::TypeBuilder<MissionInfoPlayButton>& type)
{
    type.Base<ButtonCommand>()
        .Field("lvlNameToLoad", &MissionInfoPlayButton::lvlNameToLoad)
        .Field("difficultyToLoad", &MissionInfoPlayButton::difficultyToLoad)
        .Field("gameModeToLoad", &MissionInfoPlayButton::gameModeToLoad);
}

// The load call gets only a scene name, so the choice travels through the shared settings and must
// be complete before it. The vehicle is read from the garage at the press, not when the panel was
// filled, so a change made in between counts.
void MissionInfoPlayButton::HandlePressed(Button&)
{
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetLevelName(lvlNameToLoad);
    selection.SetGameDifficulty(difficultyToLoad);
    selection.SetGameMode(gameModeToLoad);
    selection.SetVehicleType(Garage::CurrentConfig().CurrentVehicleType());
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}

void MissionInfoPanel::Describe(engine::TypeBuilder<MissionInfoPanel>& type)
{
    type.Field("lvlTxt", &MissionInfoPanel::lvlTxt)
        .Field("timeTxt", &MissionInfoPanel::timeTxt)
        .Field("playButton", &MissionInfoPanel::playButton)
        .Field("star1", &MissionInfoPanel::star1)
        .Field("star2", &MissionInfoPanel::star2)
        .Field("star3", &MissionInfoPanel::star3)
        .Field("starsBackground", &MissionInfoPanel::starsBackground);
}

void MissionInfoPanel::InjectDataToPlayButton(const std::string& nameToLoad,
                                              GameDifficulty difficulty, GameMode gameMode)
{
    playButton->lvlNameToLoad = nameToLoad;
    playButton->difficultyToLoad = difficulty;
    playButton->gameModeToLoad = gameMode;
}

void MissionInfoPanel::LoadInfoPanelData(const std::string& lvlName, const std::string& timeToShow,
                                         GameDifficulty difficultyToLoad, GameMode gameModeToLoad,
                                         int starsToShow)
{
    InjectDataToPlayButton(lvlName, difficultyToLoad, gameModeToLoad);
    WriteMission(*lvlTxt, lvlName);
    timeTxt->SetText(timeToShow);
    // A sandbox drive has no rating: the stars and their background are hidden whatever
    // starsToShow says.
    const bool hasStars = gameModeToLoad != GameMode::Sandbox;
    starsBackground->SetActive(hasStars);
    // The stars add up: 2 shows star1 and star2 and hides star3, and 0 leaves just the background.
    star1->SetActive(hasStars && starsToShow >= 1);
    star2->SetActive(hasStars && starsToShow >= 2);
    star3->SetActive(hasStars && starsToShow >= 3);
}

void MissionLockedInfoPanel::Describe(engine::TypeBuilder<MissionLockedInfoPanel>& type)
{
    type.Field("missionTitle", &MissionLockedInfoPanel::missionTitle)
        .Field("descriptionTxt", &MissionLockedInfoPanel::descriptionTxt)
        .Field("goToAllChaptersButton", &MissionLockedInfoPanel::goToAllChaptersButton);
}

// Leaves descriptionTxt as it was, so a text from an earlier mission stays unless the caller sets
// a new one.
void MissionLockedInfoPanel::InjectDataToPanel(const std::string& lvlName)
{
    WriteMission(*missionTitle, lvlName);
    goToAllChaptersButton->SetActive(false);
}

void MissionLockedInfoPanel::InjectDataToPanel(const std::string& lvlName,
                                               const std::string& description, bool unlockChapter)
{
    // Must run first: it hides the chapters button, and would undo the choice of unlockChapter
    // made below.
    InjectDataToPanel(lvlName);
    descriptionTxt->SetText(description);
    goToAllChaptersButton->SetActive(unlockChapter);
}

void MissionLockedInfoPanel::InjectDataToPanelFreeRoam(const std::string& lvlName,
                                                       const std::string& description)
{
    // Written as given, not through WriteMission, so the name needs no number in it.
    missionTitle->SetText(lvlName);
    descriptionTxt->SetText(description);
    goToAllChaptersButton->SetActive(false);
}
