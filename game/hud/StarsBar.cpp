/*
 * Shows the level's time and the number of stars the score gives at present. A loaded vehicle
 * resets the display; after that, frames write the clock and, once play has begun, compare the
 * score's star count with currentStar. A change swaps the star objects, and an animation runs on
 * the current star while it is about to be lost. Entry i of the list stands for i + 1 stars, so
 * counts are lowered by one before StarAt is asked.
 */
#include "game/hud/StarsBar.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/IScore.h"
#include "game/level/LevelSettings.h"
#include "game/ui/TextUtils.h"
#include "game/ui/tween/ScenodeAnimation.h"

using VorurazIvoz::GameConfiguration::TimeFlow;

namespace
{

bool CountsUp()
{
    return GameConfigDataManager::Instance().Config().TimeSettings->TimeFlow == TimeFlow::Increase;
}

void Rest(ScenodeAnimation& animation)
{
    animation.Stop();
    animation.SetAnimationTime(animation.animationTime * 0.5f);
}

void Show(const engine::Ref<engine::SceneObject>& object, bool show)
{
    if (object != nullptr)
    {
        object->SetActive(show);
    }
}

} // namespace

void StarsBar::Star::Describe(engine::TypeBuilder<Star>& type)
{
    type.Field("starAnimation", &Star::starAnimation)
        .Field("starOff", &Star::starOff)
        .Field("starOn", &Star::starOn);
}

void StarsBar::Describe(engine::TypeBuilder<StarsBar>& type)
{
    type.Field("elapsedTime", &StarsBar::elapsedTime)
        .Field("stars", &StarsBar::stars)
        .Field("medalTime", &StarsBar::medalTime);
}

void StarsBar::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &StarsBar::HandleVehicleLoaded);
    }
}

StarsBar::Star* StarsBar::StarAt(int index)
{
    return index >= 0 && index < static_cast<int>(stars.size())
               ? &stars[static_cast<std::size_t>(index)]
               : nullptr;
}

void StarsBar::HandleVehicleLoaded()
{
    // One past the last entry: StarAt gives null for it, so the first ChangeStar switches nothing
    // off and leaves what ResetStars has lit.
    currentStar = static_cast<int>(stars.size());
    // A BringToRest still waiting from the last run could otherwise stop an animation of the new
    // one.
    StopAllRoutines();
    const bool isTimed = !VorurazIvoz::Scoring::ComfortScore::CountsNow();
    Object().SetActive(isTimed);
    if (!isTimed)
    {
        return;
    }
    const GameManager& level = *GameManager::Instance();
    const bool isStopped = level.IsInfiniteTime() && !CountsUp();
    // ShowClock would write over NO LIMIT in the next frame, so the component is switched off as
    // well.
    SetEnabled(!isStopped);
    elapsedTime->SetText(isStopped ? "NO LIMIT" : "");
    if (medalTime != nullptr)
    {
        medalTime->SetText("");
    }
    ResetStars(level);
}

void StarsBar::ResetStars(const GameManager& level)
{
    for (const Star& star : stars)
    {
        Show(star.starOn, false);
        Show(star.starOff, false);
        Rest(*star.starAnimation);
    }
    // A later step of a level goes on with the stars that are left.
    const std::string number =
        engine::Replace(level.CurrentLevelSettings()->LevelName, "level", "");
    // With three entries, level12 leaves 12, a number, so all three stars are held and entry 2 is
    // lit. A name that leaves no number takes the score's count; a count of 0 gives index -1 and
    // lights none.
    const int held = engine::ParseInt(number) ? static_cast<int>(stars.size())
                                              : level.Score()->CalculateStarsCount();
    if (const Star* star = StarAt(held - 1))
    {
        Show(star->starOn, true);
    }
}

void StarsBar::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || !level->IsLevelLoaded() || level->IsLoadingLevel())
    {
        return;
    }
    ShowClock(*level);
    if (level->IsGameStarted())
    {
        CheckStars(*level);
    }
}

void StarsBar::ShowClock(GameManager& level)
{
    if (!CountsUp())
    {
        elapsedTime->SetText(TextUtils::TimeFormater(level.TimeLeft()));
        return;
    }
    elapsedTime->SetText(TextUtils::TimeFormater(level.ElapsedTime() + level.PenaltyTime()));
    if (medalTime != nullptr)
    {
        // For a best time of 60 s, entry 2 shows 60 and entry 1 shows 120; entry 0 shows a dash.
        const float keepsStars = currentStar >= 2 ? level.BestTime() : 2.0f * level.BestTime();
        medalTime->SetText(currentStar >= 1 ? TextUtils::TimeFormater(keepsStars) : "-");
    }
}

void StarsBar::CheckStars(const GameManager& level)
{
    const int star = level.Score()->CalculateStarsCount() - 1;
    if (StarAt(star) == nullptr)
    {
        return;
    }
    // Comes before the warning, which uses the entry at currentStar without a check for null.
    if (star != currentStar)
    {
        ChangeStar(star);
    }
    constexpr float shortlyBefore = 0.15f;
    WarnAboutStar(level.Score()->CalculateStarsLimit() < shortlyBefore);
}

void StarsBar::ChangeStar(int newStar)
{
    Star& gained = *StarAt(newStar);
    if (const Star* lost = StarAt(currentStar))
    {
        if (lost->starAnimation->IsPlaying())
        {
            StartRoutine(BringToRest(lost->starAnimation)); // at once when it is hidden now
        }
        Show(lost->starOn, false);
        // From entry 2 down to 1, entry 2 shows its lost picture; on the way up the old entry is
        // just hidden.
        Show(lost->starOff, newStar < currentStar);
        Show(gained.starOff, false);
        Show(gained.starOn, true);
    }
    currentStar = newStar;
}

void StarsBar::WarnAboutStar(bool isAboutToBeLost)
{
    ScenodeAnimation& animation = *StarAt(currentStar)->starAnimation;
    if (isAboutToBeLost && !animation.IsPlaying())
    {
        animation.Play(animation.animationTime * 0.5f);
    }
    else if (!isAboutToBeLost && animation.IsPlaying())
    {
        Rest(animation);
    }
}

engine::Routine StarsBar::BringToRest(engine::Ref<ScenodeAnimation> animation)
{
    const float rest = animation->animationTime * 0.5f;
    const bool wasBefore = animation->CurrentTime() < rest;
    co_await engine::Until(
        [=] { return !animation->IsPlaying() || (animation->CurrentTime() < rest) != wasBefore; });
    Rest(*animation);
}
