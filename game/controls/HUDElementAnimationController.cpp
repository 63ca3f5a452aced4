/*
 * Slides an element of the driving display away by playing an animation, and brings it back by
 * stopping and rewinding it. A dialog or the end-game animation sends it out; a restart, a loaded
 * level and, if so set, the end of the game bring it back. The two end-of-game events are
 * connected only while the component is enabled, with followed remembering the level they belong
 * to; the others are connected once, in the first frame.
 */
#include "game/controls/HUDElementAnimationController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/mission/StoryManager.h"
#include "game/ui/touch/GUIMember.h"
#include "game/ui/tween/ScenodeAnimation.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Story::StoryManager;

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
        story->DialogStarted.Add(this, &HUDElementAnimationController::SlideOut);
    }
    // An animation set by hand goes first; otherwise the one on the same object is used, and
    // without either the element just stays put.
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    PlaceOnScreen();
    // Comes after the rewind, so that the members are initialized with the element in its place on
    // screen. Empty entries are allowed.
    for (const engine::Ref<GUIMember>& member : guiMembers)
    {
        if (member != nullptr)
        {
            member->Initialize();
        }
    }
    FollowLevel(); // the scenery is there before the level
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &HUDElementAnimationController::PlaceOnScreen);
        // The next level may begin in the same scene.
        level->LevelLoaded.Add(this, &HUDElementAnimationController::PlaceOnScreen);
    }
}

void HUDElementAnimationController::OnEnable()
{
    // Does nothing if there is no level yet; OnFirstFrame tries again.
    FollowLevel();
}

void HUDElementAnimationController::FollowLevel()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // OnEnable and OnFirstFrame both get here for the same level. Without the comparison the
    // handlers would be added twice.
    if (level != nullptr && level != followed)
    {
        followed = level;
        level->EndGameAnimationStarted.Add(this, &HUDElementAnimationController::SlideOut);
        level->GameFinished.Add(this, &HUDElementAnimationController::HandleGameFinished);
    }
}

void HUDElementAnimationController::OnDisable()
{
    // Clearing followed matters as much as removing the handlers: if it kept the level, the next
    // OnEnable would take it for connected and add nothing.
    if (const engine::Ref<GameManager> level = std::exchange(followed, nullptr))
    {
        level->EndGameAnimationStarted.Remove(this, &HUDElementAnimationController::SlideOut);
        level->GameFinished.Remove(this, &HUDElementAnimationController::HandleGameFinished);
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
    if (placeOnScreenAtEndGame)
    {
        PlaceOnScreen();
    }
}

void HUDElementAnimationController::PlaceOnScreen()
{
    if (scenodeAnimation != nullptr)
    {
        // Stopped first, so that a slide still under way doesn't carry the element off again after
        // the rewind.
        scenodeAnimation->Stop();
        scenodeAnimation->Rewind();
    }
}
