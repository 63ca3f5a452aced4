/*
 * Runs the lights of a crossing and decides which car may enter it. Each incoming lane has a queue
 * of waiting cars and a list of cars inside; a car that asks either enters or joins the queue.
 * Queued cars are let in later, when the light changes, a car leaves or the player is out of the
 * way, and then they are notified. The lights follow from the level's clock, unless a siren comes.
 * Lanes are sorted on the first frame, and the indices used for queues and right of way rest on
 * that order.
 */
#include "game/traffic/lanegraph/TrafficCrossing.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

// The lists of lanes and lamps below stand in this order. From one side, adding 1 gives the side
// to its right, 2 the opposite one and 3 the one to its left, modulo sideCount.
constexpr std::size_t bottom = static_cast<std::size_t>(CrossroadSide::Bottom);
constexpr std::size_t right = static_cast<std::size_t>(CrossroadSide::Right);
constexpr std::size_t top = static_cast<std::size_t>(CrossroadSide::Top);
constexpr std::size_t left = static_cast<std::size_t>(CrossroadSide::Left);

constexpr int framesDelay = 3; ///< between looks for cars that may turn right on red

template <class T>
bool Holds(const std::vector<engine::Ref<T>>& list, const T& item)
{
    return std::find(list.begin(), list.end(), &item) != list.end();
}

// Keeps the order of the rest, which matters in a queue. The result lets callers stop at the first
// lane that held the item.
template <class T>
bool Take(std::vector<engine::Ref<T>>& list, const T& item)
{
    const auto place = std::find(list.begin(), list.end(), &item);
    if (place == list.end())
    {
        return false;
    }
    list.erase(place);
    return true;
}

} // namespace

void Describe(engine::TypeBuilder<PavementConnectionType>& type)
{
    type.Value("None", PavementConnectionType::None)
        .Value("Simple", PavementConnectionType::Simple)
        .Value("FourSide", PavementConnectionType::FourSide);
}

void Describe(engine::TypeBuilder<TrafficCrossing::LightState>& type)
{
    type.Value("Red", TrafficCrossing::LightState::Red)
        .Value("Green", TrafficCrossing::LightState::Green)
        .Value("Yellow", TrafficCrossing::LightState::Yellow)
        .Value("YellowAndRed", TrafficCrossing::LightState::YellowAndRed);
}

void TrafficCrossing::Describe(engine::TypeBuilder<TrafficCrossing>& type)
{
    type.Field("allwaysGreen", &TrafficCrossing::allwaysGreen)
        .Field("pavementConnectionType", &TrafficCrossing::pavementConnectionType)
        .Field("connectionRange", &TrafficCrossing::connectionRange)
        .Field("bottomSideIncomming", &TrafficCrossing::bottomSideIncomming)
        .Field("rightSideIncomming", &TrafficCrossing::rightSideIncomming)
        .Field("topSideIncomming", &TrafficCrossing::topSideIncomming)
        .Field("leftSideIncomming", &TrafficCrossing::leftSideIncomming)
        .Field("bottomSideOutgoing", &TrafficCrossing::bottomSideOutgoing)
        .Field("rightSideOutgoing", &TrafficCrossing::rightSideOutgoing)
        .Field("topSideOutgoing", &TrafficCrossing::topSideOutgoing)
        .Field("leftSideOutgoing", &TrafficCrossing::leftSideOutgoing)
        .Field("bottomLights", &TrafficCrossing::bottomLights)
        .Field("rightLights", &TrafficCrossing::rightLights)
        .Field("topLights", &TrafficCrossing::topLights)
        .Field("leftLights", &TrafficCrossing::leftLights);
}

const TrafficCrossing::Lanes& TrafficCrossing::IncommingGroups(CrossroadSide side) const
{
    const std::array lists = {&bottomSideIncomming, &rightSideIncomming, &topSideIncomming,
                              &leftSideIncomming};
    return *lists[static_cast<std::size_t>(side)];
}

const TrafficCrossing::Lanes& TrafficCrossing::OutgoingGroups(CrossroadSide side) const
{
    const std::array lists = {&bottomSideOutgoing, &rightSideOutgoing, &topSideOutgoing,
                              &leftSideOutgoing};
    return *lists[static_cast<std::size_t>(side)];
}

