#pragma once

#include "engine/core/Event.h"

namespace Stavix
{

/// Counts who wants something, and tells when the first comes and the last has gone.
class Semaphore
{
public:
    int Value() const { return value; }
    bool IsLocked() const { return value != 0; }
    bool IsUnlocked() const { return value == 0; }

    void Raise();

    /// More releases than raises are an error.
    void Release();

    engine::Event<> Locked;
    engine::Event<> Unlocked;

private:
    int value = 0;
};

} // namespace Stavix
