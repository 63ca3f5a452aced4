/*
 * Presents the result of a level: time, score, stars or medals, personal best and world rank. The
 * start of a level clears what the last run left and notes the stars on record, so the end can
 * tell which are new. The end of a level unlocks the next one and starts the animation, either at
 * once or, when the stored advert note is 1, after the advert has ended or failed. One routine
 * then runs the steps in order and starts others beside it. It works in real time, because the
 * level is paused meanwhile. The rank arrives separately, through plugin events.
 */
#include "game/frontend/EndScreen.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteAnimation.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/AdManager.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelPrefsManager.h"
#include "game/online/LeaderboardManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/sound/AudioManager.h"
#include "game/ui/TextUtils.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/Animator.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;

namespace
{

void Play(Sound sound)
{
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->Play(sound);
    }
}

/// 1 when an advert stands between the level and this screen. Whoever shows it notes that here.
constexpr const char* advertKey = "AdWasShown";

} // namespace

void StarsVisualization::Describe(engine::TypeBuilder<StarsVisualization>& type)
{
    type.Field("medals", &StarsVisualization::medals);
}

void EndScreen::Stars::Describe(engine::TypeBuilder<Stars>& type)
{
    type.Field("star1", &Stars::star1).Field("star2", &Stars::star2).Field("star3", &Stars::star3);
}

void EndScreen::Describe(engine::TypeBuilder<EndScreen>& type)
{
    type.Field("timeFont", &EndScreen::timeFont)
        .Field("timeScoreFont", &EndScreen::timeScoreFont)
        .Field("targetTime", &EndScreen::targetTime)
        .Field("personalBest", &EndScreen::personalBest)
        .Field("worldRank", &EndScreen::worldRank)
        .Field("levelName", &EndScreen::levelName)
        .Field("particleEmiter", &EndScreen::particleEmiter)
        .Field("stars", &EndScreen::stars)
        .Field("starsVisualization", &EndScreen::starsVisualization)
        .Field("elementsSuccess", &EndScreen::elementsSuccess)
        .Field("elementsFailure", &EndScreen::elementsFailure)
        .Field("claimButton", &EndScreen::claimButton)
        .Field("textAnimationTime", &EndScreen::textAnimationTime)
        .Field("enableObjectDefaultTime", &EndScreen::enableObjectDefaultTime);
}

engine::Ref<EndScreen> EndScreen::Instance()
{
    return SceneSingleton<EndScreen>::Find();
}

void EndScreen::OnFirstFrame()
{
    // Added before the check of the gameplay type, so that the advert note is also cleared in
    // AsyncMultiplayer, where the rest of this screen takes no part.
    AdManager::FullscreenAdEnded.Add(this, &EndScreen::HandleFullScreenAdEnded);
    AdManager::FullscreenAdFailure.Add(this, &EndScreen::HandleFullscreenAdFailure);
    if (GameSettings::Instance().levelSettings.GameplayType() == GameplayType::AsyncMultiplayer)
    {
        return;
    }
    GameManager& level = *GameManager::Instance();
    level.GameFinished.Add(this, &EndScreen::HandleGameFinished);
    level.LevelPreload.Add(this, &EndScreen::HandleLevelStarts);
    level.LevelLoaded.Add(this, &EndScreen::HandleLevelStarts);
    PluginManager::GetWorldRankSucesfullEvent.Add(this, &EndScreen::HandleWorldRank);
    PluginManager::GetWorldRankFailEvent.Add(this, &EndScreen::HandleWorldRankFailure);
}

// --- When it begins

void EndScreen::HandleLevelStarts()
{
    pause.Release();
    // Ends whatever is left of the last animation, including the delayed claim button, before it
    // can touch the new run.
    StopAllRoutines();
    // A stopped routine never reaches its last line, which clears this flag. Left at true, it
    // would keep the next animation from starting.
    isEndAnimationPlaying = false;
    engine::Preferences().SetInt(advertKey, 0); // the game may have been closed during an advert
    const auto record = GameManager::Instance()->CurrentScoreData();
    // Read now because the comparison at the end needs the stars from before this run. A level
    // without a record counts as 0.
    starCountSave = record != nullptr ? record->StarCount : 0;
}

