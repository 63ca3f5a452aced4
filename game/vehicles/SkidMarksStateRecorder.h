#pragma once

#include "engine/carphysics/SkidMarks.h"
#include "game/rewind/TrackedValuesRecorder.h"

/// Takes tyre marks away that the player has not driven yet.
class SkidMarksStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<SkidMarksStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return marksState; }

    void OnCreate() override;

private:
    struct MarksState final : IObjectState
    {
        ValueChangeTracker<int> count;
    };

    MarksState marksState;
    engine::Ref<carphysics::SkidMarks> marks;
};
