/*
 * Makes the settings of ForceFeedback known by name, so that code which finds fields through type
 * descriptions, as Setup does, can reach them.
 */
#include "engine/carphysics/ForceFeedback.h"

#include "engine/core/TypeBuilder.h"

namespace carphysics
{

void ForceFeedback::Describe(engine::TypeBuilder<ForceFeedback>& type)
{
    type.Field("factor", &ForceFeedback::factor)
        .Field("multiplier", &ForceFeedback::multiplier)
        .Field("smoothingFactor", &ForceFeedback::smoothingFactor)
        .Field("clampValue", &ForceFeedback::clampValue)
        .Field("invertForceFeedback", &ForceFeedback::invertForceFeedback);
}

} // namespace carphysics