void EndScreen::HandleGameFinished()
{
    UnlockNextLevel(); // the game may be closed during an advert
    // With the note at 1 the animation waits, and HandleFullScreenAdEnded starts it.
    if (engine::Preferences().GetInt(advertKey) != 1)
    {
        PlayEndGameAnimation();
    }
}

void EndScreen::UnlockNextLevel()
{
    const GameManager& level = *GameManager::Instance();
    const std::string next = level.GetNextLevelName();
    // All three must hold: the run was finished, the level lets the next one be unlocked, and
    // there is a next one.
    if (level.GameResult() == GameResult::Finished && level.NextUnlocked() && !next.empty())
    {
        LevelPrefsManager::UnlockLevel(next);
    }
}

void EndScreen::HandleFullScreenAdEnded()
{
    if (engine::Preferences().GetInt(advertKey) != 1)
    {
        return; // it had nothing to do with the end of a level
    }
    // Cleared before playing, so a further advert event returns at the check above and does not
    // play the end again.
    engine::Preferences().SetInt(advertKey, 0);
    if (GameSettings::Instance().levelSettings.GameplayType() != GameplayType::AsyncMultiplayer)
    {
        PlayEndGameAnimation();
    }
}

void EndScreen::HandleFullscreenAdFailure()
{
    // A failed advert must not hold back the results, so it counts as one that has ended.
    HandleFullScreenAdEnded();
}

void EndScreen::PlayEndGameAnimation()
{
    starsPlayed = 0;
    MenuManager::Instance().OpenMenu("BackgroundMenu", false);
    MenuManager::Instance().OpenMenu("EndGameMenu", false);
    // exchange sets the flag and returns its old value, so a call during a running animation does
    // not start a second one over the same texts.
    if (!std::exchange(isEndAnimationPlaying, true))
    {
        StartRoutine(EndGameAnimation());
    }
}

// --- What it shows

engine::Routine EndScreen::EndGameAnimation()
{
    GameManager& level = *GameManager::Instance();
    const bool hasSucceeded = level.GameResult() == GameResult::Finished;
    // No next level means that the player has finished the last one.
    if (hasSucceeded && level.GetNextLevelName().empty())
    {
        MenuManager::Instance().OpenMenu("CongratulationsMenu");
    }
    SetResultElements();
    // Stars shown for an earlier run would otherwise still be visible.
    for (int number = 1; number <= 3; ++number)
    {
        Star(number)->SetActive(false);
    }
    if (particleEmiter != nullptr)
    {
        particleEmiter->SetActive(false);
    }
    SetLevelName();
    pause.StopAndSilence();

    for (const Font& font : {targetTime, personalBest, timeScoreFont, timeFont})
    {
        font->SetText("");
    }
    if (hasSucceeded)
    {
        timeScoreFont->SetText("0"); // counted last
    }
    // Shows N/A until an answer comes. It has to precede the request, or it could overwrite a rank
    // that arrives at once.
    HandleWorldRankFailure();
    if (hasSucceeded)
    {
        PluginManager::GetWorldRank(LeaderboardManager::Instance().GetCurrentLeaderboardID());
    }
    const float scoredTime = level.Score()->ScoredTime;
    const int pointsToReach = level.Score()->PointsForThreeStars();
    // A level with a points goal shows target and personal best as whole numbers, others as times.
    // With 5000 points for three stars the target counts up to 5000; with 0 it counts up to
    // BestTime in the time format.
    const auto format = pointsToReach > 0 ? &TextUtils::IntFormater : &TextUtils::TimeFormater;
    StartRoutine(
        AnimateText(0.0f, pointsToReach > 0 ? static_cast<float>(pointsToReach) : level.BestTime(),
                    targetTime, format, textAnimationTime));
    if (!hasSucceeded)
    {
        const engine::Ref<AudioManager> audio = AudioManager::Instance();
        // After a failure the numbers wait for the length of the audio's pause fade. Without an
        // AudioManager the wait is 0 seconds.
        co_await engine::RealSeconds(audio != nullptr ? audio->pauseFadeTime : 0.0f);
    }
    // Without a record the personal best stays empty; a record whose best is 0 shows N/A.
    if (const auto record = level.CurrentScoreData())
    {
        const float best =
            pointsToReach > 0 ? static_cast<float>(record->ScoreBest) : record->TimeBest;
        if (best > 0.0f)
        {
            StartRoutine(AnimateText(0.0f, best, personalBest, format, textAnimationTime));
        }
        else
        {
            personalBest->SetText("N/A");
        }
    }
    if (starsVisualization != nullptr)
    {
        // Puts up the stars or medals that need no animation, before the time starts to count.
        ShowMedal();
    }
    // Awaited, so the score and the stars begin only when the time has finished counting.
    co_await AnimateText(0.0f, scoredTime, timeFont, &TextUtils::TimeFormater, textAnimationTime);
    if (hasSucceeded)
    {
        // Started without waiting, so the stars or medals appear while the score counts up.
        StartRoutine(starsVisualization != nullptr ? AnimateMedals() : AnimateStars());
        co_await AnimateText(0.0f, static_cast<float>(level.Score()->finalScore), timeScoreFont,
                             &TextUtils::IntFormater, textAnimationTime);
    }
    if (starsVisualization == nullptr)
    {
        // Medals have their own sound in AnimateMedals, so this is left to the plain stars.
        HandleFinishSounds();
    }
    isEndAnimationPlaying = false;
}

