/*
 * Shows the parking precision as the width of a bar, beside a mark for the precision required.
 * Events choose currentParkingPoint: the level's precise finish to begin with, a checkpoint once
 * parking has started there, and the finish again after that checkpoint is visited. OnFrame polls
 * the point, shows or hides the indicator with its zone and eases the bar. Whoever changes the
 * point has to call PlaceRequiredMark as well, since the mark depends on it.
 */
#include "game/hud/ParkingIndicator.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/mission/Checkpoint.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/finishes/PreciseParkingFinish.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Levels::PreciseParkingFinish;

void ParkingIndicator::Describe(engine::TypeBuilder<ParkingIndicator>& type)
{
    type.Field("precisionBar", &ParkingIndicator::precisionBar)
        .Field("requiredPrecisionIndicator", &ParkingIndicator::requiredPrecisionIndicator)
        .Field("colorStart", &ParkingIndicator::colorStart)
        .Field("colorFinish", &ParkingIndicator::colorFinish);
}

void ParkingIndicator::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &ParkingIndicator::HandleVehicleLoaded);
        level->LevelLoaded.Add(this, &ParkingIndicator::HandleLevelLoaded);
        level->GameFinished.Add(this, &ParkingIndicator::HandleGameFinished);
    }
}

void ParkingIndicator::HandleVehicleLoaded()
{
    // Null when the level has another kind of finish; OnFrame then rests until a checkpoint takes
    // over.
    preciseParkingFinish = engine::Ref(
        dynamic_cast<PreciseParkingFinish*>(GameManager::Instance()->FinishMonitor().Get()));
    currentParkingPoint = preciseParkingFinish;
    SetState(false);
    PlaceRequiredMark();
}

void ParkingIndicator::HandleLevelLoaded()
{
    const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance();
    if (waypoints == nullptr)
    {
        return;
    }
    for (const engine::Ref<Waypoint>& waypoint : waypoints->Waypoints())
    {
        if (Checkpoint* checkpoint = dynamic_cast<Checkpoint*>(waypoint.Get()))
        {
            // Removed first, so that a repeated LevelLoaded doesn't subscribe the handlers twice.
            checkpoint->ParkingStarted.Remove(this, &ParkingIndicator::HandleParkingStarted);
            checkpoint->ParkingStarted.Add(this, &ParkingIndicator::HandleParkingStarted);
            checkpoint->WaypointVisited.Remove(this, &ParkingIndicator::HandleWaypointVisited);
            checkpoint->WaypointVisited.Add(this, &ParkingIndicator::HandleWaypointVisited);
        }
    }
}

void ParkingIndicator::HandleParkingStarted(Checkpoint& checkpoint)
{
    currentParkingPoint = &checkpoint;
    PlaceRequiredMark();
}

void ParkingIndicator::HandleWaypointVisited(Waypoint& waypoint)
{
    // Visiting some other waypoint must not take the indicator away from the present parking
    // place.
    if (currentParkingPoint == dynamic_cast<IParkingPoint*>(&waypoint))
    {
        currentParkingPoint = preciseParkingFinish;
        PlaceRequiredMark();
        SetState(false);
    }
}

void ParkingIndicator::HandleGameFinished()
{
    // After a success the precision stays to be admired.
    if (GameManager::Instance()->TimeLeft() == 0.0f)
    {
        SetState(false);
    }
}

void ParkingIndicator::OnFrame()
{
    if (currentParkingPoint == nullptr)
    {
        return;
    }
    if (currentParkingPoint->IsInFinishZone() != isShown)
    {
        SetState(!isShown);
    }
    if (!isShown)
    {
        return;
    }
    constexpr float speed = 5.0f; // share of the way, per second
    // The clamp keeps the bar from overshooting: a frame longer than 0.2 s goes the whole way and
    // no further.
    const float share = engine::Clamp01(engine::Time::Delta() * speed);
    // At 0.1 s a frame the share is 0.5: towards a precision of 0.8 the bar goes from 0 to 0.4,
    // then to 0.6.
    scale.x += (currentParkingPoint->ParkingPrecision() - scale.x) * share;
    precisionBar->Transform().SetLocalScale(scale);
    // Compares the eased width, not the precision itself, so the colour turns only when the bar
    // that is seen has passed the mark.
    const bool isEnough = scale.x > currentParkingPoint->RequiredPrecision();
    precisionBar->SetColour(
        Lerp(precisionBar->Colour(), isEnough ? colorFinish : colorStart, share));
}

void ParkingIndicator::SetState(bool show)
{
    isShown = show;
    if (!show)
    {
        // Emptied on hiding, so that the bar grows from nothing at the next parking place.
        scale.x = 0.0f;
        precisionBar->Transform().SetLocalScale(scale);
        precisionBar->SetColour(colorStart);
    }
    // Hidden by its layer while the object stays active, because OnFrame has to go on polling to
    // show it again.
    VorurazIvoz::Util::MoveToLayer(Transform(),
                                   engine::Layers::Number(show ? "GUI" : "GUIInvisible"));
}

void ParkingIndicator::PlaceRequiredMark()
{
    if (currentParkingPoint == nullptr || requiredPrecisionIndicator == nullptr)
    {
        return;
    }
    engine::Vector3 place = requiredPrecisionIndicator->LocalPosition();
    // A bar at 1 that is 4 wide, with 0.75 required, puts the mark at 1 + 4 * 0.75 = 4.
    place.x = precisionBar->Transform().LocalPosition().x +
              precisionBar->LocalBounds().size.x * currentParkingPoint->RequiredPrecision();
    requiredPrecisionIndicator->SetLocalPosition(place);
}
