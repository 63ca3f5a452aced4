#pragma once

#include "sdk/core/providers/IProvider.h"

/// Takes the touches from the game for a provider that may have several reasons at once, and gives
/// them back with the last one.
class TouchesLock
{
public:
    explicit TouchesLock(ITouchesDisablingPossible& itsProvider) : provider(itsProvider) {}

    void Take()
    {
        ++count;
        provider.TouchesDisableEvent();
    }

    void GiveBack()
    {
        if (count > 0 && --count == 0)
        {
            provider.TouchesEnableEvent();
        }
    }

private:
    ITouchesDisablingPossible& provider;
    int count = 0;
};
