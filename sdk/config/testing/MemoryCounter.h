#pragma once

#include "sdk/config/testing/Counter.h"

/// Shows how much memory the device has.
class MemoryCounter final : public Counter
{
public:
    static void Describe(engine::TypeBuilder<MemoryCounter>& type);

    MemoryCounter();

protected:
    void Reset() override;
};
