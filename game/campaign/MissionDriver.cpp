#include "game/campaign/MissionDriver.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/aircraft/FlightManager.h"
#include "game/campaign/FreeWay.h"
#include "game/campaign/MissionPilot.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/VehicleCommands.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelLoader.h"
#include "game/level/PointsManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/binoculars/ClickableTarget.h"
#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/mission/finishes/IParkingPoint.h"
#include "game/rewind/ghosts/GhostManager.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/TouchScreenCarController.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <sstream>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

constexpr float deceleration = 2.5f; // m/s², less than the brakes can

/// Ships are sprayed from where the water reaches them.
bool IsBurningAtSea(const Mission::Element& point)
{
    return point.kind.starts_with("Burning") && point.kind != "BurningPlace";
}

/// The waypoint that the mission has put there; null at bends and at finishes.
Ref<Waypoint> WaypointAt(const Mission::Element& point)
{
    constexpr float samePlace = 0.01f; // m
    for (const Ref<Waypoint>& waypoint : FindAll<Waypoint>(true))
    {
        if (!point.kind.empty() &&
            (OnGround(waypoint->Transform().Position()) - point.place).Length() < samePlace)
        {
            return waypoint;
        }
    }
    return {};
}

/// Those that take long to turn and to stop.
bool IsShip(VehicleType type)
{
    return type == VehicleType::Predator || type == VehicleType::Princes;
}

} // namespace

std::string MissionDriver::Report::ToText() const
{
    std::ostringstream text;
    text.precision(3);
    text << stars << " stars in " << seconds << " s, " << crashes << " crashes, precision "
         << precision << (end.empty() ? "" : "; it ended in " + end);
    return text.str();
}

MissionDriver::MissionDriver(ScriptedInput& newInput, Mission newMission, Style newStyle)
    : input(newInput),
      mission(std::move(newMission)),
      style(newStyle)
{
}

void MissionDriver::Begin() const
{
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetLevelName(mission.name);
    selection.SetVehicleType(mission.steps.front().vehicle);
    LevelLoader::LoadLevel("game");
}

void MissionDriver::Play()
{
    if (!IsDriving())
    {
        return;
    }
    if (step->vehicle == VehicleType::Binoculars)
    {
        Look();
    }
    else
    {
        UseSiren();
        FollowRoad();
    }
}

float MissionDriver::Progress() const
{
    return step == nullptr ? 0.0f
                           : (static_cast<float>(stepNumber) +
                              static_cast<float>(next) / static_cast<float>(step->road.size())) /
                                 static_cast<float>(mission.steps.size());
}

std::string MissionDriver::Whereabouts() const
{
    if (vehicle == nullptr || step == nullptr)
    {
        const Ref<GameManager> level = GameManager::Instance();
        return "not driving; the level is at " +
               (level != nullptr ? "state " + std::to_string(static_cast<int>(level->GameState()))
                                 : "the menu");
    }
    const Vector3 place = vehicle->Transform().Position();
    std::ostringstream text;
    text << "step " << stepNumber << ", at [" << place.x << ", " << place.z << ", "
         << vehicle->Transform().EulerAngles().y << "], on the way to point " << next
         << " of the road";
    return text.str();
}

// --- The course of the mission

bool MissionDriver::IsDriving()
{
    const Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || PressOpenWindows())
    {
        return false;
    }
    const GameState state = level->GameState();
    if (state == GameState::EndGameScreen && !report.isOver)
    {
        if (level->GameResult() == GameResult::Failed)
        {
            report.end = lastPlace;
        }
        LetGo();
        report.isOver = true;
        report.stars = level->Score()->StarCount;
        report.seconds = level->Score()->ScoredTime;
    }
    const bool isFlying = step != nullptr && !step->aeroplane.empty();
    if (state == GameState::CheckingContinue && isFlying)
    {
        LetGo();
        return false; // it flies on by itself
    }
    if (state == GameState::CheckingContinue && !report.isOver)
    {
        LetGo();
        report.isOver = true;
        report.crashes = 1;
        report.seconds = level->ElapsedTime();
        report.end = Whereabouts();
    }
    if (state != GameState::WaitingForPlayer && state != GameState::Playing)
    {
        step = nullptr;
        LetGo();
        return false;
    }
    if (step == nullptr)
    {
        const std::string& name = GameSettings::Instance().levelSettings.LevelName();
        for (std::size_t number = 0; number < mission.steps.size(); ++number)
        {
            if (mission.LevelOf(number) == name)
            {
                BeginStep(number);
            }
        }
    }
    return step != nullptr && vehicle != nullptr;
}

