#pragma once

#include "sdk/core/providers/IProvider.h"

#include <utility>

/// Takes the touches from the game for a provider, and gives them back once, however often it is
/// asked to.
class TouchesLock
{
public:
    explicit TouchesLock(ITouchesDisablingPossible& itsProvider) : provider(itsProvider) {}

    void Take()
    {
        if (!std::exchange(isTaken, true))
        {
            provider.TouchesDisableEvent();
        }
    }

    void GiveBack()
    {
        if (std::exchange(isTaken, false))
        {
            provider.TouchesEnableEvent();
        }
    }

private:
    ITouchesDisablingPossible& provider;
    bool isTaken = false;
};
