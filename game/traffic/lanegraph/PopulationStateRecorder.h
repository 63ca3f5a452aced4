#pragma once

#include "engine/scene/SceneObject.h"
#include "game/rewind/IntervalFrameRecorder.h"
#include "game/rewind/TrackedValues.h"

namespace VorurazIvoz::Traffic_v2
{

/// The past of a car or pedestrian that comes and goes; derived states add what changes in steps.
template <class Record>
struct PopulationState : IObjectState
{
    std::vector<Record> records;
    ValueChangeTracker<bool> isActive;
    ValueChangeTracker<bool> isInitialized;
};

/// Base of the recorders of cars and pedestrians. It sits above the member's object, and stays
/// while the member comes and goes.
template <class Record, class Member>
class PopulationStateRecorder : public IntervalFrameRecorder<Record>
{
    using Base = IntervalFrameRecorder<Record>;

public:
    /// Forgets everything, and takes the member as it is now for how the level began.
    void Restart()
    {
        Base::Reset();
        std::fill(this->Records().begin(), this->Records().end(), Record());
        presence.Clear();
        doings.Clear();
        wasOnTheStreet = false;
        if (member != nullptr)
        {
            RecordChanges(0.0f);
        }
    }

    void StartRewind(float time) override
    {
        if (member != nullptr)
        {
            Base::StartRewind(time);
            RecordChanges(time);
        }
    }

    void RecordFrame(float time) override
    {
        if (member == nullptr)
        {
            return;
        }
        const bool isOnTheStreet = IsOnTheStreet();
        if (isOnTheStreet && !wasOnTheStreet)
        {
            Base::StartRewind(time); // samples at once
        }
        else if (isOnTheStreet)
        {
            Base::RecordFrame(time);
        }
        wasOnTheStreet = isOnTheStreet;
        RecordChanges(time);
        presence.ForgetBefore(time - this->BufferLengthSeconds());
        doings.ForgetBefore(time - this->BufferLengthSeconds());
    }

    void SetFrame(float time) override
    {
        if (member == nullptr)
        {
            return;
        }
        presence.Show(time);
        SetPresent(member->Object().IsActive());
        if (IsOnTheStreet())
        {
            doings.Show(time);
            Base::SetFrame(time);
        }
        else
        {
            LeaveStreet();
        }
    }

    void StopRewind(float time) override
    {
        if (member == nullptr)
        {
            return;
        }
        presence.Cut(time);
        doings.Cut(time);
        wasOnTheStreet = IsOnTheStreet();
        if (wasOnTheStreet)
        {
            member->InitAfterTimeRewind();
        }
    }

    void OnCreate() override
    {
        member = this->template GetComponentInChildren<Member>(true);
        if (member == nullptr)
        {
            return;
        }
        PopulationState<Record>& state = State();
        presence.Add(
            state.isActive, [this] { return member->Object().IsActive(); },
            [this](bool isActive) { member->Object().SetActive(isActive); });
        presence.Add(
            state.isInitialized, [this] { return member->Initialized; },
            [this](bool isInitialized) { member->Initialized = isInitialized; });
        this->RegisterIfAllowed();
    }

protected:
    virtual PopulationState<Record>& State() = 0;

    /// The moment shown is one without the member.
    virtual void LeaveStreet() = 0;

    /// Tells the manager whether the member is there, before anybody looks who is.
    virtual void SetPresent(bool isPresent) = 0;

    std::vector<Record>& Records() override { return State().records; }
    bool CanRecord() const override { return member != nullptr; }

    /// Who has left the street and come back somewhere else has not gone there.
    bool LeadsTo(const Record& record, const Record& next) const override
    {
        constexpr float fastest = 40.0f; // m/s
        return Distance(record.position, next.position) <
               fastest * (next.FrameTime - record.FrameTime);
    }

    engine::Ref<Member> member; ///< null when there is none below
    TrackedValues doings;       ///< what changes in steps while the member is on the street

private:
    bool IsOnTheStreet() const { return member->Object().IsActive() && member->Initialized; }

    void RecordChanges(float time)
    {
        presence.Record(time);
        if (IsOnTheStreet())
        {
            doings.Record(time);
        }
    }

    TrackedValues presence;
    bool wasOnTheStreet = false;
};

} // namespace VorurazIvoz::Traffic_v2