void MissionDriver::BeginStep(std::size_t number)
{
    stepNumber = number;
    step = &mission.steps[number];
    vehicle = GameManager::Instance()->Vehicle();
    next = 1;
    isReversing = false;
    isInReverse = false;
    isTryingAgain = false;
    way = decltype(way)({next, isReversing, isInReverse});
    waypointsBefore.clear();
    int count = 0;
    for (const Mission::Element& point : step->road)
    {
        count += WaypointAt(point) != nullptr ? 1 : 0;
        waypointsBefore.push_back(count);
    }
}

/// Reads what the game says, and goes on.
bool MissionDriver::PressOpenWindows()
{
    if (touchFrames > 0)
    {
        if (--touchFrames == 0)
        {
            Lift();
        }
        return true;
    }
    if (patience > 0.0f)
    {
        patience -= Time::UnscaledDelta();
        return false;
    }
    for (const char* button :
         {"Comic/Next", "Comic/Skip", "MissionDescription/Panel/OK", "FloodView/Exit"})
    {
        const std::string path = button;
        const Ref<MenuWindow> window =
            MenuManager::Instance().GetMenu(path.substr(0, path.find('/')));
        if (window == nullptr || window->CurrentMenuState() != MenuWindow::MenuState::Open)
        {
            continue;
        }
        const Ref<SceneObject> found = FindObject(path);
        if (found != nullptr && found->IsActiveInHierarchy())
        {
            Press(path);
            return true;
        }
    }
    // Some hints have to be read before one may drive.
    if (GameManager::Instance()->GameState() != GameState::WaitingForPlayer)
    {
        return false;
    }
    const Ref<SceneObject> hint = FindObject("Hints/Box/Text");
    if (hint != nullptr && !hint->GetComponent<SpriteFont>()->Text().empty())
    {
        Press("Hints/Box/SkipAll");
        return true;
    }
    return false;
}

void MissionDriver::Press(const std::string& button)
{
    constexpr int touchLength = 4; // frames
    constexpr float pause = 0.8f;  // s
    const Vector3 place =
        DragObserver::Instance()->Cam->WorldToScreen(FindObject(button)->Transform().Position());
    Touch({place.x, place.y});
    touchFrames = touchLength;
    patience = pause;
}

void MissionDriver::LetGo()
{
    Lift();
    touchFrames = 0;
    for (const Key key :
         {Key::Up, Key::Down, Key::Left, Key::Right, Key::Space, KeyOf('w'), KeyOf('s')})
    {
        input.Release(key);
    }
}

// --- Looking through the binoculars

/// A finger drags the view until what is looked for is in its middle, and taps on it.
void MissionDriver::Look()
{
    const Ref<ClickableTarget> target = Find<ClickableTarget>();
    const Ref<SceneObject> eyes = FindObject("Binoculars/View");
    if (target == nullptr || eyes == nullptr)
    {
        return;
    }
    const Camera& camera = *eyes->GetComponent<Camera>();
    const Vector3 onScreen =
        camera.WorldToScreen(target->Transform().Position() + Vector3{0, 2, 0});
    const Vector2 middle{camera.PixelRect().width / 2, camera.PixelRect().height / 2};
    const Vector3 local = eyes->Transform().ToLocalPoint(target->Transform().Position());
    const bool isInView = local.z > 0.0f && std::abs(onScreen.x - middle.x) < middle.x / 3;
    next = isInView ? 1 : 0;
    if (!isTouching && !isInView)
    {
        Touch(middle);
    }
    else if (!isInView)
    {
        constexpr float speed = 4.0f; // pixels in a frame
        finger.x += local.x > 0.0f ? speed : -speed;
        input.TouchMove(finger);
    }
    else if (isTouching)
    {
        Lift();
        patience = 0.1f;
    }
    else if (patience <= 0.0f)
    {
        constexpr int touchLength = 3; // frames
        constexpr float pause = 0.6f;  // s
        Touch({onScreen.x, onScreen.y});
        touchFrames = touchLength;
        patience = pause;
    }
}

