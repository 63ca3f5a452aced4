/*
 * Publishes the echo's two settings under text names through the type builder.
 */
#include "engine/audio/EchoFilter.h"

#include "engine/core/TypeBuilder.h"

namespace engine
{

void EchoFilter::Describe(TypeBuilder<EchoFilter>& type)
{
    type.Field("delay", &EchoFilter::delay).Field("decayRatio", &EchoFilter::decayRatio);
}

} // namespace engine
