/*
 * Starts the playback of the boat's animator on the first frame; the animator must be assigned by
 * then.
 */
#include "game/boats/MenuBoatFloating.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"

void MenuBoatFloating::Describe(engine::TypeBuilder<MenuBoatFloating>& type)
{
    type.Field("floating", &MenuBoatFloating::floating);
}

void MenuBoatFloating::OnFirstFrame()
{
    floating->StartPlayback();
}
