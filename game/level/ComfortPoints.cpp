/*
 * Keeps the score of a bus drive and stages the scene at a bus stop. The points begin at
 * startPoints when a vehicle is loaded, and IncreasePoints and DecreasePoints move them between
 * maxPoints and minPoints; reaching the lower end fails the level. Opening the doors judges
 * punctuality and starts the cutscene routine, which hides parts of the HUD, turns the camera and
 * finishes the level once the whole route is visited. A rewind can undo what has happened, so both
 * the crash check and the routine look out for one.
 */
#include "game/level/ComfortPoints.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/cameras/CabinCamera.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/controls/VehicleCommands.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/BusStop.h"
#include "game/mission/WaypointManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/RoadVehicle.h"

#include <cmath>

namespace VorurazIvoz::Scoring
{

using Cameras::CameraSettingsManager;
using Cameras::CameraType;
using Gameplay::GameManager;

void ComfortChange::Describe(engine::TypeBuilder<ComfortChange>& type)
{
    type.Field("bonus", &ComfortChange::bonus).Field("penalty", &ComfortChange::penalty);
}

void ComfortPoints::Describe(engine::TypeBuilder<ComfortPoints>& type)
{
    type.Field("startPoints", &ComfortPoints::startPoints)
        .Field("minPoints", &ComfortPoints::minPoints)
        .Field("maxPoints", &ComfortPoints::maxPoints)
        .Field("doorsPoints", &ComfortPoints::doorsPoints)
        .Field("crossroadPoints", &ComfortPoints::crossroadPoints)
        .Field("speedPoints", &ComfortPoints::speedPoints)
        .Field("signPoints", &ComfortPoints::signPoints)
        .Field("waypointPoints", &ComfortPoints::waypointPoints)
        .Field("blinkersPoints", &ComfortPoints::blinkersPoints)
        .Field("seatbeltPoints", &ComfortPoints::seatbeltPoints)
        .Field("headLightsPoints", &ComfortPoints::headLightsPoints)
        .Field("wipersPoints", &ComfortPoints::wipersPoints)
        .Field("crashPoints", &ComfortPoints::crashPoints)
        .Field("doubleLinePoints", &ComfortPoints::doubleLinePoints)
        .Field("brakingPoints", &ComfortPoints::brakingPoints)
        .Field("ridePoints", &ComfortPoints::ridePoints)
        .Field("nextPenalityTimeForSpeed", &ComfortPoints::nextPenalityTimeForSpeed)
        .Field("nextRewardTimeForSpeed", &ComfortPoints::nextRewardTimeForSpeed)
        .Field("allowedSpeedExced", &ComfortPoints::allowedSpeedExced)
        .Field("allowedTimeForExceededSpeed", &ComfortPoints::allowedTimeForExceededSpeed)
        .Field("defaultSpeedLimit", &ComfortPoints::defaultSpeedLimit)
        .Field("nextPenalityTimeForSeatbelt", &ComfortPoints::nextPenalityTimeForSeatbelt)
        .Field("nextPenalityTimeForHeadlights", &ComfortPoints::nextPenalityTimeForHeadlights)
        .Field("nextPenalityTimeForWipers", &ComfortPoints::nextPenalityTimeForWipers)
        .Field("nextPenalityTimeForDoubleLine", &ComfortPoints::nextPenalityTimeForDoubleLine)
        .Field("nextPenalityTimeForCrash", &ComfortPoints::nextPenalityTimeForCrash)
        .Field("trackRoadRules", &ComfortPoints::trackRoadRules)
        .Field("trackBraking", &ComfortPoints::trackBraking)
        .Field("brakeTimeAllowed", &ComfortPoints::brakeTimeAllowed)
        .Field("safeBrakingSpeed", &ComfortPoints::safeBrakingSpeed)
        .Field("nextPenalityTimeForBrake", &ComfortPoints::nextPenalityTimeForBrake)
        .Field("contantCurveTimeCalculate", &ComfortPoints::contantCurveTimeCalculate)
        .Field("bonusStyle", &ComfortPoints::bonusStyle)
        .Field("penalityStyle", &ComfortPoints::penalityStyle)
        .Field("objectsToDisableOnCutScene", &ComfortPoints::objectsToDisableOnCutScene);
}

engine::Ref<ComfortPoints> ComfortPoints::Instance()
{
    return SceneSingleton<ComfortPoints>::Find();
}

void ComfortPoints::OnFirstFrame()
{
    // Scoring begins with the vehicle, not here: currentPoints is set only when VehicleLoaded
    // arrives. The doors command is optional; without it, door changes bring neither points nor a
    // cutscene.
    GameManager::Instance()->VehicleLoaded.Add(this, &ComfortPoints::HandleVehicleLoaded);
    if (const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance())
    {
        doors->DoorsChanged.Add(this, &ComfortPoints::HandleDoorsChanged);
    }
}

void ComfortPoints::OnDestroy()
{
    SetupHUDForCutscene(false); // the next level needs it
}

void ComfortPoints::HandleVehicleLoaded()
{
    // A cutscene still waiting would go on with the stop of the previous run. Once stopped it no
    // longer reaches its own clean-up, so the HUD has to be restored here.
    StopRoutine(cutscene);
    SetupHUDForCutscene(false);
    currentPoints = startPoints;
    lastCrashTime = 0.0f;
    Seatbelts = false;
    SeatbeltBonusGranted = false;
    HeadLights = false;
    HeadLightsBonusGranted = false;
    // The event belongs to the vehicle, so it can be subscribed to only after one has been loaded.
    GameManager::Instance()->Vehicle()->VehicleCollision.Add(this, &ComfortPoints::HandleCollision);
}

void ComfortPoints::HandleCollision(const engine::Collision&)
{
    const float now = GameManager::Instance()->ElapsedTime();
    // A crash at 30 s blocks further penalties until 32 s with the default pause of 2 s. After a
    // rewind to 25 s the clock lies before that crash, so a new hit counts at once instead of
    // waiting for 32 s.
    const bool isUndone = now < lastCrashTime; // by a rewind
    if (isUndone || now >= lastCrashTime + nextPenalityTimeForCrash)
    {
        lastCrashTime = now;
        DecreasePoints(ComfortPointsType::Crash, 1.0f);
    }
}

void ComfortPoints::IncreasePoints(ComfortPointsType type, float multiplier)
{
    const auto add = [&](const ComfortChange& change, const char* message) {
        // Capped at the top: with the default values 980 + 40 gives 1000, and the message is shown
        // all the same.
        currentPoints = std::min(currentPoints + change.bonus * multiplier, maxPoints);
        ShowMessage(message, bonusStyle);
    };
    switch (type)
    {
    case ComfortPointsType::Doors:
        return add(doorsPoints, "Closed doors");
    case ComfortPointsType::Crossroad:
        return add(crossroadPoints, "Green lights");
    case ComfortPointsType::Speed:
        return add(speedPoints, "Good speed");
    case ComfortPointsType::Sign:
        return add(signPoints, "Road sign");
    case ComfortPointsType::Waypoint:
        return add(waypointPoints, "On time");
    case ComfortPointsType::Seatbelt:
        // Raised for a bonus as well as for a penalty, so that whoever watches the seatbelt can
        // tell that it has been judged. HandleVehicleLoaded lowers it for the next run.
        SeatbeltBonusGranted = true;
        return add(seatbeltPoints, "Seatbelt");
    case ComfortPointsType::Blinkers:
        return add(blinkersPoints, "Blinkers");
    case ComfortPointsType::HeadLights:
        HeadLightsBonusGranted = true;
        return add(headLightsPoints, "Headlights");
    case ComfortPointsType::Wipers:
        WipersBonusGranted = true;
        return add(wipersPoints, "Wipers");
    case ComfortPointsType::Braking:
    case ComfortPointsType::Crash:
    case ComfortPointsType::DoubleLine:
    case ComfortPointsType::Ride:
        return; // nothing good about these
    }
}

void ComfortPoints::DecreasePoints(ComfortPointsType type, float multiplier)
{
    const auto take = [&](float points, const char* message) {
        // The penalties are negative numbers, so they are added: with the default values 30 + -40
        // is held at 0.
        currentPoints = std::max(currentPoints + points, minPoints);
        ShowMessage(message, penalityStyle);
        // Comparing floats for equality works here because std::max returns minPoints itself once
        // the sum falls to it or below.
        if (currentPoints == minPoints)
        {
            GameManager::Instance()->PlayEndGameAnimation(Gameplay::GameResult::Failed);
        }
    };
    switch (type)
    {
    case ComfortPointsType::Doors:
        return take(doorsPoints.penalty * multiplier, "Doors not closed");
    case ComfortPointsType::Crossroad:
        return take(crossroadPoints.penalty * multiplier, "Red lights");
    case ComfortPointsType::Speed:
        return take(speedPoints.penalty * multiplier, "Driving too fast");
    case ComfortPointsType::Sign:
        return take(signPoints.penalty * multiplier, "Missed road sign");
    case ComfortPointsType::Braking:
        // Both branches must have the same type, hence void(). With trackBraking off, neither the
        // points nor the display change.
        return trackBraking ? take(brakingPoints * multiplier, "Too rapid braking") : void();
    case ComfortPointsType::Crash:
        return take(crashPoints, "Crash");
    case ComfortPointsType::Waypoint:
        // The multiplier is the lateness in seconds, and the fraction is cut off towards zero:
        // 3.27 s late at -10 a second gives -32.7, so 32 points are lost. Less than a tenth of a
        // second costs nothing, but still shows the message.
        return take(std::trunc(waypointPoints.penalty * multiplier), "Late");
    case ComfortPointsType::Seatbelt:
        SeatbeltBonusGranted = true;
        return take(seatbeltPoints.penalty * multiplier, "Seatbelt");
    case ComfortPointsType::Blinkers:
        return take(blinkersPoints.penalty * multiplier, "Blinkers");
    case ComfortPointsType::DoubleLine:
        return take(doubleLinePoints * multiplier, "Double line");
    case ComfortPointsType::HeadLights:
        HeadLightsBonusGranted = true;
        return take(headLightsPoints.penalty * multiplier, "Headlights");
    case ComfortPointsType::Wipers:
        WipersBonusGranted = true;
        return take(wipersPoints.penalty * multiplier, "Wipers");
    case ComfortPointsType::Ride:
        return take(ridePoints * multiplier, "Too rough");
    }
}

void ComfortPoints::ShowMessage(const char* text, const MessageStyle& style) const
{
    // A scene without a display only loses the text; the points have already changed by then.
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        constexpr float textAnimationTime = 0.1f; // s
        constexpr float duration = 1.0f;          // s
        display->DisplayMessage(text, style, textAnimationTime, duration);
    }
}