// --- Driving

void MissionDriver::RememberWay()
{
    const float now = GameManager::Instance()->ElapsedTime();
    if (now < std::exchange(lastTime, now))
    {
        std::tie(next, isReversing, isInReverse) = way.GetValue(now);
        way.RemoveToTime(now);
        isTryingAgain = false;
    }
    else if (const std::tuple present(next, isReversing, isInReverse); way.Latest() != present)
    {
        way.AddChange(now, present);
    }
}

void MissionDriver::FollowRoad()
{
    RememberWay();
    const Vector2 place = OnGround(vehicle->Transform().Position());
    while (next + 1 < step->road.size() && HasPassed(place))
    {
        ++next;
    }
    if (const auto* bay =
            dynamic_cast<IParkingPoint*>(GameManager::Instance()->FinishMonitor().Get()))
    {
        report.precision = std::max(report.precision, bay->ParkingPrecision());
    }
    lastPlace = Whereabouts();
    if (!step->aeroplane.empty())
    {
        Fly();
        return;
    }
    const Mission::Element& goal = step->road[next];
    const bool isStanding = vehicle->Velocity() < 0.1f;
    waited = std::clamp(waited + Time::Delta() * (isStanding ? 1.0f : -0.5f), 0.0f, 4.0f);
    if (goal.isBackwards && !isReversing)
    {
        isReversing = true;
        isInReverse = false;
    }
    constexpr float atTheStop = 3.0f; // m
    if (goal.kind == "BusStop" && isStanding && (goal.place - place).Length() < atTheStop)
    {
        UseDoors();
    }
    if (isTryingAgain || (isStanding && MustTryAgain(place)))
    {
        LeaveBay();
        return;
    }
    if (isReversing)
    {
        Reverse();
        return;
    }
    const Vector2 way = goal.place - place;
    if (step->vehicle == VehicleType::Hovercraft)
    {
        SlideTo(way);
        return;
    }
    const Vector2 line = (goal.place - step->road[next - 1].place).Normalised();
    const bool isParking = MustStop() && !IsBoat(step->vehicle);
    const float gap = IsBurningAtSea(goal) ? 20.0f : 0.0f; // m
    const float distance = isParking ? Dot(way, line) : way.Length() - gap;
    DriveTo(std::max(distance, 0.0f), PointAhead(place) - place);
}

bool MissionDriver::HasPassed(const Vector2& place) const
{
    const Mission::Element& point = step->road[next];
    if (WaypointAt(point) != nullptr)
    {
        return WaypointManager::Instance()->ActiveWaypointIndex() >= waypointsBefore[next];
    }
    // The last point before a reverse is where the vehicle stops.
    const bool isTurning = step->road[next + 1].isBackwards;
    const bool isFree = point.kind.empty() || IsBoat(step->vehicle);
    const float cut = isTurning ? 2.0f : IsShip(step->vehicle) ? 12.0f : isFree ? 5.0f : 1.5f; // m
    return (point.place - place).Length() < cut && (!isTurning || vehicle->Velocity() < 0.1f);
}

/// At the finish, and wherever something has to be done.
bool MissionDriver::MustStop() const
{
    static constexpr std::array finishes{"ParkingBay", "BoatZone", "TriggerZone"};
    const Mission::Element& point = step->road[next];
    const Ref<Waypoint> waypoint = WaypointAt(point);
    return (waypoint != nullptr && waypoint->MustStop()) ||
           std::find(finishes.begin(), finishes.end(), point.kind) != finishes.end() ||
           (next + 1 < step->road.size() && step->road[next + 1].isBackwards);
}

/// A little further along the straight line that leads to the next corner.
Vector2 MissionDriver::PointAhead(const Vector2& place) const
{
    // Boats have room, and take the shortest way.
    const bool isBoat = IsBoat(step->vehicle);
    const bool isParking = !isBoat && MustStop();
    const float lookAhead = isBoat ? 1000.0f : isParking ? 6.0f : 10.0f; // m
    const Vector2 from = step->road[next - 1].place;
    const Vector2 line = step->road[next].place - from;
    const float length = std::max(line.Length(), 0.1f);
    const float along = Dot(place - from, line) / length + lookAhead;
    // Who parks looks past the bay, to stand straight in it.
    return from +
           line * (std::clamp(along, 0.0f, length + (isParking ? lookAhead : 0.0f)) / length);
}

