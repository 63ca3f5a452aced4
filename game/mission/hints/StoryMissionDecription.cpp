/*
 * Opens the window "MissionDescription" after the first finished dialog of certain levels, and
 * pauses the level meanwhile. The command for closing that window raises MissionDescriptionClosed
 * and ends the pause. Once the game has started, finished dialogs no longer lead here.
 */
#include "game/mission/hints/StoryMissionDecription.h"

#include "engine/core/TypeBuilder.h"
#include "game/app/SceneSingleton.h"
#include "game/level/GameManager.h"
#include "game/mission/StoryManager.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Story::StoryManager;

engine::Ref<StoryMissionDecription> StoryMissionDecription::Instance()
{
    return SceneSingleton<StoryMissionDecription>::Find();
}

void StoryMissionDecription::OnCreate()
{
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogFinished.Add(this, &StoryMissionDecription::HandleDialogFinished);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameStarted.Add(this, &StoryMissionDecription::HandleGameStarted);
    }
}

void StoryMissionDecription::HandleDialogFinished()
{
    // Taken off at once, so that only the first dialog counts, even when the level gets no
    // description.
    StoryManager::Instance()->DialogFinished.Remove(this,
                                                    &StoryMissionDecription::HandleDialogFinished);
    constexpr int lastDescribedLevel = 6;
    const std::string window = "MissionDescription";
    GameManager& level = *GameManager::Instance();
    // From index 0 on, this lets 0, 2, 4 and 6 through; 3 is odd and 8 is too high.
    const bool isDescribed =
        level.LevelIndex() % 2 == 0 && level.LevelIndex() <= lastDescribedLevel;
    // The window is looked up before the pause, since without it there would be no closing command
    // to let the level go on.
    if (isDescribed && MenuManager::Instance().GetMenu(window) != nullptr)
    {
        level.PauseLevel(true);
        MenuManager::Instance().OpenMenu(window, true);
    }
}

void StoryMissionDecription::HandleGameStarted()
{
    // What people say at the end needs no description.
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogFinished.Remove(this, &StoryMissionDecription::HandleDialogFinished);
    }
}

void CloseMenuMissionDescription::Describe(engine::TypeBuilder<CloseMenuMissionDescription>& type)
{
    type.Base<CloseMenuCommand>();
}

void CloseMenuMissionDescription::HandlePressed(Button& pressed)
{
    if (const auto description = StoryMissionDecription::Instance())
    {
        description->MissionDescriptionClosed();
    }
    // Listeners hear of the closing before the window closes, and the level resumes last.
    CloseMenuCommand::HandlePressed(pressed);
    GameManager::Instance()->PauseLevel(false);
}