void ComfortPoints::SetWipers(bool on)
{
    wipers = on;
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The flag above is kept even when there is no level, no vehicle yet, or a vehicle that is not
    // a RoadVehicle; in these cases the cast gives null and only the flag changes.
    if (RoadVehicle* car =
            level != nullptr ? dynamic_cast<RoadVehicle*>(level->Vehicle().Get()) : nullptr)
    {
        car->SetWipers(on);
    }
}

void ComfortPoints::HandleDoorsChanged(bool areOpen)
{
    // Closing earns the door bonus and nothing else. The stop is judged on opening, when the bus
    // has arrived.
    if (!areOpen)
    {
        IncreasePoints(ComfortPointsType::Doors, 1.0f);
        return;
    }
    // Both times are on the level's clock. With the stop due at 120 s, doors opened at 123.27 s
    // are 3.27 s late; opening exactly at 120 s still counts as on time.
    const float lateness = GameManager::Instance()->ElapsedTime() - NextBusStopTime;
    if (lateness > 0.0f)
    {
        DecreasePoints(ComfortPointsType::Waypoint, lateness);
    }
    else
    {
        IncreasePoints(ComfortPointsType::Waypoint, 1.0f);
    }
    StartBussStopCutscene();
}

void ComfortPoints::StartBussStopCutscene()
{
    // Only one cutscene may run, or two would compete for the camera and the HUD. Whatever the
    // stopped one had hidden stays listed in hiddenObjects, so the next restore brings it back
    // too.
    StopRoutine(cutscene);
    cutscene = StartRoutine(BussStopCutscene());
}