engine::Colour TrafficCrossing::GetLightColor(int id) const
{
    // An unknown side shows green, and yellow with red shows plain red.
    if (id < 0 || id >= static_cast<int>(sideCount))
    {
        return engine::Colour::Green();
    }
    switch (Light(static_cast<CrossroadSide>(id)))
    {
    case LightState::Green:
        return {0.0f, 0.7f, 0.0f, 1.0f};
    case LightState::Yellow:
        return engine::Colour::Yellow();
    case LightState::Red:
    case LightState::YellowAndRed:
        break;
    }
    return engine::Colour::Red();
}

void TrafficCrossing::OnCreate()
{
    engine::Random& random = TrafficUtils::Random();
    // Shifts this crossing's light cycle, so that neighbours need not switch at the same moment;
    // framesCount does the same for the looks at right turns.
    timeOffset = random.Int(0, 5);
    framesCount = random.Int(0, framesDelay);

    const std::array lights = {bottomLights, rightLights, topLights, leftLights};
    for (std::size_t side = 0; side < sideCount; ++side)
    {
        if (lights[side] == nullptr)
        {
            continue;
        }
        CollectLamps(lights[side], lamps[side]);
        if (allwaysGreen)
        {
            lights[side]->Object().SetActive(false);
        }
    }
    if (const auto box = GetComponent<engine::BoxCollider>())
    {
        constexpr float shrunk = 0.65f; // to the part that all ways over the crossing share
        box->SetSize(box->Size() * shrunk);
    }
}

void TrafficCrossing::CollectLamps(const engine::Ref<engine::Transform>& lights, Lamps& found)
{
    for (const auto& lamp : lights->GetComponentsInChildren<engine::Renderer>(true))
    {
        const std::string& name = lamp->Name();
        if (name == "RED")
        {
            found.red.push_back(lamp);
        }
        else if (name == "ORANGE")
        {
            found.orange.push_back(lamp);
        }
        else if (name == "GREEN")
        {
            found.green.push_back(lamp);
        }
    }
}

void TrafficCrossing::OnFirstFrame()
{
    const std::array lists = {&bottomSideIncomming, &rightSideIncomming, &topSideIncomming,
                              &leftSideIncomming};
    for (std::size_t side = 0; side < sideCount; ++side)
    {
        std::vector<engine::Ref<TrafficLineGroup>>& lanes = *lists[side];
        // Empty entries have to go before sorting, which dereferences each lane, and sorting has
        // to come before the resize, because sides[side][n] belongs to the n-th lane of the list
        // from then on.
        std::erase_if(lanes, [](const auto& lane) { return lane == nullptr; });
        std::stable_sort(lanes.begin(), lanes.end(),
                         [](const auto& a, const auto& b) { return a->groupType < b->groupType; });
        sides[side].resize(lanes.size());
    }
    lightsStates.fill(allwaysGreen ? LightState::Green : LightState::Red);

    StartRoutine(FollowLevel());
}

engine::Routine TrafficCrossing::FollowLevel()
{
    // Sceneries are loaded before the level's own scene.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager::Instance()->VehicleLoaded.Add(this, &TrafficCrossing::ShowLightsAnew);
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &TrafficCrossing::ReleaseAfterRewind);
    }
}

void TrafficCrossing::OnFrame()
{
    const bool hasClock = Gameplay::GameManager::Instance() != nullptr;
    if (!hasClock)
    {
        return;
    }
    // Comes before the lights, as the releases below ask for playerSide in MayDrive.
    WatchPlayer();
    if (allwaysGreen)
    {
        // Without changing lights no switch to green lets the queues go, so the flag that a rewind
        // sets is used up here.
        if (std::exchange(isNotifying, false))
        {
            ReleaseAll();
        }
        return;
    }
    UpdateLights();
    // The frame is not counted during a rewind, as the first test already ends the condition.
    // Otherwise every third frame goes on.
    if (GameStateRecorder::IsGoingBack() || ++framesCount % framesDelay != 0 ||
        !TrafficManager::Instance()->allowsGoRightOnRed)
    {
        return;
    }
    ReleaseRightTurns(servesBottomAndTop ? right : bottom);
    ReleaseRightTurns(servesBottomAndTop ? left : top);
}

// --- Lights

