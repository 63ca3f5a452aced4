/*
 * Picks the nearest goal once, then works out pose, animation and visibility afresh in each frame
 * from the level's clock and whether that goal is visited. Only the time of the visit is
 * remembered, and it is dropped as soon as the goal no longer counts as visited, which puts the
 * figure back in its place.
 */
#include "game/mission/Evacuee.h"

#include "engine/animation/Animation.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/BusStop.h"
#include "game/mission/PointOfInterest.h"
#include "game/vehicles/Vehicle.h"

#include <limits>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

void Evacuee::OnFirstFrame()
{
    place = Transform().Position();
    rotation = Transform().Rotation();
    float nearest = std::numeric_limits<float>::max();
    const auto chooseFrom = [&](const auto& goals, float seconds) {
        for (const auto& goal : goals)
        {
            const float distance = Distance(goal->Transform().Position(), place);
            // The distance carries over between both calls, so a bus stop wins only if it is
            // strictly nearer than every point of interest.
            if (distance < nearest)
            {
                nearest = distance;
                boarding = seconds;
                isFetched = [goal] { return goal != nullptr && goal->IsVisited(); };
            }
        }
    };
    constexpr float fromStop = 1.5f; // s
    chooseFrom(engine::FindAll<PointOfInterest>(), 0.0f);
    chooseFrom(engine::FindAll<BusStop>(), fromStop);
}

void Evacuee::OnFrame()
{
    const float now = GameManager::Instance()->ElapsedTime();
    if (!HasComeAlong())
    {
        fetchedAt.reset();
    }
    else if (!fetchedAt)
    {
        fetchedAt = now;
    }
    // With a boarding time of 0 this holds in the very frame of the visit, so nobody runs and the
    // division below never meets a zero.
    const bool isAboard = fetchedAt && now >= *fetchedAt + boarding;
    for (engine::Transform* part : Transform().Children())
    {
        // The children are hidden and not this object, whose frames must go on to bring them back.
        part->Object().SetActive(!isAboard);
    }
    const bool isRunning = fetchedAt && !isAboard;
    GetComponent<engine::Animation>()->Play(isRunning ? "run" : "wave");
    if (isRunning)
    {
        // Fetched at 10 s with 1.5 s of boarding, the share at 10.75 s is 0.5, half of the way.
        RunToDoors((now - *fetchedAt) / boarding);
    }
    else
    {
        Transform().SetPose(place, rotation);
    }
}

void Evacuee::RunToDoors(float share)
{
    constexpr float behind = 3.5f; // the vehicle's middle, m
    const engine::Transform& vehicle = GameManager::Instance()->Vehicle()->Transform();
    // Measured anew in each frame from the waiting place, so the run still ends at the doors if
    // the vehicle moves.
    const Vector3 way = vehicle.Position() - vehicle.Forward() * behind - place;
    Transform().SetPose(place + way * share, engine::Quaternion::LookRotation(way));
}
