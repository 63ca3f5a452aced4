/*
 * Records the motion of a wheeled vehicle and puts it back during a rewind. OnFirstFrame finds the
 * parts and registers the recorder; after that SetRecordValue fills a record from the vehicle, and
 * SetObjectState writes a blend of two records back. Gears take a second path: they change in
 * steps, so GearHistory keeps them by time, beside the records. Both live in one state object, and
 * the overrides here call the base for the records and then treat the gears.
 */
#pragma once

#include "engine/core/Quaternion.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/rewind/IntervalFrameRecorder.h"
#include "game/vehicles/GearHistory.h"
#include "game/vehicles/VehicleEffects.h"

/// A vehicle on wheels at one moment; cars and motorbikes add what only they have.
struct RoadVehicleStateRecord : IFrameRecord
{
    engine::Vector3 bodyPosition;
    engine::Quaternion bodyRotation;
    engine::Vector3 velocity;
    engine::Vector3 angularVelocity;
    float engineAngularVelocity = 0.0f;
    float rpm = 0.0f;
    float steer = 0.0f;
};

/// Its past: the records, and the gears, which change in steps.
template <class Record>
struct RoadVehicleState final : IObjectState
{
    // GearHistory cannot be copied, so neither can this state; ObjectState hands out a reference
    // to it.
    GearHistory gears;
    std::vector<Record> records;
};

/// Base of the recorders that make the player's vehicles on wheels rewindable. Their parts have
/// classes of their own with the same members.
template <class Record, class Axles, class Drivetrain, class Controller, class Sound>
class RoadVehicleStateRecorder : public IntervalFrameRecorder<Record>
{
    using Base = IntervalFrameRecorder<Record>;

public:
    const IObjectState& ObjectState() const override { return state; }

    void InitObject(float bufferLengthSeconds) override
    {
        Base::InitObject(bufferLengthSeconds);
        for (Record& record : state.records)
        {
            // The base call comes first, as it is given the records to work on. Record must bring
            // its own wheels member; a vehicle with four wheels gets four entries in each record.
            // The axles must have been found by now, or the lists stay empty.
            record.wheels.resize(axles != nullptr ? axles->allWheels.size() : 0);
        }
    }

    void StartRewind(float time) override
    {
        Base::StartRewind(time);
        // Notes the gears at the very moment the rewind begins, so that a change since the last
        // recorded frame is not lost.
        state.gears.Record(time);
    }

    void StopRewind(float time) override
    {
        // This class keeps no record of sound, effects or skid marks, so it ends them here instead
        // of restoring them.
        if (const engine::Ref<Sound> sound = this->template GetComponent<Sound>())
        {
            sound->ClearAudio();
        }
        if (const auto sparks = this->template GetComponentInChildren<VehicleEffectsManager>())
        {
            sparks->StopAllEffects();
        }
        if (axles != nullptr)
        {
            for (const auto& wheel : axles->allWheels)
            {
                wheel->ResetSkidmarks();
            }
        }
        state.gears.Cut(time);
    }

    void RecordFrame(float time) override
    {
        Base::RecordFrame(time);
        // Without axles the gears are left out as well, under the same condition that the base is
        // given.
        if (CanRecord())
        {
            state.gears.Record(time);
        }
    }

    void SetFrame(float time) override
    {
        Base::SetFrame(time);
        state.gears.Show(time);
    }

    void Reset() override
    {
        Base::Reset();
        state.gears.Clear();
    }

    // Deliberately empty in place of the base's version: registration waits for OnFirstFrame, when
    // the parts have been looked up.
    void OnCreate() override {}
    void OnFirstFrame() override
    {
        axles = this->template GetComponent<Axles>();
        drivetrain = this->template GetComponent<Drivetrain>();
        controller = this->template GetComponent<Controller>();
        // Follow takes null for either part, so a vehicle lacking one still gets the history of
        // the other.
        state.gears.Follow(drivetrain, controller);
        this->RegisterIfAllowed();
    }

protected:
    void SetRecordValue(float time, Record& record) override
    {
        record.FrameTime = time;
        record.bodyPosition = this->Transform().Position();
        record.bodyRotation = this->Transform().Rotation();
        // A Rigidbody is required on the object, while drivetrain and controller are optional.
        const engine::Rigidbody& body = *this->template GetComponent<engine::Rigidbody>();
        record.velocity = body.Velocity();
        record.angularVelocity = body.AngularVelocity();
        if (drivetrain != nullptr)
        {
            record.engineAngularVelocity = drivetrain->engineAngularVelo;
            record.rpm = drivetrain->rpm;
        }
        if (controller != nullptr)
        {
            record.steer = controller->steering;
        }
    }

    /// What moves evenly is shown between both records; speeds are those of the earlier one.
    void SetObjectState(const Record& record, const Record* recordNext,
                        float interpolationProgress) override
    {
        // Without a later record the earlier one stands in for it, and blending a record with
        // itself changes nothing.
        const Record& next = recordNext != nullptr ? *recordNext : record;
        this->Transform().SetPose(
            Lerp(record.bodyPosition, next.bodyPosition, interpolationProgress),
            Lerp(record.bodyRotation, next.bodyRotation, interpolationProgress));
        engine::Rigidbody& body = *this->template GetComponent<engine::Rigidbody>();
        ObjectStateRecorder::SetVelocity(body, record.velocity);
        body.SetAngularVelocity(record.angularVelocity);
        if (drivetrain != nullptr)
        {
            drivetrain->engineAngularVelo = record.engineAngularVelocity;
            drivetrain->rpm = record.rpm;
        }
        if (controller != nullptr)
        {
            // Steering of 0.2 and then 0.6 is shown as 0.3 at a progress of 0.25.
            controller->steering = engine::Lerp(record.steer, next.steer, interpolationProgress);
        }
    }

    engine::Ref<Axles> axles;

private:
    std::vector<Record>& Records() override { return state.records; }
    bool CanRecord() const override { return axles != nullptr; }

    RoadVehicleState<Record> state;
    engine::Ref<Drivetrain> drivetrain;
    engine::Ref<Controller> controller;
};