void TrafficCrossing::UpdateLights()
{
    if (Siren::ComesTowards(Transform().Position()))
    {
        // Green for who comes with it, and for those who are in its way.
        const engine::Vector3 way = Siren::Instance()->Transform().Forward();
        // The axis that lies closer to the siren's heading wins, whichever way along it the siren
        // drives.
        const bool isFromBottomOrTop =
            std::abs(Dot(way, Transform().Forward())) > std::abs(Dot(way, Transform().Right()));
        // Applied only at the start or when the axis changes; otherwise the queues would be
        // released in each frame.
        if (!isServingSiren || !phase || servesBottomAndTop != isFromBottomOrTop)
        {
            isServingSiren = true;
            servesBottomAndTop = isFromBottomOrTop;
            isNotifying = true;
            Apply(Phase::Green);
        }
        return;
    }
    if (isServingSiren)
    {
        isServingSiren = false;
        ShowLightsAnew();
    }
    const TrafficManager& manager = *TrafficManager::Instance();
    const float cycle = manager.TotalLightsTimeCycle();
    const float time = GameManager::Instance()->ElapsedTime() + static_cast<float>(timeOffset);
    // With 10 s of green, 2 s of yellow and a cycle of 14 s, 11 s is yellow, 13 s is all red, and
    // 15 s is 1 s into the second cycle, green for right and left. Without a cycle, bottom and top
    // stay green.
    const float moment = cycle > 0.0f ? std::fmod(time, cycle) : 0.0f;
    Phase newPhase = Phase::Green;
    if (moment > manager.greenLightTime + manager.yellowLightTime)
    {
        newPhase = Phase::AllRed;
    }
    else if (moment > manager.greenLightTime)
    {
        newPhase = Phase::Yellow;
    }
    // A rewind may jump from one green to another.
    const bool isForBottomAndTop = cycle <= 0.0f || static_cast<long>(time / cycle) % 2 == 0;
    if (newPhase != phase || isForBottomAndTop != servesBottomAndTop)
    {
        servesBottomAndTop = isForBottomAndTop;
        Apply(newPhase);
    }
}

void TrafficCrossing::Apply(Phase newPhase)
{
    phase = newPhase;
    LightState served = LightState::Green;
    LightState others = LightState::Red;
    if (newPhase == Phase::Yellow)
    {
        served = LightState::Yellow;
    }
    else if (newPhase == Phase::AllRed)
    {
        served = LightState::Red;
        // The sides that are served in the next cycle already show yellow with red.
        others = LightState::YellowAndRed;
    }
    lightsStates[bottom] = lightsStates[top] = servesBottomAndTop ? served : others;
    lightsStates[right] = lightsStates[left] = servesBottomAndTop ? others : served;
    ShowLights();

    if (newPhase != Phase::Green)
    {
        // Remembered until the next green, which then releases the queues once.
        isNotifying = true;
        return;
    }
    if (isNotifying && !GameStateRecorder::IsGoingBack())
    {
        Release(servesBottomAndTop ? bottom : right);
        Release(servesBottomAndTop ? top : left);
    }
    // Cleared during a rewind as well, where nobody is released; ReleaseAfterRewind sets it again
    // at the end.
    isNotifying = false;
}

void TrafficCrossing::ShowLights()
{
    const auto show = [](const std::vector<engine::Ref<engine::Renderer>>& renderers, bool isOn) {
        for (const engine::Ref<engine::Renderer>& lamp : renderers)
        {
            lamp->SetEnabled(isOn);
        }
    };
    for (std::size_t side = 0; side < sideCount; ++side)
    {
        const LightState state = lightsStates[side];
        const bool isBoth = state == LightState::YellowAndRed;
        show(lamps[side].red, state == LightState::Red || isBoth);
        show(lamps[side].orange, state == LightState::Yellow || isBoth);
        show(lamps[side].green, state == LightState::Green);
    }
}

// --- Cars

std::optional<std::size_t> TrafficCrossing::LaneIndex(const TrafficLineGroup& group) const
{
    // The list chosen by incomingSide and the queues in sides share their indices, so the result
    // serves for both.
    const auto& lanes = IncommingGroups(group.incomingSide);
    const auto place = std::find(lanes.begin(), lanes.end(), &group);
    return place != lanes.end() ? std::optional(static_cast<std::size_t>(place - lanes.begin()))
                                : std::nullopt;
}

bool TrafficCrossing::LeadsHere(const TrafficLineGroup& group) const
{
    return LaneIndex(group).has_value();
}

