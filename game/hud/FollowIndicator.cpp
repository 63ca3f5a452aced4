/*
 * Drives the display for following a vehicle: a distance bar, a mark and two countdowns. Callers
 * feed the bar through SetProgress; its zone changes are turned into a DistanceBracket and sent on
 * as WarningDistanceChanged. The ends of the timers are likewise passed on as events of the
 * indicator. Loading a vehicle puts the bar, timers and animation back to their starting state.
 */
#include "game/hud/FollowIndicator.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/hud/TranslatePosition.h"
#include "game/level/GameManager.h"
#include "game/mission/finishes/FollowVehicleFinish.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/displays/BarProgress.h"
#include "game/ui/displays/RoundProgress.h"
#include "game/ui/tween/ScenodeAnimation.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Levels::FollowVehicleFinish;

namespace
{

// Accepts a null timer, so a scene may do without the one for visibility. The object is switched
// on before the countdown starts, because StopTimer leaves it inactive.
void StartTimer(const engine::Ref<RoundProgress>& timer, float time)
{
    if (timer != nullptr)
    {
        timer->Object().SetActive(true);
        timer->belongsToLevel = true;
        timer->PlayProgress(time);
    }
}

void StopTimer(const engine::Ref<RoundProgress>& timer)
{
    if (timer != nullptr)
    {
        timer->StopProgress();
        timer->Object().SetActive(false);
    }
}

} // namespace

// A free function, since an enum cannot have a static Describe of its own as the classes do.
void Describe(engine::TypeBuilder<FollowIndicator::DistanceBracket>& type)
{
    using DistanceBracket = FollowIndicator::DistanceBracket;
    type.Name("FollowIndicator+DistanceBracket")
        .Value("TooClose", DistanceBracket::TooClose)
        .Value("JustRight", DistanceBracket::JustRight)
        .Value("TooFar", DistanceBracket::TooFar);
}

void FollowIndicator::Describe(engine::TypeBuilder<FollowIndicator>& type)
{
    type.Field("roundProgressVisibility", &FollowIndicator::roundProgressVisibility)
        .Field("roundProgressDistance", &FollowIndicator::roundProgressDistance)
        .Field("barProgress", &FollowIndicator::barProgress)
        .Field("carIndicator", &FollowIndicator::carIndicator)
        .Field("scenodeAnimation", &FollowIndicator::scenodeAnimation);
}

engine::Ref<FollowIndicator> FollowIndicator::Instance()
{
    return SceneSingleton<FollowIndicator>::Find();
}

void FollowIndicator::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &FollowIndicator::Unmark);
        level->VehicleLoaded.Add(this, &FollowIndicator::HandleVehicleLoaded);
        level->EndGameAnimationStarted.Add(this, &FollowIndicator::HideIndicator);
    }
    // The bar and the distance timer must be set in the scene; the visibility timer may be absent.
    barProgress->ZoneChanged.Add(this, &FollowIndicator::HandleZoneChanged);
    roundProgressDistance->TimePassed.Add(this, &FollowIndicator::HandleDistanceTimePassed);
    if (roundProgressVisibility != nullptr)
    {
        roundProgressVisibility->TimePassed.Add(this, &FollowIndicator::HandleVisibilityTimePassed);
    }
}

void FollowIndicator::HandleVehicleLoaded()
{
    constexpr float middle = 0.5f;
    barProgress->SetProgress(middle);
    HideVisibilityTimer();
    HideDistanceTimer();
    // Resets the state and rewinds at once, where HideIndicator would play the animation
    // backwards.
    isShown = false;
    scenodeAnimation->Stop();
    scenodeAnimation->Rewind();
}

void FollowIndicator::HandleZoneChanged(int zone)
{
    constexpr int zones = 3;
    // The cast gives null for any other kind of finish, and for no finish at all; zone changes are
    // then ignored and the bracket keeps its value.
    const bool isFollowing = dynamic_cast<FollowVehicleFinish*>(
                                 GameManager::Instance()->FinishMonitor().Get()) != nullptr;
    // Zones are numbered from the far end, the brackets from the near end, so the order is
    // reversed: zone 0 becomes 2, TooFar, zone 1 stays JustRight, and zone 2 becomes 0, TooClose.
    // Higher zones have no bracket and are left out.
    if (isFollowing && zone < zones)
    {
        // The bar grows as the vehicle comes nearer.
        bracket = static_cast<DistanceBracket>(zones - 1 - zone);
        // Sent after the bracket is stored, so a listener that calls distance() gets the new
        // value.
        WarningDistanceChanged(bracket);
    }
}

float FollowIndicator::Progress() const
{
    return barProgress->Progress();
}

void FollowIndicator::SetProgress(float value)
{
    barProgress->SetProgress(value);
}

void FollowIndicator::SetRightDistance(float begin, float end)
{
    // The first two zones hold the two limits, so the bar needs at least two colour zones; at()
    // throws if there are fewer. InitColorZones comes last, when both limits are in place.
    std::vector<BarProgress::ColorZone>& zones = barProgress->colorZones;
    zones.at(0).changeValue = begin;
    zones.at(1).changeValue = end;
    barProgress->InitColorZones();
}

void FollowIndicator::Mark(engine::Transform& vehicle, float height)
{
    if (carIndicator != nullptr)
    {
        carIndicator->Object().SetActive(true);
        carIndicator->worldTarget = &vehicle;
        // The same height is used for the outside and the cab camera, so the mark keeps its place
        // over the vehicle when the view changes.
        carIndicator->targetOffsetOutsideCam = {0.0f, height, 0.0f};
        carIndicator->targetOffsetCabCam = {0.0f, height, 0.0f};
    }
}

void FollowIndicator::Unmark()
{
    if (carIndicator != nullptr)
    {
        // The old target stays set while the mark is inactive; the next call of Mark replaces it.
        carIndicator->Object().SetActive(false);
    }
}

void FollowIndicator::ShowIndicator()
{
    isShown = true;
    scenodeAnimation->Play();
}

void FollowIndicator::HideIndicator()
{
    // Without this check a second call, such as at the end of the game after the indicator was
    // already hidden, would play the hiding animation again.
    if (isShown)
    {
        isShown = false;
        scenodeAnimation->PlayReverse();
    }
}

void FollowIndicator::ShowVisibilityTimer(float time)
{
    StartTimer(roundProgressVisibility, time);
}

void FollowIndicator::HideVisibilityTimer()
{
    StopTimer(roundProgressVisibility);
}

void FollowIndicator::ShowDistanceTimer(float time)
{
    StartTimer(roundProgressDistance, time);
}

void FollowIndicator::HideDistanceTimer()
{
    StopTimer(roundProgressDistance);
}

bool FollowIndicator::IsRunning() const
{
    // A scene without the visibility timer reports false; the distance timer has no influence.
    return roundProgressVisibility != nullptr && roundProgressVisibility->IsRunning();
}