engine::Routine ComfortPoints::BussStopCutscene()
{
    constexpr double boardingTime = 5.0;     // s
    constexpr double cameraReturnTime = 1.0; // s
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // The active waypoint may be missing or of another kind. The routine then ends before it has
    // touched the camera or the HUD.
    const engine::Ref<BusStop> stop(dynamic_cast<BusStop*>(route->ActiveWaypoint().Get()));
    if (stop == nullptr)
    {
        co_return;
    }
    ShowBusStop(*stop);
    stop->ActivateNextBusStop();
    SetupHUDForCutscene(true);

    // The visit is looked at only while time advances, so a frame with a delta of zero never
    // counts as undone. The stop is held by the routine's own reference for as long as it waits.
    const auto isUndone = [&stop] { return engine::Time::Delta() > 0.0f && !stop->IsVisited(); };
    const double end = engine::Time::Now() + boardingTime;
    // Ends after 5 s or as soon as the visit is undone. The condition is tested again below, since
    // the wait does not tell which of the two ended it.
    co_await engine::Until([&] { return engine::Time::Now() >= end || isUndone(); });
    if (isUndone()) // by a rewind to before the stop
    {
        ReturnCamera();
        SetupHUDForCutscene(false);
        co_return;
    }

    GameManager& level = *GameManager::Instance();
    // At the end of the route the camera and HUD are left as they are during the end animation.
    // The HUD comes back with the next vehicle load or when this component is destroyed.
    if (route->VisitedAll())
    {
        level.PlayEndGameAnimation(Gameplay::GameResult::Finished);
        level.Vehicle()->StopEngine();
        co_return;
    }
    ReturnCamera();
    // The camera gets a second to return before the HUD reappears, about 6 s after the start in
    // all.
    co_await engine::Seconds(cameraReturnTime);
    SetupHUDForCutscene(false);
    // Done only now, after the waits, and only on the path where the drive goes on.
    stop->ResetTargeTime();
    ChangeDoorCommand& doors = *ChangeDoorCommand::Instance();
    doors.Object().SetActive(doors.DoorsOpened); // to close them again, unless a rewind has
}