bool TrafficCrossing::IsCrossroadFree(const TrafficLineGroup& group, TrafficCarBehaviour& car)
{
    const std::optional<std::size_t> index = LaneIndex(group);
    if (!index)
    {
        return false;
    }
    const auto side = static_cast<std::size_t>(group.incomingSide);
    Lane& lane = sides[side][*index];
    const bool isQueued = Holds(lane.queue, car);
    // A car in the queue is not let go from here: it gets false until Release or ReleaseRightTurns
    // takes it out, moves it inside and notifies it. A car inside is not queued again when the
    // light changes.
    if (lightsStates[side] == LightState::Green && !isQueued &&
        MayDrive(car, side, *index, car.RouteWrapper->GetNextGroup()))
    {
        Enter(car, lane);
        return true;
    }
    if (!isQueued && !Holds(lane.inside, car))
    {
        lane.queue.push_back(&car);
        car.WaitingOnCrossroad = true;
        car.OnCrossroad = false;
    }
    return false;
}

void TrafficCrossing::Enter(TrafficCarBehaviour& car, Lane& lane)
{
    if (!Holds(lane.inside, car))
    {
        lane.inside.push_back(&car);
        car.WaitingOnCrossroad = false;
        car.OnCrossroad = true;
    }
}

// Also stores in car.WaitingFor whom it has to wait for; FindPriority follows these links to
// notice cars that wait for each other.
bool TrafficCrossing::MayDrive(TrafficCarBehaviour& car, std::size_t side, std::size_t lane,
                               const engine::Ref<TrafficLineGroup>& target) const
{
    // Whoever is inside keeps the right to go, or cars could get stuck in the middle when others
    // arrive.
    if (car.OnCrossroad && Holds(sides[side][lane].inside, car))
    {
        return true;
    }
    if (IsTaken(target, sides[side][lane]))
    {
        return false;
    }
    car.WaitingFor = FindPriority(car, side, lane);
    // With a siren the player overtakes, too.
    const bool isPlayerPassing =
        playerSide == (side + 2) % sideCount ||
        (playerSide == side && Siren::ComesTowards(Transform().Position()));
    // The player only holds up cars that turn left, across the way of someone oncoming or
    // overtaking. An empty playerSide equals no side.
    return car.WaitingFor == nullptr && !(car.dir == Direction::Left && isPlayerPassing);
}

void TrafficCrossing::WatchPlayer()
{
    const std::optional<std::size_t> before = playerSide;
    playerSide.reset();
    for (std::size_t side = 0; side < sideCount && !playerSide; ++side)
    {
        if (PlayerComesFrom(side))
        {
            playerSide = side;
        }
    }
    constexpr float standing = 0.3f; // m/s
    constexpr float patience = 3.0f; // s
    // A player who stands at green for more than 3 s no longer counts, so left turns are not held
    // up for good. The count goes on while the player stays, since playerSide is found anew in
    // each frame.
    const bool hesitates = playerSide && lightsStates[*playerSide] == LightState::Green &&
                           GameManager::Instance()->Vehicle()->Velocity() < standing;
    playerHesitated = hesitates ? playerHesitated + engine::Time::Delta() : 0.0f;
    if (playerHesitated > patience)
    {
        playerSide.reset();
    }
    // MayDrive may have refused left turns on these two sides because of the player, so they are
    // asked again.
    if (before && !playerSide && !GameStateRecorder::IsGoingBack())
    {
        Release((*before + 2) % sideCount);
        Release(*before);
    }
}

bool TrafficCrossing::PlayerComesFrom(std::size_t side) const
{
    const engine::Ref<Vehicle> player = GameManager::Instance()->Vehicle();
    if (player == nullptr || Incomming(side).empty())
    {
        return false;
    }
    constexpr float timeToTurn = 3.5f;  // s
    constexpr float roomToTurn = 20.0f; // m
    constexpr float halfStreet = 6.0f;  // m
    constexpr float sameWay = 0.7f;     // cosine of the angle
    const Vector3 way = Transform().Position() - player->Transform().Position();
    // The reach grows with speed: 20 m for a standing player, 55 m at 10 m/s.
    if (way.Length() > roomToTurn + player->Velocity() * timeToTurn)
    {
        return false;
    }
    const TrafficPointData& laneEnd = *Incomming(side).front()->points.back();
    const Vector3 ahead =
        ProjectOnPlane(engine::Quaternion::Euler(laneEnd.cachedGlobalRotation) * Vector3::Forward(),
                       Vector3::Up())
            .Normalised();
    // The crossing has to lie ahead along the lane's direction, less than 6 m beside that line,
    // and the player has to head within about 45 degrees of it.
    const float distance = Dot(way, ahead);
    return distance > 0.0f && (way - ahead * distance).Length() < halfStreet &&
           Dot(player->Transform().Forward(), ahead) > sameWay;
}