/// Pulls the hand brake in a bend of its own, until there are enough points.
bool MissionDriver::Slide()
{
    constexpr float fastEnough = 11.0f; // m/s
    constexpr float brakeLength = 0.6f; // s
    const Ref<PointsManager> points = PointsManager::Instance();
    if (points == nullptr || style != Style::Good ||
        points->GetTotalPoints() >= VorurazIvoz::Scoring::LevelScoreValues::TimeScoreMax)
    {
        return false;
    }
    if (slideTime <= 0.0f && !points->IsDrifting() && vehicle->Velocity() > fastEnough)
    {
        slideTime = brakeLength;
    }
    if (slideTime > 0.0f)
    {
        slideTime -= Time::Delta();
        Steer(1.0f);
        Hold(Key::Up, false);
        Hold(Key::Space, true);
    }
    return slideTime > 0.0f;
}

/// How far the vehicle can go before it must stop for others, m.
float MissionDriver::WayToOthers()
{
    std::vector<Vector2> corners;
    for (std::size_t corner = next; corner < step->road.size(); ++corner)
    {
        corners.push_back(step->road[corner].place);
    }
    // Who has waited long squeezes through, and for a siren others make way.
    const Ref<Siren> siren = Siren::Instance();
    const bool hasSiren = siren != nullptr && siren->IsOn();
    isSqueezing = waited > (isSqueezing ? 1.0f : 2.0f);
    return FreeWay(*vehicle, corners, isSqueezing ? 2.1f : hasSiren ? 2.2f : 2.8f);
}

void MissionDriver::DriveTo(float distance, const Vector2& way)
{
    if (Slide())
    {
        return;
    }
    const Vector2 forward = OnGround(vehicle->Transform().Forward());
    const float angle = std::atan2(way.x * forward.y - way.y * forward.x, Dot(way, forward));
    Steer(angle * (MustStop() ? 5.0f : 3.0f)); // light taps are too little to stand straight

    const float haste = style == Style::Good ? 1.0f : style == Style::Careful ? 0.5f : 1.8f;
    const float cruise = 14.0f * haste;      // m/s
    const float aroundCorner = 5.0f * haste; // m/s
    const float atTarget = MustStop() ? 0.0f : aroundCorner;
    const float slowing = IsShip(step->vehicle) ? 1.0f : deceleration; // m/s²
    float speed = std::sqrt(atTarget * atTarget + 2 * slowing * distance);
    speed = std::min(speed, std::abs(angle) > 0.3f ? aroundCorner : cruise);
    if (style != Style::Careless)
    {
        speed = std::min(speed, std::sqrt(2 * deceleration * WayToOthers()));
    }
    if (step->road.back().kind == "Follow")
    {
        constexpr float gap = 15.0f; // m
        const Vector3& other = PellorGhost::GhostManager::Instance()->ghostCar()->Body().Position();
        speed =
            std::min(speed, std::max(Distance(other, vehicle->Transform().Position()) - gap, 0.0f));
    }
    const float near = step->road[next].kind == "DolphinWatch" ? 8.0f : 0.3f; // m
    const bool hasArrived = MustStop() && distance < near;
    Hold(Key::Up, !hasArrived && vehicle->Velocity() < speed);
    Brake(hasArrived || vehicle->Velocity() > speed + 0.5f);
}

