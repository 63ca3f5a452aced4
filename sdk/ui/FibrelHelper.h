#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

/// Runs the routines of those who are no components, and tells them when the game pauses.
class FibrelHelper final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FibrelHelper>&) {}

    engine::Event<bool> onApplicationPausedEvent;

    void OnApplicationPause(bool isPaused) override { onApplicationPausedEvent(isPaused); }
};