void ComfortPoints::ShowBusStop(BusStop& stop)
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // The outside camera is placed for the stop, while for other types the cabin camera, if the
    // scene has one, is turned by its angle alone.
    if (cameras.CurrentCamType() == CameraType::Outside)
    {
        cameras.SetCameraForBusStop(stop);
    }
    else if (const auto cabin = engine::Find<Cameras::CabinCamera>())
    {
        constexpr float towardsTheDoors = 90.0f; // degrees
        cabin->angleY = towardsTheDoors;
    }
}

void ComfortPoints::ReturnCamera()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    if (cameras.CurrentCamType() == CameraType::Outside)
    {
        cameras.ForceCameraPosition(cameras.LastOutsideCameraSettings);
    }
    else if (const auto cabin = engine::Find<Cameras::CabinCamera>())
    {
        // Takes back the 90 degrees that ShowBusStop has set.
        cabin->angleY = 0.0f;
    }
}

void ComfortPoints::SetupHUDForCutscene(bool isCutscene)
{
    if (!isCutscene)
    {
        // With nothing hidden this does nothing, so it may be called at any time, as on loading
        // and on destruction. The references were valid when they were added; the check is for
        // objects that have gone since.
        for (const engine::Ref<engine::SceneObject>& object : hiddenObjects)
        {
            if (object != nullptr)
            {
                object->SetActive(true);
            }
        }
        hiddenObjects.clear();
        return;
    }
    for (const std::string& path : objectsToDisableOnCutScene)
    {
        // Only objects that were found and switched off here are remembered, so a path that leads
        // nowhere is skipped and restoring touches nothing else.
        if (const engine::Ref<engine::SceneObject> object = engine::FindObject(path))
        {
            object->SetActive(false);
            hiddenObjects.push_back(object);
        }
    }
}

} // namespace VorurazIvoz::Scoring