/// A hovercraft goes on as it went: its propellers have to turn that into the way it shall go.
void MissionDriver::SlideTo(const Vector2& way)
{
    const Vector2 forward = OnGround(vehicle->Transform().Forward());
    const Vector2 velocity = OnGround(vehicle->Rigidbody()->Velocity());
    const auto turnTo = [&](const Vector2& aim) {
        Steer(std::atan2(aim.x * forward.y - aim.y * forward.x, Dot(aim, forward)) * 2.0f);
    };
    const float distance = way.Length();
    constexpr float nearby = 5.0f; // m
    if (MustStop() && distance < nearby)
    {
        const float ahead = Dot(velocity, forward);
        turnTo(velocity * (ahead < 0.0f ? -1.0f : 1.0f));
        Hold(Key::Up, ahead < -0.3f);
        Hold(Key::Down, ahead > 0.3f);
        return;
    }

    const float haste = style == Style::Good ? 1.0f : style == Style::Careful ? 0.6f : 1.8f;
    const float atTarget = MustStop() ? 2.0f : 7.0f * haste; // m/s
    constexpr float slowing = 1.6f;                          // m/s²
    const float speed =
        std::min(std::sqrt(atTarget * atTarget + 2 * slowing * distance), 14.0f * haste);
    const Vector2 line = way.Normalised();
    const Vector2 change = line * speed - velocity;

    // It turns to push, and brakes without turning.
    constexpr float straightness = 4.0f; // m/s
    turnTo(change + line * (straightness - std::min(Dot(change, line), 0.0f)));
    const float ahead = Dot(change, forward);
    const bool mustTurn = vehicle->Velocity() < 1.5f; // the stream on its rudders does that
    Hold(Key::Up, ahead > 0.3f || mustTurn);
    Hold(Key::Down, ahead < -0.5f && !mustTurn);
}

/// Whether the vehicle has been in its bay for a while, and nobody is content.
bool MissionDriver::MustTryAgain(const Vector2& place)
{
    constexpr float patienceInBay = 4.0f; // s
    constexpr float nearby = 2.5f;        // m
    const Mission::Element& goal = step->road[next];
    const bool isInBay = goal.kind == "ParkingBay" && (goal.place - place).Length() < nearby;
    timeInBay = isInBay ? timeInBay + Time::Delta() : 0.0f;
    isTryingAgain = timeInBay > patienceInBay;
    return isTryingAgain;
}

/// Out of the bay as it came in, along the line that leads to it.
void MissionDriver::LeaveBay()
{
    constexpr float room = 11.0f; // m
    const Vector2 bay = step->road[next].place;
    const Vector2 out = isReversing ? OutOfBay() : (step->road[next - 1].place - bay).Normalised();
    const Transform& car = vehicle->Transform();
    const Vector2 target = bay + out * (room + 5.0f);
    const Vector3 seen = car.ToLocalPoint({target.x, car.Position().y, target.y});
    Steer(std::atan2(seen.x, isReversing ? seen.z : -seen.z) * 3.0f);
    isTryingAgain = (bay - OnGround(car.Position())).Length() < room;
    isInReverse = false;
    timeInBay = 0.0f;
    const bool mustPush = isTryingAgain && vehicle->Velocity() < 3.0f;
    Hold(Key::Up, mustPush && isReversing);
    Hold(Key::Space, false);
    Hold(Key::Down, mustPush && !isReversing);
}

/// Where a vehicle looks that was reversed into the bay.
Vector2 MissionDriver::OutOfBay() const
{
    const float heading = step->HeadingAt(next) * degreesToRadians;
    return {std::sin(heading), std::cos(heading)};
}

/// Back into a bay, towards a point that moves along its middle line.
void MissionDriver::Reverse()
{
    Hold(Key::Up, false);
    if (!isInReverse)
    {
        // The lever moves when the vehicle stands and the key is pressed anew.
        isInReverse = vehicle->Velocity() < 0.01f;
        Hold(Key::Space, true);
        Hold(Key::Down, false);
        return;
    }
    const Transform& car = vehicle->Transform();
    const Vector2 bay = step->road[next].place;
    const Vector2 out = OutOfBay();
    const float way = Dot(OnGround(car.Position()) - bay, out);

    // Whatever rolls last is what has to follow the line.
    const Ref<Trailer> trailer = GameManager::Instance()->Trailer();
    const Transform& last = trailer != nullptr ? trailer->Transform() : car;
    constexpr float lookBack = 4.5f; // m
    const Vector2 target = bay + out * (Dot(OnGround(last.Position()) - bay, out) - lookBack);
    const Vector3 seen = last.ToLocalPoint({target.x, last.Position().y, target.y});
    const float angle = std::atan2(seen.x, -seen.z);
    trailer != nullptr ? PushTrailer(last, angle) : Steer(angle * 3.0f);

    constexpr float fastest = 3.0f; // m/s
    const bool isTooFast =
        way < 0.15f || vehicle->Velocity() > std::min(fastest, std::sqrt(2 * std::max(way, 0.0f)));
    Hold(Key::Down, !isTooFast);
    Hold(Key::Space, isTooFast);
}

