/*
 * Opens the mission description when a dialogue finishes before the game has started, on some
 * levels only. Whichever comes first, the start of the game or the end of a dialogue, ends the
 * waiting, so later dialogues, such as the one at the end, do not open it. The button's command
 * tells listeners of the closing and then closes the menu.
 */
#include "game/mission/StoryMissionDecription.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/mission/StoryManager.h"
#include "game/scenes/SceneSingleton.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Story
{

engine::Ref<StoryMissionDecription> StoryMissionDecription::Instance()
{
    return SceneSingleton<StoryMissionDecription>::Find();
}

void StoryMissionDecription::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameStarted.Add(this, &StoryMissionDecription::HandleGameStarted);
    }
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogFinished.Add(this, &StoryMissionDecription::HandleDialogFinished);
    }
}

void StoryMissionDecription::StopWaiting()
{
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogFinished.Remove(this, &StoryMissionDecription::HandleDialogFinished);
    }
}

void StoryMissionDecription::HandleGameStarted()
{
    StopWaiting();
    GameManager::Instance()->GameStarted.Remove(this, &StoryMissionDecription::HandleGameStarted);
}

void StoryMissionDecription::HandleDialogFinished()
{
    StopWaiting();
    const int index = GameManager::Instance()->LevelIndex();
    constexpr int lastExplained = 6;
    // Lets the indices 0, 2, 4 and 6 through. Odd ones, negative ones and those from 7 on open
    // nothing.
    if (index >= 0 && index <= lastExplained && index % 2 == 0)
    {
        description.Open("MissionDescription");
    }
}

void CloseMenuMissionDescription::Describe(engine::TypeBuilder<CloseMenuMissionDescription>& type)
{
    type.Base<CloseMenuCommand>();
}

void CloseMenuMissionDescription::HandlePressed(Button& pressed)
{
    // Listeners hear of it before the menu closes; without a description in the scene the menu
    // still closes.
    if (const engine::Ref<StoryMissionDecription> description = StoryMissionDecription::Instance())
    {
        description->MissionDescriptionClosed();
    }
    CloseMenuCommand::HandlePressed(pressed);
}

} // namespace VorurazIvoz::Story
