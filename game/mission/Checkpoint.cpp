/*
 * Runs the parking at a bay: it measures how well the vehicle covers its outlines, counts down
 * while it stands well enough, and then reports the waypoint as visited. The trigger calls open
 * and close the finish zone, and OnFrame passes control to Park while the vehicle is in it. Park
 * either measures and rearms the countdown or lets CountDown go on, which ends in Complete. The
 * countdown is derived from the level's clock, so it follows that clock when it is set back.
 */
#include "game/mission/Checkpoint.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/cameras/CarCameras.h"
#include "game/hud/CheckPointCounter.h"
#include "game/level/GameManager.h"
#include "game/mission/FrameVisual.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/VehicleVisualPlacement.h"
#include "game/mission/WaypointManager.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

using engine::Colour;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

float DistanceOnGround(const engine::Transform& a, const engine::Transform& b)
{
    // Height is left out, so a vehicle origin above or below its outline costs no precision: 3 m
    // along x and 4 m along z make 5 m, whatever y is.
    const Vector3 way = a.Position() - b.Position();
    return engine::Vector2{way.x, way.z}.Length();
}

} // namespace

void Checkpoint::Describe(engine::TypeBuilder<Checkpoint>& type)
{
    type.Base<Waypoint>()
        .Field("checkpointTime", &Checkpoint::checkpointTime)
        .Field("requiredPrecision", &Checkpoint::requiredPrecision)
        .Field("isStepEnd", &Checkpoint::isStepEnd)
        .Field("textOffset", &Checkpoint::textOffset)
        .Field("includeAngleInCalculation", &Checkpoint::includeAngleInCalculation)
        .Field("maxRewardedDistance", &Checkpoint::maxRewardedDistance)
        .Field("maxApproachAngle", &Checkpoint::maxApproachAngle)
        .Field("goText", &Checkpoint::goText)
        .Field("stopText", &Checkpoint::stopText)
        .Field("timerObj", &Checkpoint::timerObj);
}

void Checkpoint::ElementParametersLoaded()
{
    Waypoint::ElementParametersLoaded();
    checkpointTime = Parameter<float>("checkpointTime");
    requiredPrecision = Parameter<float>("requiredPrecision");
    isStepEnd = Parameter<bool>("isStepEnd");
    // This parameter is optional; without it the offset keeps the value it has.
    if (elementParameters->Find("textOffset") != nullptr)
    {
        textOffset = VectorParameter("textOffset");
    }
}

void Checkpoint::ElementParametersSaving()
{
    Waypoint::ElementParametersSaving();
    elementParameters->Set("checkpointTime", checkpointTime);
    elementParameters->Set("requiredPrecision", requiredPrecision);
    elementParameters->Set("isStepEnd", isStepEnd);
    SaveVector("textOffset", textOffset);
}

// --- The bay and what is seen of it

void Checkpoint::SetupVisual()
{
    // The bay is as large as the vehicle that has to park in it.
    const VorurazIvoz::Gameplay::VehicleSize& vehicle = GameManager::Instance()->VehicleSize();
    const Vector3 size = vehicle.totalBounds.size;
    const Vector3 middle = vehicle.Middle();
    const Vector3 scale = Transform().LocalScale();
    engine::BoxCollider& box = *Box();
    // The box is sized in the object's own scale, so the vehicle's metres are divided by it: 12 m
    // at a scale of 2 become 6. The height of the box and its vertical centre stay as they were
    // set up.
    box.SetSize({size.x / scale.x, box.Size().y, size.z / scale.z});
    box.SetCentre({middle.x / scale.x, box.Centre().y, middle.z / scale.z});

    const engine::Ref<WaypointVisual> visual = CreateVisual(defaultVisualPath);
    visual->SetSize(size);
    // The middle is given relative to the vehicle, so it has to be turned with the bay before it
    // is added to the position.
    visual->SetPosition(Transform().Position() + Transform().Rotation() * middle);
    AttachVisual(visual);
    visual->SetShown(false);
}

