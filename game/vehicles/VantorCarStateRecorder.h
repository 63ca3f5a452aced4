/*
 * Lays down what is kept of the player's car for rewinding, and binds the shared recorder to the
 * car's own axles, drivetrain, controller and sound. The wheels are added to the base record here;
 * the overrides fill and apply them.
 */
#pragma once

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Drivetrain.h"
#include "game/vehicles/RoadVehicleStateRecorder.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"

/// The player's car at one moment.
struct VantorCarStateRecord : RoadVehicleStateRecord
{
    struct WheelRecord
    {
        engine::Quaternion modelRotation;
        // Relative to the model's parent.
        float modelHeight = 0.0f;
        float angularVelocity = 0.0f;
        float rotation = 0.0f;
    };

    // In the order of Axles::allWheels; changing that order between recording and playback would
    // give wheels each other's state.
    std::vector<WheelRecord> wheels;
};

/// Makes the player's car rewindable.
class VantorCarStateRecorder final
    : public RoadVehicleStateRecorder<VantorCarStateRecord, carphysics::Axles,
                                      carphysics::Drivetrain, TouchScreenCarController,
                                      SoundController>
{
public:
    static void Describe(engine::TypeBuilder<VantorCarStateRecorder>& type);

    void StopRewind(float time) override;

private:
    void SetRecordValue(float time, VantorCarStateRecord& record) override;
    void SetObjectState(const VantorCarStateRecord& record, const VantorCarStateRecord* recordNext,
                        float interpolationProgress) override;
};