void EndScreen::SetResultElements()
{
    const GameManager& level = *GameManager::Instance();
    const bool hasSucceeded = level.GameResult() == GameResult::Finished;
    elementsFailure->SetActive(!hasSucceeded);
    elementsSuccess->SetActive(hasSucceeded);
    claimButton->SetActive(false); // of the run before
    if (hasSucceeded)
    {
        StartRoutine(ClaimButtonDelay());
    }
}

engine::Routine EndScreen::ClaimButtonDelay()
{
    // Real seconds, since the level's clock stands still under the pause.
    co_await engine::RealSeconds(1.0);
    claimButton->SetActive(true);
}

void EndScreen::SetLevelName()
{
    const std::string& name = GameSettings::Instance().levelSettings.LevelName();
    const std::string rest = engine::Replace(name, "level", "");
    std::optional<int> number = MissionNames::NumberOf(name);
    if (!number.has_value() && rest.size() >= 2)
    {
        // Used when MissionNames has no number for the name. "level12b" leaves "12b", whose first
        // two characters give "MISSION 12". If fewer than two characters are left, or they are no
        // number, the plain name is shown.
        number = engine::ParseInt(rest.substr(0, 2));
    }
    levelName->SetText(number.has_value() ? "MISSION " + std::to_string(*number) : name);
}

engine::Routine EndScreen::AnimateText(float from, float to, Font font,
                                       FormatValueToString formater, float animationTime)
{
    const double start = engine::Time::Real();
    float value = from;
    float elapsed = 0.0f;
    // With an animation time of 0 the loop is skipped, which also avoids the division, and the
    // final value appears at once.
    while (elapsed < animationTime)
    {
        // Each step starts from the value reached so far and not from the first one, so the count
        // closes in on its target.
        value = engine::Lerp(value, to, engine::Time::ShareAt60(elapsed / animationTime));
        font->SetText(formater(value));
        co_await engine::NextFrame();
        elapsed = static_cast<float>(engine::Time::Real() - start);
    }
    // The steps need not land exactly on the target, so the true value is written at the end.
    font->SetText(formater(to));
}

// --- Stars

EndScreen::ObjectRef EndScreen::Star(int number) const
{
    // Any number other than 1 or 2 gives the third star, so callers have to keep to 1 to 3.
    return number == 1 ? stars.star1 : number == 2 ? stars.star2 : stars.star3;
}

engine::Routine EndScreen::AnimateStars()
{
    const int count = GameManager::Instance()->Score()->StarCount;
    for (int number = 1; number <= std::min(count, 3); ++number)
    {
        // Awaiting each star makes them appear one after the other.
        co_await SetStarState(Star(number));
    }
}

engine::Routine EndScreen::SetStarState(ObjectRef star)
{
    if (const auto pictures = star->GetComponent<engine::SpriteAnimation>())
    {
        pictures->SetFrame(1);
    }
    // Takes the sounds in turn: the first star plays Star1, the second the value after it. This
    // relies on the star sounds standing next to each other in the enum.
    Play(static_cast<Sound>(static_cast<int>(Sound::Star1) + starsPlayed));
    ++starsPlayed;
    co_await EnableObject(star, 0.0f, 1.0f, enableObjectDefaultTime);
}

