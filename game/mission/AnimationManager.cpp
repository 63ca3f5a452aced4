/*
 * Shows a comic page tile by tile, or covers the screen while a level loads. RegisterAnimation
 * prepares hidden tiles, PlayAnimation turns them into the shown page and PlayTiles reveals them;
 * with nothing registered, PlayFadout puts up the cover instead. Page and cover share one window,
 * one pause and one routine handle, so a cover is refused while tiles are playing. Both ways out
 * pass through CloseAnimation, which releases the pause and closes the window.
 */
#include "game/mission/AnimationManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/level/GameManager.h"
#include "game/mission/LevelAnimation.h"
#include "game/mission/StoryManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Story::StoryManager;

void AnimationManager::Describe(engine::TypeBuilder<AnimationManager>& type)
{
    type.Field("animationDelay", &AnimationManager::animationDelay)
        .Field("animationTileMoldin", &AnimationManager::animationTileMoldin);
}

engine::Ref<AnimationManager> AnimationManager::Instance()
{
    return SceneSingleton<AnimationManager>::Find();
}

void AnimationManager::OnCreate()
{
    window = GetComponent<MenuWindow>();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &AnimationManager::HandleLevelPreload);
        level->GameRestart.Add(this, &AnimationManager::HandleGameRestart);
    }
}

void AnimationManager::HandleGameRestart()
{
    // The pause is held from the opening of a page or cover until CloseAnimation, so it tells
    // whether there is something to close.
    if (pause.IsHeld())
    {
        StopRoutine(running);
        // With the flag cleared, ShowAllTiles returns at once inside CloseAnimation, so
        // AnimationEnded is not raised on a restart. AnimationWindowClosed still is.
        isAnimationRunning = false; // the page is not full: nobody is to load the next step
        isFadeRunning ? CloseFade() : CloseAnimation();
    }
}

void AnimationManager::RegisterAnimation(const LevelAnimation& animation)
{
    // Drops a page that was registered but never played. The tiles on the screen are in shownTiles
    // and stay.
    DestroyTiles(animationTiles);
    const engine::Ref<engine::SpriteAtlas> atlas = animation.ComicAtlas();
    if (atlas == nullptr)
    {
        return; // the step goes on without a comic
    }
    // The panels stand side by side in a picture of four to three, as high as the screen.
    constexpr float aspect = 4.0f / 3.0f;
    constexpr float depth = -9.55f;
    const float halfWidth = PlacementManager::Instance().Cam()->orthographicSize * aspect;
    const int count = static_cast<int>(atlas->Frames().size());
    const float column = 2.0f * halfWidth / static_cast<float>(count);
    for (int index = 0; index < count; ++index)
    {
        engine::SceneObject& tile = engine::Instantiate(*animationTileMoldin, &Transform());
        engine::Sprite& sprite = *tile.GetComponent<engine::Sprite>();
        sprite.SetAtlas(atlas);
        sprite.SetFrame(index);
        tile.Transform().SetLocalScale({animation.tileSize.x, animation.tileSize.y, 1.0f});

        ScenodeAnimation& move = *tile.GetComponent<ScenodeAnimation>();
        // Each panel moves to the centre of its column. With an orthographic size of 3, halfWidth
        // is 4; four frames give columns 2 wide, and centres at -3, -1, 1 and 3.
        move.GetDataOfType(AnimationData::AnimationType::Move)->positionTo = {
            (static_cast<float>(index) + 0.5f) * column - halfWidth, 0.0f, depth};
        move.animationTime = animation.tileAnimationTime;
        move.startDelay = animation.delayBetweenTiles;
        tile.SetActive(false); // another page may be on the screen
        animationTiles.emplace_back(&move);
    }
}

void AnimationManager::PlayAnimation()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && level->Vehicle() != nullptr)
    {
        level->Vehicle()->StopEngine(); // nobody hears it behind the page
    }
    // If tiles are still playing, PlayFadout returns at once and the page carries on undisturbed.
    if (isAnimationRunning || !IsAnimationRegistered())
    {
        PlayFadout(-1.0f);
        return;
    }
    DestroyTiles(shownTiles);
    // Moving the tiles out leaves animationTiles empty, so the next page can be registered while
    // this one is on the screen.
    shownTiles = std::exchange(animationTiles, {});
    isAnimationRunning = true;
    pause.Stop();
    MenuManager::Instance().OpenMenu(window);
    AnimationStared();
    running = StartRoutine(PlayTiles());
}