void Checkpoint::OnFirstFrame()
{
    Waypoint::OnFirstFrame();
    checkpointTimeLeft = checkpointTime;
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr)
    {
        return;
    }
    // The outlines and the frame are looked up once a vehicle is there and loading is over;
    // otherwise that waits for LevelLoaded.
    if (level->Vehicle() != nullptr && !level->IsLoadingLevel())
    {
        FindBay();
    }
    else
    {
        level->LevelLoaded.Add(this, &Checkpoint::HandleLevelLoaded);
    }
}

void Checkpoint::HandleLevelLoaded()
{
    // Taken off after the first call, since a further FindBay would create a second floating text.
    GameManager::Instance()->LevelLoaded.Remove(this, &Checkpoint::HandleLevelLoaded);
    FindBay();
}

void Checkpoint::FindBay()
{
    frame = GetComponentInChildren<FrameVisual>();
    if (const auto placement = GetComponent<VehicleVisualPlacement>())
    {
        vehiclePlacement = placement->Placement();
        truckPlacement = placement->CabOutline();
        trailerPlacement = placement->TrailerOutlines();
    }
    FadeFrame(0.0f);
    if (timerObj != nullptr)
    {
        timerObjectInstance = &CreateFloatingText(*timerObj, "", textOffset);
        timer = timerObjectInstance->Transform().Child(0).GetComponent<engine::SpriteFont>();
    }
}

void Checkpoint::SetFloatingText(const std::string& text)
{
    if (timer != nullptr)
    {
        timer->SetText(text);
    }
}

void Checkpoint::SetActive(float visibility)
{
    // Without a visual or a placement found by FindBay the call has no effect, so truckPlacement
    // isn't touched while it may still be null.
    if (Visual() == nullptr || vehiclePlacement == nullptr)
    {
        return;
    }
    if (visibility == 0.0f)
    {
        SetEnabled(false);
        Visual()->SetShown(false);
        truckPlacement->SetActive(false);
        FadeFrame(0.0f);
        return;
    }
    Visual()->SetShown(true);
    Visual()->SetVisibility(visibility);
    FadeFrame(1.0f);
}

void Checkpoint::FadeFrame(float visibility)
{
    if (frame == nullptr)
    {
        return;
    }
    // Only a full fade-in of the active waypoint gets this green. Otherwise the default colour
    // keeps its hue and its alpha is scaled, so a visibility of 0 fades the frame out.
    constexpr Colour activeColor{0.0f, 1.0f, 0.0f, 0.75f};
    Colour target = frame->DefaultColor();
    target.a *= visibility;
    if (visibility == 1.0f && IsActiveWaypoint())
    {
        target = activeColor;
    }
    // A fade still under way has to stop first, or two routines would write different colours to
    // the frame in the same half second.
    StopRoutine(frameFade);
    frameFade = StartRoutine(FadeFrameTo(target));
}

engine::Routine Checkpoint::FadeFrameTo(Colour target)
{
    constexpr double duration = 0.5; // s
    const Colour from = frame->Color();
    // The share comes from the real clock rather than from a count of frames: after 0.25 s it is
    // 0.5. Clamping makes the last pass reach the target exactly, even when a long frame
    // overshoots the duration.
    const double start = engine::Time::Real();
    float share = 0.0f;
    while (share < 1.0f)
    {
        co_await engine::EndOfFrame();
        share = engine::Clamp01(static_cast<float>((engine::Time::Real() - start) / duration));
        const Colour color = Lerp(from, target, share);
        frame->SetVisibility(color.a);
        frame->SetColor(color);
    }
}

// --- Coming and going

bool Checkpoint::IsActiveWaypoint() const
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    return route != nullptr && route->ActiveWaypoint() == this;
}

void Checkpoint::OnTriggerEnter(engine::Collider& other)
{
    if (!IsVehicle(other))
    {
        return;
    }
    // The vehicle may bring several colliders, and each calls this. Only the first opens the zone;
    // a later one would otherwise set the precision back and restart the countdown.
    if (collidersCount == 0)
    {
        SetEnabled(true);
        VisitWaypoint();
    }
    ++collidersCount;
}

