#include "game/traffic/Bystander.h"

#include "engine/animation/Animation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Vehicle.h"

#include <utility>

using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// Who walks into a vehicle that stands is not hit by it.
bool IsPlayerMoving()
{
    constexpr float standing = 0.3f; // m/s
    const engine::Ref<Vehicle> player = GameManager::Instance()->Vehicle();
    return player == nullptr || player->Velocity() > standing;
}

} // namespace

void Bystander::Describe(engine::TypeBuilder<Bystander>& type)
{
    type.Field("playerCrashLayer", &Bystander::playerCrashLayer);
}

bool Bystander::IsPlayerDrivingTowards(const engine::Vector3& place)
{
    constexpr float inTheWay = 0.8f; // cosine of the angle
    const engine::Ref<Vehicle> player = GameManager::Instance()->Vehicle();
    return player != nullptr && IsPlayerMoving() &&
           Dot((place - player->Transform().Position()).Normalised(),
               player->Rigidbody()->Velocity().Normalised()) > inTheWay;
}

void Bystander::OnTriggerEnter(engine::Collider& other)
{
    if (playerCrashLayer.Contains(other.Object().Layer()) && IsPlayerMoving())
    {
        HitByPlayer();
    }
}

void Bystander::OnTriggerStay(engine::Collider& other)
{
    if (playerCrashLayer.Contains(other.Object().Layer()) &&
        IsPlayerDrivingTowards(Transform().Position()))
    {
        HitByPlayer(); // who had stopped before them
    }
}

void Bystander::HitByPlayer()
{
    if (fallenSince)
    {
        return; // lies there already
    }
    const engine::Ref<CrashHandling> crashes = CrashHandling::Instance();
    if (crashes != nullptr && !crashes->CrashProtectionActive())
    {
        GameManager::Instance()->CallCrashHandling(CrashHandling::CrashContext::CruelCrash);
    }
    // Where the crash counts, they stand until that is decided: a rewind may undo it.
    if (GameManager::Instance()->GameState() != VorurazIvoz::Gameplay::GameState::CheckingContinue)
    {
        Fall();
    }
}

void Bystander::Fall()
{
    fallenSince = GameManager::Instance()->ElapsedTime();
}

void Bystander::OnFrame()
{
    // Who goes back sees them stand, and fall again on the way forwards.
    const bool hasFallen = fallenSince && GameManager::Instance()->ElapsedTime() >= *fallenSince;
    if (std::exchange(isLying, hasFallen) != hasFallen)
    {
        engine::Animation& figure = *GetComponentInChildren<engine::Animation>();
        hasFallen ? figure.Play("fall") : figure.Play();
    }
    if (!hasFallen && !GameStateRecorder::IsGoingBack())
    {
        fallenSince.reset();
    }
}