engine::Routine EndScreen::EnableObject(ObjectRef object, float startScale, float targetScale,
                                        float time)
{
    object->SetActive(true);
    // Set in the same step as the activation, so the object is not seen at its old size before it
    // grows.
    object->Transform().SetLocalScale(Vector3::One() * startScale);
    co_await AnimationContainers::Animator::ScaleToRealTime(
        &object->Transform(), Vector3::One() * targetScale, time, Ease::EaseOutElastic);
}

void EndScreen::EnableObjectDefault(ObjectRef object)
{
    StartRoutine(EnableObject(object, 0.0f, 1.0f, enableObjectDefaultTime));
}

void EndScreen::SetCommentState(ObjectRef comment, float startScale, float scale, float time)
{
    StartRoutine(EnableObject(comment, startScale, scale, time));
}

// Shows at once what AnimateMedals will not animate. The two must agree, or a star would be
// missing or appear without its animation.
void EndScreen::ShowMedal()
{
    const int count = GameManager::Instance()->Score()->StarCount;
    const bool isBetter = starCountSave < count;
    const std::vector<engine::Ref<ScenodeAnimation>>& medals = starsVisualization->medals;
    if (medals.empty())
    {
        // After a better run the last star is left for AnimateMedals. With 1 star on record and 3
        // now, stars 1 and 2 appear at once and star 3 is animated; with 2 on record and 2 now,
        // both appear at once.
        for (int number = 1; number <= std::min(isBetter ? count - 1 : count, 3); ++number)
        {
            Star(number)->SetActive(true);
            Star(number)->Transform().SetLocalScale(Vector3::One());
        }
        return;
    }
    // Only medals that were on record and earned again count as old. With 1 on record and 3 now,
    // the first is shown finished and the other two are left to AnimateMedals.
    const auto shown = static_cast<std::size_t>(std::min(starCountSave, count));
    for (std::size_t index = 0; index < std::min(shown, medals.size()); ++index)
    {
        medals[index]->Object().SetActive(true);
        medals[index]->SetLastFrame();
    }
}

engine::Routine EndScreen::AnimateMedals()
{
    const int count = GameManager::Instance()->Score()->StarCount;
    // No more stars than before means that ShowMedal has already shown them all.
    if (starCountSave >= count)
    {
        co_return;
    }
    const std::vector<engine::Ref<ScenodeAnimation>>& medals = starsVisualization->medals;
    if (medals.empty())
    {
        Play(Sound::Highscore);
        co_await SetStarState(Star(count));
        co_return;
    }
    for (std::size_t index = 0; index < medals.size(); ++index)
    {
        const engine::Ref<ScenodeAnimation> medal = medals[index];
        // Medals that ShowMedal switched on are active and are passed over, so only the new ones
        // play.
        if (count > static_cast<int>(index) && !medal->IsActiveAndEnabled())
        {
            Play(Sound::Highscore);
            medal->Object().SetActive(true);
            medal->Play();
            // Waits for the length of this medal's animation before the next one starts.
            co_await engine::RealSeconds(medal->animationTime);
        }
    }
}

void EndScreen::HandleFinishSounds()
{
    const VorurazIvoz::Scoring::IScore& score = *GameManager::Instance()->Score();
    // A first run is a highscore by default, so it gets the sound only with all stars. The
    // particles below are kept for beating an earlier result.
    if (score.isHighscore && (!score.isFirst || score.AllStars()))
    {
        Play(Sound::Highscore);
        if (!score.isFirst && particleEmiter != nullptr)
        {
            particleEmiter->SetActive(true);
        }
    }
    if (score.finalScore != 0)
    {
        Play(Sound::Lowscore);
    }
    // The count comes from SetStarState, so this extra sound follows only when three stars have
    // been played in this run.
    if (starsPlayed == 3)
    {
        Play(Sound::Star4);
    }
}

// --- The player's rank

void EndScreen::HandleWorldRank(const std::string& rank)
{
    constexpr int lastShown = 99999;
    const std::optional<int> number = engine::ParseInt(rank);
    if (!number.has_value())
    {
        HandleWorldRankFailure();
    }
    else if (worldRank != nullptr)
    {
        // 99999 is still shown as it came, while 100000 becomes "100k+".
        worldRank->SetText(*number > lastShown ? "100k+" : rank);
    }
}

void EndScreen::HandleWorldRankFailure()
{
    if (worldRank != nullptr)
    {
        worldRank->SetText("N/A");
    }
}
