#pragma once

#include "game/ui/touch/ObserverCollider.h"
#include "sdk/ui/touch/PreciseTap.h"

/// A touchable thing that tells a tap from a finger that moves on.
class ExtendedObserverCollider final : public PreciseTap<ObserverCollider>
{
public:
    static void Describe(engine::TypeBuilder<ExtendedObserverCollider>& type);
};
