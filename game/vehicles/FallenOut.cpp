/*
 * Catches a vehicle that drops with nothing below it, checking on each physics step during play.
 * While it isn't falling fast, RememberPlace keeps two earlier poses. Once it is lost, crash
 * handling starts if there is a recording to go back to; if play still goes on after that, the
 * vehicle is put at the safe pose, at rest, with its trailers coupled again.
 */
#include "game/vehicles/FallenOut.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/TrailerCoupling.h"
#include "game/vehicles/Vehicle.h"

#include <limits>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void FallenOut::Describe(engine::TypeBuilder<FallenOut>& type)
{
    type.Needs<engine::Rigidbody>();
}

void FallenOut::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
}

void FallenOut::OnPhysicsStep()
{
    constexpr float falling = 12.0f; // m/s, after a second
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || level->GameState() != GameState::Playing || body->IsKinematic())
    {
        return;
    }
    if (body->Velocity().y > -falling)
    {
        RememberPlace();
        return;
    }
    // A fast fall towards ground however far below, as after a jump, is left to land by itself.
    if (HasGroundWithin(std::numeric_limits<float>::infinity()))
    {
        return;
    }
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Usable();
    if (recorder != nullptr && recorder->HasRecording())
    {
        level->StartCrashHandlingProcess(CrashHandling::CrashContext::EndAreaCrash);
    }
    // The state is read again because crash handling may have taken over by now. safePlace is
    // empty until a first place has been remembered.
    if (level->GameState() == GameState::Playing && safePlace) // free roam takes no notice
    {
        Transform().SetPose(safePlace->position, safePlace->rotation);
        // Otherwise the vehicle would arrive with the speed and spin of its fall.
        body->SetVelocity({});
        body->SetAngularVelocity({});
        for (const engine::Ref<Trailer>& trailer : level->Trailers())
        {
            trailer->GetComponent<TrailerCoupling>()->Couple(*level->Vehicle());
        }
    }
}

bool FallenOut::HasGroundWithin(float distance) const
{
    // The ray starts inside the vehicle, so its own body has to be left out. Triggers don't count
    // as ground.
    return engine::Physics::RayCast({body->WorldCentreOfMass(), -Vector3::Up()},
                                    {.length = distance, .triggers = false, .except = body.Get()})
        .has_value();
}

void FallenOut::RememberPlace()
{
    constexpr float farEnough = 8.0f; // m
    constexpr float above = 1.5f;     // m
    constexpr float upright = 0.8f;   // height of the roof's direction
    const engine::Transform& vehicle = Transform();
    const bool isElsewhere =
        !lastPlace || Distance(lastPlace->position, vehicle.Position()) > farEnough;
    // A place counts if the vehicle stands roughly upright with ground close under its centre of
    // mass, so not in mid-air or on its side. The ray is cast last, when the cheaper tests have
    // passed.
    if (isElsewhere && vehicle.Up().y > upright && HasGroundWithin(above))
    {
        const Pose here{vehicle.Position(), vehicle.Rotation()};
        // safePlace stays one place behind lastPlace: after A and then B, over 8 m on, it is A.
        // The newest place may lie right at the edge that the vehicle then falls from. The first
        // time, both are the same.
        safePlace = lastPlace.value_or(here);
        lastPlace = here;
    }
}
