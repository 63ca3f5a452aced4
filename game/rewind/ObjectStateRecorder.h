#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/rewind/IObjectStateRecorder.h"

namespace engine
{
class Rigidbody;
}

/// Base of the recorders that are components: keeps them known to the level's recorder.
class ObjectStateRecorder : public engine::Component, public IObjectStateRecorder
{
public:
    float BufferLengthSeconds() const override { return bufferLengthSeconds; }
    void InitObject(float newBufferLengthSeconds) override
    {
        bufferLengthSeconds = newBufferLengthSeconds;
    }

    void OnDestroy() override { Deregister(); }

protected:
    /// Takes part in rewinds as soon as the level has a recorder, since a scenery is there before;
    /// not where the publisher doesn't let players rewind.
    void RegisterIfAllowed();

    /// The same, whatever the publisher says.
    void RegisterAlways();

    void Deregister();

    /// Gives a body its speed back, and tells the player's vehicle, which others ask for it.
    static void SetVelocity(engine::Rigidbody& body, const engine::Vector3& velocity);

private:
    float bufferLengthSeconds = 0.0f;
};
