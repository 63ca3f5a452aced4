#pragma once

#include "engine/core/Component.h"
#include "engine/scene/TimeHold.h"

#include <string>
#include <vector>

namespace engine
{
class SpriteFont;
}
class ScenodeAnimation;

/// Medals that take the place of the end screen's stars.
class StarsVisualization final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StarsVisualization>& type);

    std::vector<engine::Ref<ScenodeAnimation>> medals; ///< for the first, second and third star
};

/// What the player sees when a level has ended: times, points and stars, one after the other. All
/// of it runs on the wall clock, for the level stands still.
class EndScreen final : public engine::Component
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;
    using Font = engine::Ref<engine::SpriteFont>;
    using FormatValueToString = std::string (*)(float value);

    struct Stars
    {
        ObjectRef star1;
        ObjectRef star2;
        ObjectRef star3;

        static void Describe(engine::TypeBuilder<Stars>& type);
    };

    static void Describe(engine::TypeBuilder<EndScreen>& type);

    /// Null outside the game scene.
    static engine::Ref<EndScreen> Instance();

    /// Counts a text up, or down, to a value. The caller starts it on the end screen.
    engine::Routine AnimateText(float from, float to, Font font, FormatValueToString formater,
                                float animationTime);

    /// Lets an object pop up.
    engine::Routine EnableObject(ObjectRef object, float startScale, float targetScale, float time);
    void EnableObjectDefault(ObjectRef object);
    void SetCommentState(ObjectRef comment) { SetCommentState(comment, 0.0f, 1.0f, 0.5f); }
    void SetCommentState(ObjectRef comment, float startScale, float scale, float time);

    void OnFirstFrame() override;

    Font timeFont;      ///< of this run
    Font timeScoreFont; ///< the points
    Font targetTime;
    Font personalBest;
    Font worldRank; ///< may be absent
    Font levelName;
    ObjectRef particleEmiter; ///< for a new record; may be absent
    Stars stars;
    engine::Ref<StarsVisualization> starsVisualization; ///< may be absent
    ObjectRef elementsSuccess;
    ObjectRef elementsFailure;
    ObjectRef claimButton;
    float textAnimationTime = 1.2f;        ///< s
    float enableObjectDefaultTime = 0.75f; ///< s

    /// The level stands and is silent behind this screen. What needs its time or sound here lets
    /// them go on for a while.
    engine::TimeHold pause{"end screen"};

private:
    void HandleGameFinished();
    void HandleFullScreenAdEnded();
    void HandleFullscreenAdFailure();
    void HandleLevelStarts();
    void HandleWorldRank(const std::string& rank);
    void HandleWorldRankFailure();

    static void UnlockNextLevel();
    void PlayEndGameAnimation();
    engine::Routine EndGameAnimation();
    void SetResultElements();
    engine::Routine ClaimButtonDelay();
    void SetLevelName();
    engine::Routine AnimateStars();
    engine::Routine AnimateMedals();
    engine::Routine SetStarState(ObjectRef star);

    /// Shows at once what the player had earned before.
    void ShowMedal();
    void HandleFinishSounds();
    ObjectRef Star(int number) const;

    int starCountSave = 0; ///< of the level's record, before this run
    int starsPlayed = 0;   ///< how many have sounded
    bool isEndAnimationPlaying = false;
};