// Entering the bay doesn't complete the waypoint here, so the base method isn't called. This only
// opens the finish zone; Complete raises WaypointVisited after the countdown.
void Checkpoint::VisitWaypoint()
{
    engine::LogInfo("VISIT WAYPOINT " + engine::ToText(IsVisited()));
    if (IsVisited() || !IsActiveWaypoint())
    {
        return;
    }
    isInFinishZone = true;
    parkingPrecision = 0.0f; // an earlier try doesn't count
    RestartCountDown();
    ParkingStarted(*this);
}

void Checkpoint::OnTriggerExit(engine::Collider& other)
{
    if (!IsVehicle(other))
    {
        return;
    }
    --collidersCount;
    // The zone stays open until the last collider has left, so a vehicle that only partly sticks
    // out can go on parking.
    if (collidersCount == 0)
    {
        isInFinishZone = false;
    }
    const engine::Ref<CheckPointCounter> counter = CheckPointCounter::Instance();
    // The closing message is left on the counter to run out its display time, although the vehicle
    // may already be driving away; a number of the countdown is hidden at once.
    if (counter != nullptr && counter->GetText() != goText)
    {
        counter->SetFontActive(false);
    }
    if (IsVisited())
    {
        FadeFrame(0.0f);
    }
}

void Checkpoint::ResetObjectState()
{
    Waypoint::ResetObjectState();
    SetFloatingText("");
    FadeFrame(0.0f);
    collidersCount = 0;
    isBusIndicator = false;
    SetEnabled(false);
    isInFinishZone = false;
    isStepEnded = false;
    checkpointTimeLeft = checkpointTime;
}

void Checkpoint::OnDestroy()
{
    engine::Destroy(timerObjectInstance);
    Waypoint::OnDestroy();
}

// --- Parking

void Checkpoint::OnFrame()
{
    // The text over the bay depends on whose turn it is: empty when another waypoint is active,
    // stopText while this one waits for the vehicle, and Park decides once it is in the zone.
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || !level->IsBeingDriven() || level->Vehicle() == nullptr)
    {
        return;
    }
    if (!IsActiveWaypoint())
    {
        SetFloatingText("");
    }
    else if (!isInFinishZone)
    {
        SetFloatingText(stopText);
    }
    else
    {
        Park();
    }
}

void Checkpoint::Park()
{
    constexpr float standstill = 2.25f; // m/s
    isInFinishZoneStopped = GameManager::Instance()->Vehicle()->Velocity() < standstill;

    // After a rewind the clock may stand before the countdown's start.
    if (EndZone() && checkpointTimeLeft <= checkpointTime)
    {
        CountDown();
        return;
    }
    parkingPrecision = CalculatePrecision();
    constexpr float wrongWay = 90.0f; // degrees
    SetFloatingText(alignment < wrongWay ? stopText : "TURN AROUND!");
    if (const engine::Ref<CheckPointCounter> counter = CheckPointCounter::Instance())
    {
        counter->SetText("");
        counter->SetFontActive(false);
    }
    // The flag pairs the two events: HideBusIndicator is raised only after ShowBusIndicator, and
    // not again in each frame of waiting.
    if (isBusIndicator)
    {
        HideBusIndicator(*this);
        isBusIndicator = false;
    }
    // Rearmed in every frame that doesn't count, so a countdown always begins with the full time.
    RestartCountDown();
}

void Checkpoint::RestartCountDown()
{
    checkpointTimeLeft = checkpointTime;
    checkpointTimeStart = GameManager::Instance()->ElapsedTime();
}

void Checkpoint::CountDown()
{
    // Worked out anew from the clock each time, not reduced step by step: 10 s allowed, started at
    // 50 s, leaves 6 s at 54 s.
    checkpointTimeLeft =
        checkpointTime - (GameManager::Instance()->ElapsedTime() - checkpointTimeStart);
    if (CheckPointCounter::Instance() != nullptr && timer != nullptr)
    {
        SetFloatingText("");
        if (checkpointTimeLeft > 0.0f)
        {
            ShowOnCounter(CountDownText());
        }
        else if (!isStepEnded)
        {
            Complete();
        }
    }
    if (!isBusIndicator)
    {
        ShowBusIndicator(*this);
        isBusIndicator = true;
    }
}

