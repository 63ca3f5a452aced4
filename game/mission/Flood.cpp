#include "game/mission/Flood.h"

#include "engine/animation/Animator.h"
#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The height of land or water at a place, or what is known already where there is neither.
float GroundAt(Vector3 place, float known)
{
    constexpr float searchHeight = 60.0f; // above and below, m
    static const engine::LayerMask ground = engine::LayerMask::Of({"Road", "WaterSurface"});
    place.y = known + searchHeight;
    const auto hit =
        engine::Physics::RayCast({place, -Vector3::Up()}, {2.0f * searchHeight, ground});
    return hit ? hit->point.y : known;
}

} // namespace

void Flood::Describe(engine::TypeBuilder<Flood>& type)
{
    type.Field("wave", &Flood::wave)
        .Field("nearest", &Flood::nearest)
        .Field("farthest", &Flood::farthest)
        .Field("speedAtWaiting", &Flood::speedAtWaiting)
        .Field("speedAtEnd", &Flood::speedAtEnd);
}

void Flood::OnCreate()
{
    // Where the camera that shows the flood looks for it.
    if (const engine::Ref<engine::SceneObject> elements = engine::FindObject("GameElements"))
    {
        Transform().SetParent(&elements->Transform());
    }
}

void Flood::OnFirstFrame()
{
    GameManager::Instance()->GameStarted.Add(this, &Flood::HandleGameStarted);
}

void Flood::HandleGameStarted()
{
    GetComponent<engine::Animator>()->SetEnabled(true);
    timeAtStart = GameManager::Instance()->TimeLeft();
}

float Flood::AheadOfSource(const Vector3& place) const
{
    return Dot(place - Transform().Position(), Transform().Forward());
}

/// The water covers a vehicle before its front has come to the middle of it.
bool Flood::HasCaught(float vehicleAt) const
{
    constexpr float ahead = 5.0f; // m, as far as its crest runs
    return vehicleAt < *reached + ahead;
}

bool Flood::HasCaughtPlayer()
{
    const engine::Ref<Flood> flood = engine::Find<Flood>();
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    return flood != nullptr && flood->reached && vehicle != nullptr &&
           flood->HasCaught(flood->AheadOfSource(vehicle->Transform().Position()));
}

void Flood::OnLateFrame()
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    if (vehicle == nullptr)
    {
        return;
    }
    const Vector3 position = vehicle->Transform().Position();
    const float vehicleAt = AheadOfSource(position);
    ComeNearer(vehicleAt);
    Place(position, vehicleAt);
}

void Flood::ComeNearer(float vehicleAt)
{
    GameManager& game = *GameManager::Instance();
    const float timeLeft =
        timeAtStart > 0.0f ? engine::Clamp01(game.TimeLeft() / timeAtStart) : 1.0f;
    if (game.GameState() >= GameState::EndGameAnimation)
    {
        // It runs over whoever was too slow, and draws back from whoever has escaped.
        const float speed = game.GameResult() == GameResult::Failed ? speedAtEnd : -speedAtEnd;
        if (timeLeft == 0.0f || speed < 0.0f)
        {
            *reached += speed * engine::Time::UnscaledDelta();
        }
        return;
    }
    // Most players need only a part of the time, and shall see the water all the same.
    const float distance = engine::Lerp(nearest, farthest, std::pow(timeLeft, 4.0f));
    const float due = vehicleAt - distance;
    constexpr float waiting = 2.0f; // m/s
    if (reached && game.GameState() == GameState::Playing && game.Vehicle()->Velocity() < waiting)
    {
        *reached += speedAtWaiting * engine::Time::Delta();
    }
    reached = std::max(reached.value_or(due), due);
    if (HasCaught(vehicleAt))
    {
        game.StartCrashHandlingProcess(CrashHandling::CrashContext::EndAreaCrash);
    }
}

void Flood::Place(const Vector3& vehicle, float vehicleAt)
{
    const float distance = vehicleAt - *reached;
    constexpr float pace = 1.5f; // how quickly it follows the ground, 1/s
    Vector3 front = vehicle - Transform().Forward() * distance;
    const float ground = GroundAt(front, level.value_or(vehicle.y));
    level = engine::Lerp(level.value_or(ground), ground, pace * engine::Time::Delta());
    front.y = *level;
    wave->SetPosition(front);

    // It towers far away. Where it reaches the vehicle, the camera still looks over it.
    constexpr float aroundVehicle = 0.2f;
    constexpr float lowest = 0.6f;
    constexpr float highest = 1.8f;
    const float behind = engine::Lerp(lowest, highest, distance / farthest);
    const float height = engine::Lerp(aroundVehicle, behind, engine::Clamp01(distance / nearest));
    wave->SetLocalScale({1.0f, height, 1.0f});
}