engine::Routine AnimationManager::PlayTiles()
{
    co_await engine::RealSeconds(animationDelay);
    // The loop uses shownTiles across its waits, so the routine has to be stopped before that list
    // is cleared. With a delay of 1 s and three tiles of 0.5 s, they start at 1, 1.5 and 2 s, and
    // End follows at 2.5 s.
    for (std::size_t index = 0; index < shownTiles.size(); ++index)
    {
        ScenodeAnimation& tile = *shownTiles[index];
        tile.Object().SetActive(true);
        tile.InitAnimations();
        tile.Play();
        NextTile();
        co_await engine::RealSeconds(tile.animationTime);
    }
    End();
}

void AnimationManager::ShowAllTiles()
{
    if (!isAnimationRunning)
    {
        return;
    }
    // Otherwise the routine would go on to play the remaining tiles and call End a second time.
    StopRoutine(running);
    for (const engine::Ref<ScenodeAnimation>& tile : shownTiles)
    {
        tile->Object().SetActive(true);
        tile->InitAnimations();
        tile->Stop();
        tile->SetLastFrame();
    }
    End();
}

void AnimationManager::End()
{
    isAnimationRunning = false;
    // Only the first page waits before its first tile; later pages of this manager start without
    // the delay.
    animationDelay = 0.0f;
    AnimationEnded();
}

void AnimationManager::CloseAnimation()
{
    // Closing early first completes the page, so AnimationEnded comes before
    // AnimationWindowClosed. After a page that has run to its end this does nothing.
    ShowAllTiles();
    DestroyTiles(shownTiles);
    pause.Release();
    MenuManager::Instance().CloseMenu(window);
    AnimationWindowClosed();
}

// A negative time keeps the cover up until the level has loaded or a dialog starts; otherwise it
// is the duration in seconds.
void AnimationManager::PlayFadout(float time)
{
    if (isAnimationRunning)
    {
        return;
    }
    MenuManager::Instance().OpenMenu(window);
    isFadeRunning = true;
    pause.Stop();
    FadeOutStarted();
    // A cover that is already up loses its routine here, so an earlier timer cannot close the
    // newer cover.
    StopRoutine(running);
    running = StartRoutine(time < 0.0f ? CoverUntilLoaded() : CoverFor(time));
}

engine::Routine AnimationManager::CoverFor(float time)
{
    co_await engine::RealSeconds(time);
    CloseFade();
}

engine::Routine AnimationManager::CoverUntilLoaded()
{
    constexpr double moment = 0.5; // s
    GameManager::Instance()->LevelLoaded.Add(this, &AnimationManager::CloseFade);
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogStarted.Add(this, &AnimationManager::CloseFade); // the step begins with a talk
    }
    // The routine ends after Faded, but the cover stays until one of the events above calls
    // CloseFade. If that happens within the half second, CloseFade stops the routine and Faded is
    // not raised.
    co_await engine::RealSeconds(moment);
    Faded();
}

void AnimationManager::CloseFade()
{
    StopRoutine(running);
    isFadeRunning = false;
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Both subscriptions go, whichever event came first; otherwise the later one would close
        // the window again, perhaps over another page.
        level->LevelLoaded.Remove(this, &AnimationManager::CloseFade);
    }
    if (const engine::Ref<StoryManager> story = StoryManager::Instance())
    {
        story->DialogStarted.Remove(this, &AnimationManager::CloseFade);
    }
    FadeOutEnded();
    CloseAnimation();
}

void AnimationManager::DestroyTiles(Tiles& tiles)
{
    for (const engine::Ref<ScenodeAnimation>& tile : tiles)
    {
        // A tile may have been destroyed elsewhere in the meantime, which leaves its reference
        // null.
        if (tile != nullptr)
        {
            engine::Destroy(tile->Object());
        }
    }
    tiles.clear();
}
