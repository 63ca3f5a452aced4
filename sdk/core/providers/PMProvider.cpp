/*
 * Pairs each priority and each type with the text that stands for it; a value added to either enum
 * needs its own entry here.
 */
#include "sdk/core/providers/PMProvider.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<PMProviderPriority>& type)
{
    type.Value("on_start", PMProviderPriority::on_start)
        .Value("on_idle", PMProviderPriority::on_idle)
        .Value("on_demand", PMProviderPriority::on_demand)
        .Value("never", PMProviderPriority::never);
}

void Describe(engine::TypeBuilder<PMProviderType>& type)
{
    type.Value("utility", PMProviderType::utility)
        .Value("ad", PMProviderType::ad)
        .Value("mix", PMProviderType::mix);
}
