#pragma once

#include "engine/core/Event.h"
#include "game/scenes/TesselSingleton.h"

/// Runs the routines of plain objects, and those that must outlive the scene they began in.
class FibrelHost final : public TesselSingleton<FibrelHost>
{
public:
    /// The player left the program, or came back.
    static inline engine::Event<bool> ApplicationPause;

    /// Starts a routine; null when it has ended already or when there is no host any more.
    static engine::RoutineHandle HostFibrel(engine::Routine routine);
    static void StopHostedFibrel(engine::RoutineHandle routine);
    static void StopHostedFibrels();

    void OnApplicationPause(bool isPaused) override { ApplicationPause(isPaused); }
};
