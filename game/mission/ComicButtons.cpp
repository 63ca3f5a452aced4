/*
 * Switches the two buttons of the comic window on and off by the events of the AnimationManager,
 * and passes a press on to it. The skip button can be used from the first panel until the page is
 * full or a fade covers the screen. The end button goes off at the start and comes back once a
 * level has loaded after the page was full, so the page can't be taken away before there is
 * something behind it.
 */
#include "game/mission/ComicButtons.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/mission/AnimationManager.h"

using VorurazIvoz::Gameplay::GameManager;

void ComicButton::Describe(engine::TypeBuilder<ComicButton>& type)
{
    type.Base<Button>().Field("buttonGraphics", &ComicButton::buttonGraphics);
}

void ComicButton::Switch(bool on)
{
    // The collider is required, while the graphics may be missing; both change together, so a
    // hidden button can't be pressed.
    GetComponent<engine::Collider>()->SetEnabled(on);
    if (buttonGraphics != nullptr)
    {
        buttonGraphics->SetActive(on);
    }
}

void SkipAnimationButton::Describe(engine::TypeBuilder<SkipAnimationButton>& type)
{
    type.Base<ComicButton>();
}

void SkipAnimationButton::OnFirstFrame()
{
    ComicButton::OnFirstFrame();
    if (const engine::Ref<AnimationManager> comics = AnimationManager::Instance())
    {
        comics->AnimationStared.Add(this, &SkipAnimationButton::SwitchOn);
        comics->AnimationEnded.Add(this, &SkipAnimationButton::SwitchOff);
        comics->FadeOutStarted.Add(this, &SkipAnimationButton::SwitchOff);
    }
}

void SkipAnimationButton::Release()
{
    ComicButton::Release();
    AnimationManager::Instance()->ShowAllTiles();
}

void EndAnimationButton::Describe(engine::TypeBuilder<EndAnimationButton>& type)
{
    type.Base<ComicButton>();
}

void EndAnimationButton::OnFirstFrame()
{
    ComicButton::OnFirstFrame();
    if (const engine::Ref<AnimationManager> comics = AnimationManager::Instance())
    {
        comics->AnimationStared.Add(this, &EndAnimationButton::SwitchOff);
        comics->FadeOutStarted.Add(this, &EndAnimationButton::SwitchOff);
        comics->AnimationEnded.Add(this, &EndAnimationButton::HandleAnimationEnded);
    }
}

void EndAnimationButton::HandleAnimationEnded()
{
    GameManager& level = *GameManager::Instance();
    // Removing first keeps a single subscription when a second comic ends before the level has
    // loaded.
    level.LevelLoaded.Remove(this, &EndAnimationButton::HandleLevelLoaded);
    level.LevelLoaded.Add(this, &EndAnimationButton::HandleLevelLoaded);
}

void EndAnimationButton::HandleLevelLoaded()
{
    // Good for one load only; otherwise a later load without a comic would switch the button on as
    // well.
    GameManager::Instance()->LevelLoaded.Remove(this, &EndAnimationButton::HandleLevelLoaded);
    SwitchOn();
}

void EndAnimationButton::Release()
{
    ComicButton::Release();
    AnimationManager::Instance()->CloseAnimation();
}
