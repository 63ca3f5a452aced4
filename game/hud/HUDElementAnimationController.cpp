/*
 * Turns events of the level, the story and the mission window into moves of one animation, whose
 * first frame has the element on the screen and whose last has it out of the way. SlideIn and
 * SlideOut play it, while PlaceOnScreen and StandAside stop it and jump to one end. Most handlers
 * are added once in OnFirstFrame; the two for the end of a level are added by FollowLevel and
 * taken away in OnDisable, with followed as the record of where they are.
 */
#include "game/hud/HUDElementAnimationController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/level/GameManager.h"
#include "game/mission/StoryManager.h"
#include "game/mission/StoryMissionDecription.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/GUIMember.h"
#include "game/ui/tween/ScenodeAnimation.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::Story::StoryManager;
using VorurazIvoz::Story::StoryMissionDecription;

namespace
{

bool IsMissionDescribed()
{
    const engine::Ref<StoryMissionDecription> mission = StoryMissionDecription::Instance();
    const engine::Ref<MenuWindow> window =
        mission != nullptr ? mission->GetComponent<MenuWindow>() : nullptr;
    // No mission or no window counts as not described; with a window, any state but Closed counts
    // as described.
    return window != nullptr && window->CurrentMenuState() != MenuWindow::MenuState::Closed;
}

/// The talk at the end leads to the end screen.
bool IsOver(GameState state)
{
    return state == GameState::EndGameAnimation || state == GameState::EndGameStory ||
           state == GameState::EndGameScreen;
}

} // namespace

void HUDElementAnimationController::Describe(
    engine::TypeBuilder<HUDElementAnimationController>& type)
{
    type.Field("scenodeAnimation", &HUDElementAnimationController::scenodeAnimation)
        .Field("placeOnScreenAtEndGame", &HUDElementAnimationController::placeOnScreenAtEndGame)
        .Field("guiMembers", &HUDElementAnimationController::guiMembers);
}

void HUDElementAnimationController::OnFirstFrame()
{
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogStarted.Add(this, &HUDElementAnimationController::HandleDialogStarted);
        story->DialogFinished.Add(this, &HUDElementAnimationController::HandleDialogFinished);
    }
    if (const engine::Ref<StoryMissionDecription> mission = StoryMissionDecription::Instance())
    {
        mission->MissionDescriptionClosed.Add(this, &HUDElementAnimationController::SlideIn);
    }
    // This comes before the calls below, since PlaceOnScreen and StandAside do nothing while the
    // animation is null.
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    // The order matters: the element is first put on the screen and then moved aside if the view
    // is not the usual one. The other way round, PlaceOnScreen would undo the step aside.
    PlaceOnScreen();
    MakeWayForOtherViews();
    for (const engine::Ref<GUIMember>& member : guiMembers)
    {
        if (member != nullptr)
        {
            member->Initialize();
        }
    }
    // OnEnable may have found no level yet, so this tries again; if it did find one, followed
    // keeps the handlers from being added twice.
    FollowLevel(); // the scenery is there before the level
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &HUDElementAnimationController::PlaceOnScreen);
        // The next level may begin in the same scene.
        level->LevelLoaded.Add(this, &HUDElementAnimationController::HandleLevelLoaded);
    }
}

void HUDElementAnimationController::OnEnable()
{
    FollowLevel();
    MakeWayForOtherViews();
}

/// The small map appears with the first way, maybe while one looks at a flood.
void HUDElementAnimationController::MakeWayForOtherViews()
{
    if (!CameraSettingsManager::Instance().IsUsualView())
    {
        StandAside();
    }
}

void HUDElementAnimationController::FollowLevel()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // A level that is already followed is skipped, so this may be called any number of times
    // without SlideOut running twice for one event.
    if (level != nullptr && level != followed)
    {
        followed = level;
        level->EndGameAnimationStarted.Add(this, &HUDElementAnimationController::SlideOut);
        level->GameFinished.Add(this, &HUDElementAnimationController::HandleGameFinished);
    }
}

void HUDElementAnimationController::OnDisable()
{
    // Clearing followed lets the next OnEnable add the handlers again, even for the same level.
    if (const engine::Ref<GameManager> level = std::exchange(followed, nullptr))
    {
        level->EndGameAnimationStarted.Remove(this, &HUDElementAnimationController::SlideOut);
        level->GameFinished.Remove(this, &HUDElementAnimationController::HandleGameFinished);
    }
}

void HUDElementAnimationController::HandleDialogStarted()
{
    // The story handler stays added while the element is disabled, so the check is made here.
    if (IsActiveAndEnabled())
    {
        StandAside();
    }
}

void HUDElementAnimationController::HandleDialogFinished()
{
    // When the mission window is still open after the talk, the element stays aside;
    // MissionDescriptionClosed then brings it in through SlideIn.
    if (!IsMissionDescribed())
    {
        SlideIn();
    }
}

void HUDElementAnimationController::HandleLevelLoaded()
{
    // An animation under way is left to finish, so that a slide is not cut short by a jump.
    if (!IsMissionDescribed() && scenodeAnimation != nullptr && !scenodeAnimation->IsPlaying())
    {
        PlaceOnScreen();
    }
}

void HUDElementAnimationController::SlideIn()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Without a level nothing can be over, so the element may come in. Once the end has begun it
    // stays out, even if the closing talk finishes and calls HandleDialogFinished.
    const bool isOver = level != nullptr && IsOver(level->GameState());
    if (!isOver && scenodeAnimation != nullptr && IsActiveAndEnabled())
    {
        scenodeAnimation->Stop();
        // Backwards, the animation leads from out of the way to the screen.
        scenodeAnimation->PlayReverse();
    }
}

void HUDElementAnimationController::SlideOut()
{
    if (scenodeAnimation != nullptr)
    {
        scenodeAnimation->Play();
    }
}

void HUDElementAnimationController::HandleGameFinished()
{
    // If this is off, the element stays where SlideOut left it until a restart or the next level
    // places it again.
    if (placeOnScreenAtEndGame)
    {
        PlaceOnScreen();
    }
}

void HUDElementAnimationController::StandAside()
{
    if (scenodeAnimation != nullptr)
    {
        scenodeAnimation->Stop();
        scenodeAnimation->SetLastFrame();
    }
}

void HUDElementAnimationController::PlaceOnScreen()
{
    if (scenodeAnimation != nullptr)
    {
        scenodeAnimation->Stop();
        scenodeAnimation->Rewind();
    }
}
