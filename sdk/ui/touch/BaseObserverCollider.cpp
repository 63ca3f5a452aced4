/*
 * Describes the two switches that decide when a collider lets go of a finger and whether it takes
 * more.
 */
#include "sdk/ui/touch/BaseObserverCollider.h"

#include "engine/core/TypeBuilder.h"

void BaseObserverCollider::Describe(engine::TypeBuilder<BaseObserverCollider>& type)
{
    type.Field("cancelOnExitCollider", &BaseObserverCollider::cancelOnExitCollider)
        .Field("isMultitouch", &BaseObserverCollider::isMultitouch);
}
