#pragma once

#include "game/rewind/TrackedValuesRecorder.h"
#include "game/traffic/roadrules/Sign.h"

/// Whether the player has stopped at a sign is open again before that.
class SignStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<SignStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return signState; }

    void OnCreate() override;

private:
    struct SignState final : IObjectState
    {
        ValueChangeTracker<Sign::SignState> state;
    };

    SignState signState;
    engine::Ref<Sign> sign;
};
