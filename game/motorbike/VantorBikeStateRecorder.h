/*
 * Holds one moment of the player's motorbike and the recorder that fills and replays it. The
 * record adds the chassis and the wheels to what the base record keeps; the recorder overrides the
 * two steps that write and show it.
 */
#pragma once

#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeSoundController.h"
#include "game/motorbike/BikeWheel.h"
#include "game/motorbike/TouchScreenBikeController.h"
#include "game/vehicles/RoadVehicleStateRecorder.h"

/// The player's motorbike at one moment.
struct VantorBikeStateRecord : RoadVehicleStateRecord
{
    struct WheelRecord
    {
        engine::Quaternion modelRotation;
        float modelHeight = 0.0f;
        float angularVelocity = 0.0f;
        // Turns since the start in radians, kept beside the model's own turn so that the wheel
        // goes on counting from there.
        float rotation = 0.0f;

        /// Mudguard or swing arm, and handlebar; only for wheels that have them.
        float fenderHeight = 0.0f;
        engine::Quaternion fenderRotation;
        engine::Quaternion steeringBarRotation;
    };

    engine::Quaternion chassisRotation;
    float chassisLean = 0.0f;
    // In the order of the axles' allWheels; empty until it is sized.
    std::vector<WheelRecord> wheels;
};

/// Makes the player's motorbike rewindable.
class VantorBikeStateRecorder final
    : public RoadVehicleStateRecorder<VantorBikeStateRecord, BikeAxles, BikeDrivetrain,
                                      TouchScreenBikeController, BikeSoundController>
{
public:
    static void Describe(engine::TypeBuilder<VantorBikeStateRecorder>& type);

private:
    void SetRecordValue(float time, VantorBikeStateRecord& record) override;
    void SetObjectState(const VantorBikeStateRecord& record,
                        const VantorBikeStateRecord* recordNext,
                        float interpolationProgress) override;
};
