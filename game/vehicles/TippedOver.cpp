/*
 * Counts how long the body lies tipped and almost still while the level is being played, and acts
 * once that reaches patience. The first time it starts the crash handling, provided there is a
 * recording to go back to. If the vehicle still lies there after another full wait, or there is no
 * recording, StandUp rights it.
 */
#include "game/vehicles/TippedOver.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/StandUp.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// Of a vehicle on its wheels: the height of its roof's direction, from -1 to 1. A trailer may lie
/// on an edge of its load.
constexpr float steepestStand = 0.55f;

} // namespace

void TippedOver::Describe(engine::TypeBuilder<TippedOver>& type)
{
    type.Needs<engine::Rigidbody>().Field("patience", &TippedOver::patience);
}

void TippedOver::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
}

bool TippedOver::Lies() const
{
    constexpr float still = 0.5f; // m/s
    // The height of the up axis is the cosine of the tilt, so 0.55 is passed at about 57 degrees;
    // a vehicle on its side has 0, one on its roof -1.
    return !body->IsKinematic() && Transform().Up().y < steepestStand &&
           body->Velocity().Length() < still;
}

void TippedOver::OnPhysicsStep()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || level->GameState() != VorurazIvoz::Gameplay::GameState::Playing)
    {
        return;
    }
    if (!Lies())
    {
        lainFor = 0.0f;
        // A jolt while still tipped restarts the wait but keeps the report; only standing up again
        // allows a new one.
        hasReported = hasReported && Transform().Up().y < steepestStand;
        return;
    }
    lainFor += engine::Time::Delta();
    if (lainFor < patience)
    {
        return;
    }
    lainFor = 0.0f;
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Usable();
    if (!hasReported && recorder != nullptr && recorder->HasRecording())
    {
        hasReported = true;
        level->StartCrashHandlingProcess(CrashHandling::CrashContext::StuckCrash);
    }
    else
    {
        StandUp(*body); // nobody went back in time
    }
}
