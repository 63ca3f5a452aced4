/*
 * Keeps a recorder component on the list of the level's GameStateRecorder, whichever of the two is
 * there first. While there is none, registration subscribes to Appeared, and the same method runs
 * again when that is raised. Destruction takes the component off the list through Deregister.
 */
#include "game/rewind/ObjectStateRecorder.h"

#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Vehicle.h"

void ObjectStateRecorder::RegisterIfAllowed()
{
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    // Taken off first, so that calling this again before a recorder appears leaves one
    // subscription, not two.
    GameStateRecorder::Appeared.Remove(this, &ObjectStateRecorder::RegisterIfAllowed);
    if (recorder == nullptr)
    {
        GameStateRecorder::Appeared.Add(this, &ObjectStateRecorder::RegisterIfAllowed);
    }
    else if (recorder->RecordingEnabled())
    {
        recorder->RegisterRecorder(*this);
    }
}

void ObjectStateRecorder::RegisterAlways()
{
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    GameStateRecorder::Appeared.Remove(this, &ObjectStateRecorder::RegisterAlways);
    if (recorder == nullptr)
    {
        GameStateRecorder::Appeared.Add(this, &ObjectStateRecorder::RegisterAlways);
    }
    else
    {
        recorder->RegisterRecorder(*this);
    }
}

void ObjectStateRecorder::Deregister()
{
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->DeregisterRecorder(*this);
    }
}

void ObjectStateRecorder::SetVelocity(engine::Rigidbody& body, const engine::Vector3& velocity)
{
    body.SetVelocity(velocity);
    if (const auto vehicle = body.GetComponent<Vehicle>())
    {
        // The vehicle gets a speed without direction: (3, 0, 4) arrives as 5.
        vehicle->SetVelocity(velocity.Length());
    }
}
