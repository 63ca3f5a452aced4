/*
 * Describes the square frame by its base, with no fields added.
 */
#include "game/mission/FrameVisualSquare.h"

#include "engine/core/TypeBuilder.h"

void FrameVisualSquare::Describe(engine::TypeBuilder<FrameVisualSquare>& type)
{
    type.Base<FrameVisual>();
}
