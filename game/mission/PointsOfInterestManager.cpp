/*
 * Keeps the points of interest of a level and turns a visit into more time, a message or the end
 * of the step. PointVisited is the centre: it changes the time limit, tells the listeners, then
 * either ends the step or shows the bonus. When another step follows, EndStep leads to
 * CallAnimation, which waits for the comic through two events and loads the step from
 * LoadNextStep. NextPoint stands apart from this path and remembers its choice between calls.
 */
#include "game/mission/PointsOfInterestManager.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/AnimationManager.h"
#include "game/mission/PointOfInterest.h"
#include "game/scenes/SceneSingleton.h"

#include <algorithm>
#include <limits>

using VorurazIvoz::GameConfiguration::TimeFlow;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void PointsOfInterestManager::Describe(engine::TypeBuilder<PointsOfInterestManager>& type)
{
    type.Field("allowGameFinishOnLastPoint", &PointsOfInterestManager::allowGameFinishOnLastPoint);
}

engine::Ref<PointsOfInterestManager> PointsOfInterestManager::Instance()
{
    return SceneSingleton<PointsOfInterestManager>::Find();
}

void PointsOfInterestManager::RegisterPoint(PointOfInterest& point)
{
    // A second registration of the same point changes nothing; a double entry would distort the
    // counts behind VisitedAll.
    if (std::find(points.begin(), points.end(), &point) == points.end())
    {
        points.emplace_back(&point);
    }
}

void PointsOfInterestManager::DeregisterPoint(PointOfInterest& point)
{
    // Entries equal to null go as well, because visitedPoints and NextPoint follow the references
    // without a check.
    std::erase_if(points, [&](const engine::Ref<PointOfInterest>& other) {
        return other == nullptr || other == &point;
    });
}

int PointsOfInterestManager::visitedPoints() const
{
    return static_cast<int>(std::count_if(points.begin(), points.end(),
                                          [](const auto& point) { return point->IsVisited(); }));
}

engine::Ref<PointOfInterest> PointsOfInterestManager::NextPoint(const engine::Vector3& from)
{
    constexpr float clearly = 0.7f; // of the way to the present one
    const auto wayTo = [&from](const PointOfInterest& point) {
        return Distance(point.Transform().Position(), from);
    };
    // A visited target is dropped first, so that it neither sets the limit below nor comes back as
    // the result when no point is left.
    if (nextPoint != nullptr && nextPoint->IsVisited())
    {
        nextPoint = nullptr;
    }
    // With the present target 100 units away, another must be nearer than 70 to replace it, which
    // keeps the target from flickering between two similar distances. Without a target, infinity
    // lets the first unvisited point in.
    float longest =
        nextPoint != nullptr ? wayTo(*nextPoint) * clearly : std::numeric_limits<float>::infinity();
    for (const engine::Ref<PointOfInterest>& point : points)
    {
        if (!point->IsVisited() && wayTo(*point) < longest)
        {
            // From here the bare distance counts, without the factor, so the rest of the loop
            // finds the nearest of those that passed.
            longest = wayTo(*point);
            nextPoint = point;
        }
    }
    return nextPoint;
}

void PointsOfInterestManager::PointVisited(PointOfInterest& point, float bonus)
{
    GameManager::Instance()->IncreaseTimeLimit(bonus);
    PointOfInterestVisited(point);
    // An undone visit ends here: time and listeners are dealt with, but it must neither finish the
    // step nor announce a bonus. The caller has to change the point's visited state before the
    // call, as this check and VisitedAll both read it.
    if (!point.IsVisited())
    {
        return;
    }
    if (VisitedAll() && allowGameFinishOnLastPoint)
    {
        EndStep();
    }
    else
    {
        ShowBonus(point);
    }
}

void PointsOfInterestManager::EndStep()
{
    GameManager& level = *GameManager::Instance();
    level.HasNextStep() ? CallAnimation() : level.PlayEndGameAnimation();
}

void PointsOfInterestManager::CallAnimation()
{
    const engine::Ref<AnimationManager> comics = AnimationManager::Instance();
    if (comics == nullptr)
    {
        // Without a comic there is no event to wait for, so the next step loads at once. The
        // return also keeps StopWaiting from following a null reference.
        GameManager::Instance()->LoadLevel(true);
        return;
    }
    StopWaiting(); // a restart may have broken the last page off
    // Either event may come first; both lead to the same handler.
    comics->AnimationEnded.Add(this, &PointsOfInterestManager::LoadNextStep);
    comics->Faded.Add(this, &PointsOfInterestManager::LoadNextStep);
    comics->PlayAnimation();
}

void PointsOfInterestManager::StopWaiting()
{
    const engine::Ref<AnimationManager> comics = AnimationManager::Instance();
    comics->AnimationEnded.Remove(this, &PointsOfInterestManager::LoadNextStep);
    comics->Faded.Remove(this, &PointsOfInterestManager::LoadNextStep);
}

void PointsOfInterestManager::LoadNextStep()
{
    // Both subscriptions go before loading, so that the other event can't load the step a second
    // time.
    StopWaiting();
    GameManager::Instance()->LoadLevel(true);
}

void PointsOfInterestManager::ShowBonus(const PointOfInterest& point) const
{
    // More time says nothing to whom time doesn't run out, nor while a rewind shows the visit.
    const bool isTimeRunningOut =
        GameConfigDataManager::Instance().Config().TimeSettings->TimeFlow == TimeFlow::Decrease &&
        GameSettings::Instance().levelSettings.GameDifficulty() != GameDifficulty::Baby;
    const bool isPlayed = GameManager::Instance()->GameState() == GameState::Playing;
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (isTimeRunningOut && isPlayed && display != nullptr)
    {
        constexpr float textAnimationTime = 0.5f; // s
        constexpr float duration = 0.25f;         // s
        display->DisplayMessage("Bonus time: +" + engine::ToText(point.TimeBonus()) + " sec",
                                textAnimationTime, duration);
    }
}
