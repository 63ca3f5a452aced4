/*
 * Forwards each call to the one host, which Instance may create on first use; after the host is
 * destroyed, starting gives null and stopping does nothing.
 */
#include "game/scenes/FibrelHost.h"

engine::RoutineHandle FibrelHost::HostFibrel(engine::Routine routine)
{
    const engine::Ref<FibrelHost> host = Instance();
    return host != nullptr ? host->StartRoutine(std::move(routine)) : nullptr;
}

void FibrelHost::StopHostedFibrel(engine::RoutineHandle routine)
{
    if (const engine::Ref<FibrelHost> host = Instance())
    {
        host->StopRoutine(routine);
    }
}

void FibrelHost::StopHostedFibrels()
{
    if (const engine::Ref<FibrelHost> host = Instance())
    {
        host->StopAllRoutines();
    }
}
