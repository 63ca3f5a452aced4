/*
 * Copies the pose of each wheel collider to its model, but only while the car is ready, in sight
 * and not being rewound.
 */
#include "game/traffic/lanegraph/TrafficCarVisualUpdate.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCarBody.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficCarVisualUpdate::Describe(engine::TypeBuilder<TrafficCarVisualUpdate>& type)
{
    type.Field("wheelTransforms", &TrafficCarVisualUpdate::wheelTransforms);
}

void TrafficCarVisualUpdate::OnCreate()
{
    car = GetComponent<TrafficCarBehaviour>();
    body = GetComponentInChildren<TrafficCarBody>();
}

void TrafficCarVisualUpdate::OnFrame()
{
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    const bool isRewinding = recorder != nullptr && recorder->State() != RecorderState::Recording;
    // A car without a body component counts as visible, since nothing tells whether it is seen.
    if (!car->Initialized || isRewinding || (body != nullptr && !body->visible))
    {
        return;
    }
    // The two lists are matched by index, so wheelTransforms needs at least as many entries as the
    // car has colliders, none of them null.
    for (std::size_t index = 0; index < car->wheelColliders.size(); ++index)
    {
        car->wheelColliders[index]->PlaceModel(*wheelTransforms[index]);
    }
}

} // namespace VorurazIvoz::Traffic_v2