bool TrafficCrossing::IsTaken(const engine::Ref<TrafficLineGroup>& target,
                              const Lane& ownLane) const
{
    for (const Side& side : sides)
    {
        for (const Lane& lane : side)
        {
            // The own lane is left out, so cars may follow each other into the same target. For a
            // car inside, its current group counts as the lane it heads for.
            if (&lane != &ownLane &&
                std::any_of(lane.inside.begin(), lane.inside.end(), [&](const Car& other) {
                    return other->RouteWrapper->GetCurrentGroup() == target;
                }))
            {
                return true;
            }
        }
    }
    return false;
}

// Returns one car that this one has to give way to, or null. The tests in a case are all
// evaluated, and their order only decides which car is named.
TrafficCrossing::Car TrafficCrossing::FindPriority(const TrafficCarBehaviour& car, std::size_t side,
                                                   std::size_t lane) const
{
    const Side& own = sides[side];
    const Side& fromRight = sides[(side + 1) % sideCount];
    const Side& opposite = sides[(side + 2) % sideCount];
    const Side& fromLeft = sides[(side + 3) % sideCount];
    // Lanes stand in the order of their type, which counts from the kerb: it compares with indices.
    const auto order = static_cast<std::size_t>(Incomming(side)[lane]->groupType);

    // The first car that crosses already and meets a condition on its turn and lane.
    const auto inside = [](const Side& from, auto condition) -> Car {
        for (std::size_t index = 0; index < from.size(); ++index)
        {
            for (const Car& other : from[index].inside)
            {
                if (condition(other->dir, index))
                {
                    return other;
                }
            }
        }
        return nullptr;
    };
    // The same for cars that wait. Only the first of each lane counts, since those behind it cannot
    // drive; and nobody waits for who waits, by way of others or not, for oneself.
    const auto waiting = [&car](const Side& from, auto condition) -> Car {
        for (const Lane& candidate : from)
        {
            if (candidate.queue.empty() || !condition(candidate.queue.front()->dir))
            {
                continue;
            }
            const Car first = candidate.queue.front();
            // Follows WaitingFor from the first car in the queue for up to sideCount links. If A
            // waits for B on its right, B for C and C for D, then D does not wait for A, as the
            // chain leads back to D; so D may start and the ring is resolved.
            Car next = first->WaitingFor;
            for (std::size_t links = 0; links < sideCount && next != nullptr && next != &car;
                 ++links)
            {
                next = next->WaitingFor;
            }
            if (next != &car)
            {
                return first;
            }
        }
        return nullptr;
    };
    const auto firstOf = [](std::initializer_list<Car> found) -> Car {
        const auto blocking =
            std::find_if(found.begin(), found.end(), [](const Car& one) { return one != nullptr; });
        return blocking != found.end() ? *blocking : nullptr;
    };
    const auto any = [](Direction, std::size_t) { return true; };
    const auto straightOrLeft = [](Direction turn, std::size_t) {
        return turn == Direction::Straight || turn == Direction::Left;
    };
    const auto priorityToTheRight = [&]() -> Car {
        // Only a crossing without changing lights gives priority to cars still waiting on the
        // right; with lights, that side is not green together with this one.
        return allwaysGreen
                   ? waiting(fromRight, [](Direction turn) { return turn != Direction::Left; })
                   : nullptr;
    };

    switch (car.dir)
    {
    // Left turns also yield to oncoming cars that still wait to go straight or right. On the own
    // side, a left turner from lane 1 waits for a car inside that goes straight from lane 2, but
    // not for one from lane 0.
    case Direction::Left:
        return firstOf(
            {inside(fromRight, any), priorityToTheRight(),
             inside(opposite,
                    [&](Direction turn, std::size_t from) {
                        return turn == Direction::Straight || turn == Direction::Left ||
                               (turn == Direction::Right && from >= lane);
                    }),
             waiting(opposite,
                     [](Direction turn) {
                         return turn == Direction::Straight || turn == Direction::Right;
                     }),
             inside(fromLeft, straightOrLeft), inside(own, [&](Direction turn, std::size_t from) {
                 return turn == Direction::Left
                            ? from < order
                            : (turn == Direction::Straight || turn == Direction::Right) &&
                                  from > order;
             })});
    // A right turn yields only to cars already inside, not to a queue. A car from the left counts
    // if it goes straight in a lane with an index up to this one's.
    case Direction::Right:
        return firstOf({inside(opposite,
                               [&](Direction turn, std::size_t from) {
                                   return turn == Direction::Left && from <= order;
                               }),
                        inside(fromLeft,
                               [&](Direction turn, std::size_t from) {
                                   return turn == Direction::Straight && from <= lane;
                               }),
                        inside(own, [&](Direction turn, std::size_t from) {
                            return turn == Direction::Right
                                       ? from > order
                                       : (turn == Direction::Straight || turn == Direction::Left) &&
                                             from < order;
                        })});
    // Oncoming left turners count only once they are inside; as those yield to waiting cars that
    // go straight, the two do not wait for each other.
    case Direction::Straight:
        return firstOf(
            {inside(fromRight, any), priorityToTheRight(),
             inside(opposite, [](Direction turn, std::size_t) { return turn == Direction::Left; }),
             inside(fromLeft, straightOrLeft), inside(own, [&](Direction turn, std::size_t from) {
                 return (turn == Direction::Left && from < order) ||
                        (turn == Direction::Right && from > order);
             })});
    // Without a turn a car yields to nobody.
    case Direction::None:
        break;
    }
    return nullptr;
}

