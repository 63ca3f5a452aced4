#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/TimeHold.h"

#include <vector>

class LevelAnimation;
class MenuWindow;
class ScenodeAnimation;

/// Shows the comics between the steps of a level, in the window on its object: the panels come in
/// one after another, and the next step loads behind the full page. Where a step has no comic the
/// window covers the change. The level waits behind it.
class AnimationManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AnimationManager>& type);

    /// Null when the scene has none.
    static engine::Ref<AnimationManager> Instance();

    /// Makes a comic the next to be played, in place of one that is still waiting.
    void RegisterAnimation(const LevelAnimation& animation);

    /// Plays the comic that waits; without one the window covers the screen until the next level
    /// has loaded.
    void PlayAnimation();

    /// Covers the screen for some seconds on the wall clock; below 0: until the next level has
    /// loaded. Nothing happens while a comic runs.
    void PlayFadout(float time);
    void CloseFade();

    /// Goes to the full page at once.
    void ShowAllTiles();

    /// Takes the page away.
    void CloseAnimation();

    bool IsAnimationRegistered() const { return !animationTiles.empty(); }
    bool IsFadeRunning() const { return isFadeRunning; }

    engine::Event<> AnimationStared; ///< the panels begin to come
    engine::Event<> NextTile;        ///< one more comes
    engine::Event<> AnimationEnded;  ///< the page is full
    engine::Event<> FadeOutStarted;  ///< the screen is covered
    engine::Event<> Faded;           ///< it has been for a moment
    engine::Event<> FadeOutEnded;
    engine::Event<> AnimationWindowClosed;

    void OnCreate() override;

private:
    using Tiles = std::vector<engine::Ref<ScenodeAnimation>>;

    engine::Routine PlayTiles();
    engine::Routine CoverFor(float time);
    engine::Routine CoverUntilLoaded();
    void HandleLevelPreload() { DestroyTiles(animationTiles); }
    void HandleGameRestart();
    void End();
    static void DestroyTiles(Tiles& tiles);

    // Settings
    float animationDelay = 0.0f; ///< before the first panel of the first comic, s
    engine::Ref<engine::SceneObject>
        animationTileMoldin; ///< a panel: a sprite that moves to its place

    engine::Ref<MenuWindow> window;
    Tiles animationTiles; ///< of the comic that waits
    Tiles shownTiles;     ///< of the page on the screen
    engine::TimeHold pause{"comic"};
    bool isAnimationRunning = false;
    bool isFadeRunning = false;
    engine::RoutineHandle running;
};