std::string Checkpoint::CountDownText() const
{
    // The time is cut into thirds, so the numbers aren't seconds. With 10 s, "3" shows down to
    // about 6.67 s left, "2" down to about 3.33 s, and "1" after that.
    const float third = checkpointTime / 3.0f;
    return checkpointTimeLeft >= 2.0f * third ? "3" : checkpointTimeLeft >= third ? "2" : "1";
}

void Checkpoint::ShowOnCounter(const std::string& text)
{
    CheckPointCounter& counter = *CheckPointCounter::Instance();
    // Text and colour are written only when the number changes, although this is called in every
    // frame of the countdown.
    if (counter.GetText() != text)
    {
        counter.SetText(text);
        counter.SetColor(text == "3"   ? Colour::Red()
                         : text == "2" ? Colour::Yellow()
                                       : Colour::Green());
    }
    counter.SetFontActive(true);
}

void Checkpoint::Complete()
{
    // EndStep is asked only where a step ends here. If it declines, the bay finishes like an
    // ordinary one, with the message on the counter.
    if (isStepEnd && OnObjectAnimationPlayer::EndStep(*this))
    {
        engine::LogInfo("next step");
        isStepEnded = true;
        CheckPointCounter::Instance()->SetFontActive(false);
    }
    else
    {
        constexpr float displayTime = 2.0f; // s
        CheckPointCounter::Instance()->SetMessage(Colour::Green(), goText, displayTime);
    }
    FadeFrame(0.0f);
    SetEnabled(false);
    // Raised last, so that its handlers find the bay already switched off and the counter set.
    WaypointVisited(*this);
}

// Adds up the offsets of the vehicle and its trailers from their outlines and turns the sum into a
// score. The vehicle counts in full, and the trailers together count as much as it does: 2 m for
// the vehicle and 4 m and 6 m for two trailers make 2 + 2 + 3 = 7 m, which is 0.65 of the 20 m
// range. It needs a loaded vehicle, the outlines from FindBay and one outline for each trailer, as
// at() throws otherwise. It also sets alignment, which Park reads right afterwards.
float Checkpoint::CalculatePrecision()
{
    const GameManager& level = *GameManager::Instance();
    float distance = 0.0f;
    alignment = 0.0f;
    const auto compare = [&](const engine::Transform& part, const engine::SceneObject& outline,
                             float share) {
        distance += DistanceOnGround(part, outline.Transform()) * share;
        alignment += Angle(part.Forward(), outline.Transform().Forward()) * share;
    };
    compare(level.Vehicle()->Transform(), *truckPlacement, 1.0f);
    const std::vector<engine::Ref<Trailer>>& trailers = level.Trailers();
    for (std::size_t index = 0; index < trailers.size(); ++index)
    {
        compare(trailers[index]->Transform(), *trailerPlacement.at(index),
                1.0f / static_cast<float>(trailers.size()));
    }

    const float byDistance =
        engine::Clamp01((maxRewardedDistance - distance) / maxRewardedDistance);
    if (!includeAngleInCalculation)
    {
        // Cleared because the angle doesn't count here, so Park keeps to stopText whichever way
        // the vehicle faces.
        alignment = 0.0f;
        return byDistance;
    }
    constexpr float angleAllowance = 0.05f;
    // The allowance forgives small errors: with a limit of 20 degrees, 1 degree gives 0.95 + 0.05
    // and so still the full 1.
    const float byAngle =
        engine::Clamp01((maxApproachAngle - alignment) / maxApproachAngle + angleAllowance);
    // The angle can take away at most half of the score, and a good angle can't make up for
    // distance: 0.8 by distance and 0.5 by angle give (0.8 + 0.4) / 2 = 0.6.
    return (byDistance + byDistance * byAngle) * 0.5f;
}