/// Backwards, a trailer is steered by the bend between it and the vehicle: first turn the wheel the
/// wrong way until they are bent enough, then follow.
void MissionDriver::PushTrailer(const Transform& trailer, float angle)
{
    constexpr float sharpest = 0.35f; // more would fold them up
    const Vector3 forward = trailer.ToLocalDirection(vehicle->Transform().Forward());
    const float bend = std::atan2(forward.x, forward.z);
    const float wanted = std::clamp(angle, -sharpest, sharpest);
    Steer(bend * 1.3f + (bend - wanted) * 4.0f);
}

/// Opens them for the passengers, and closes them before driving on.
void MissionDriver::UseDoors()
{
    if (patience <= 0.0f && ChangeDoorCommand::Instance() != nullptr)
    {
        constexpr float boarding = 7.0f; // s
        Press("Display/Buttons/ChangeDoorButton");
        patience = boarding;
    }
}

/// Switches it on where a hint asks for it.
void MissionDriver::UseSiren()
{
    const Ref<Siren> siren = Siren::Instance();
    const bool isAsked = (step->readFirst + step->hint).find("siren") != std::string::npos;
    if (isAsked && siren != nullptr && !siren->IsOn() && patience <= 0.0f)
    {
        Press("Display/Buttons/Siren");
    }
}

// --- Flying

void MissionDriver::Fly()
{
    const bool isBack =
        GameManager::Instance()->IsGameStarted() && FlightManager::Instance()->flightSim->IsHeld();
    report.crashes += isBack && !wasBack ? 1 : 0;
    wasBack = isBack;

    const MissionPilot::Controls wanted =
        MissionPilot(step->aeroplane, style == Style::Careful).Fly();
    Tap(wanted.roll, steering, Key::Left, Key::Right);
    Tap(wanted.pitch, pitching, Key::Down, Key::Up);
    constexpr float closeEnough = 0.05f;
    const float throttle = wanted.throttle - PlayerInput::Instance().Throttle();
    Hold(KeyOf('w'), throttle > closeEnough);
    Hold(KeyOf('s'), throttle < -closeEnough);
    Hold(Key::Space, wanted.isBraking);
}

// --- Hands

/// Turns the wheel by tapping the keys: the more often, the further.
void MissionDriver::Steer(float share)
{
    if (const auto* car = dynamic_cast<const Car*>(vehicle.Get());
        car != nullptr && !IsBoat(step->vehicle))
    {
        // Its wheel goes back by itself, and faster than it is turned: few taps would do nothing.
        constexpr float closeEnough = 0.04f;
        const float missing = std::clamp(share, -1.0f, 1.0f) - car->CarController()->steering;
        Hold(Key::Right, missing > closeEnough);
        Hold(Key::Left, missing < -closeEnough);
        return;
    }
    Tap(share, steering, Key::Left, Key::Right);
}

void MissionDriver::Tap(float share, float& due, Key less, Key more)
{
    due += std::clamp(share, -1.0f, 1.0f);
    Hold(more, due > 0.5f);
    Hold(less, due < -0.5f);
    due -= std::round(due);
}

/// Boats have no hand brake, and a motorbike's is weak and lets the rear wheel slide away: where
/// they must stop, their propellers or brakes work against the way.
void MissionDriver::Brake(bool isBraking)
{
    constexpr float slowly = 0.5f; // m/s
    const bool isBoat = IsBoat(step->vehicle);
    const bool isBike = step->vehicle == VehicleType::CrossMotorbike;
    const Vector3 velocity =
        vehicle->Transform().ToLocalDirection(vehicle->Rigidbody()->Velocity());
    const bool isSliding = isBike && std::abs(velocity.x) > slowly;
    Hold(Key::Space, isBraking && !isBoat && !isSliding);
    Hold(Key::Down, isBraking && (isBoat || isBike) && MustStop() && velocity.z > slowly);
}

void MissionDriver::Hold(Key key, bool isHeld)
{
    isHeld ? input.Hold(key) : input.Release(key);
}

void MissionDriver::Touch(const Vector2& place)
{
    finger = place;
    input.TouchDown(finger);
    isTouching = true;
}

void MissionDriver::Lift()
{
    if (std::exchange(isTouching, false))
    {
        input.TouchUp(finger);
    }
}