void TrafficCrossing::Release(std::size_t side)
{
    // Goes from the highest lane down to 0; the test before the decrement keeps the unsigned index
    // from being used after it wraps.
    for (std::size_t index = sides[side].size(); index-- > 0;)
    {
        Lane& lane = sides[side][index];
        while (!lane.queue.empty() && lightsStates[side] == LightState::Green)
        {
            // Refers to the car, not to its entry in the queue, so the erasure below does not
            // affect it.
            TrafficCarBehaviour& first = *lane.queue.front();
            if (!MayDrive(first, side, index, first.RouteWrapper->GetCurrentGroup()))
            {
                break;
            }
            lane.queue.erase(lane.queue.begin());
            // The car is out of the queue and inside before it is told, so that it is found in the
            // right state if it asks again at once.
            Enter(first, lane);
            first.NotifyIsGreenLight();
        }
    }
}

void TrafficCrossing::ReleaseAll()
{
    for (std::size_t side = 0; side < sideCount; ++side)
    {
        Release(side);
    }
}

void TrafficCrossing::ReleaseRightTurns(std::size_t side)
{
    for (std::size_t index = sides[side].size(); index-- > 0;)
    {
        Lane& lane = sides[side][index];
        // Only plain red counts: at green Release does this, and yellow or yellow with red let
        // nobody turn.
        if (lane.queue.empty() || lightsStates[side] != LightState::Red)
        {
            continue;
        }
        TrafficCarBehaviour& first = *lane.queue.front();
        // One car per lane and call; the next one gets its turn at a later look.
        if (first.dir == Direction::Right &&
            MayDrive(first, side, index, first.RouteWrapper->GetCurrentGroup()))
        {
            lane.queue.erase(lane.queue.begin());
            Enter(first, lane);
            first.NotifyIsGreenLight();
        }
    }
}

void TrafficCrossing::RemoveCarFromCrossRoad(TrafficCarBehaviour& car)
{
    if (!car.OnCrossroad)
    {
        return;
    }
    for (Side& side : sides)
    {
        // any_of is used for its effect: it stops at the lane from which Take has removed the car.
        std::any_of(side.begin(), side.end(), [&](Lane& lane) { return Take(lane.inside, car); });
    }
    car.OnCrossroad = false;
    // The car that left may have been what others waited for, on any side.
    ReleaseAll();
}

void TrafficCrossing::RemoveCarFromWaiting(TrafficCarBehaviour& car)
{
    // Unlike leaving the crossing, this releases nobody; the cars behind move up and have to wait
    // for the next release.
    if (!car.WaitingOnCrossroad)
    {
        return;
    }
    for (Side& side : sides)
    {
        std::any_of(side.begin(), side.end(), [&](Lane& lane) { return Take(lane.queue, car); });
    }
    car.WaitingOnCrossroad = false;
}

void TrafficCrossing::ReleaseAfterRewind(RecorderState state)
{
    if (state != RecorderState::Recording)
    {
        return;
    }
    // What let somebody go may have happened while nobody could.
    ShowLightsAnew();
    // Makes the next Apply with green, or the next frame of a crossing that is always green,
    // release the queues.
    isNotifying = true;
}

} // namespace VorurazIvoz::Traffic_v2
