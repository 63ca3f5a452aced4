/*
 * Registers two inherited tap settings on top of what ObserverCollider describes, which it names
 * directly as its base.
 */
#include "game/ui/touch/ExtendedObserverCollider.h"

#include "engine/core/TypeBuilder.h"

void ExtendedObserverCollider::Describe(engine::TypeBuilder<ExtendedObserverCollider>& type)
{
    type.Base<ObserverCollider>()
        .Field("requirePreciseTap", &ExtendedObserverCollider::requirePreciseTap)
        .Field("movementDistanceClose", &ExtendedObserverCollider::movementDistanceClose);
}
