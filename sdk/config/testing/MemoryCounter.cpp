/*
 * Shows one fixed line with the memory size of the device. Counter calls Reset from Show, so the
 * text is there before the box is drawn, and a tap only writes it again.
 */
#include "sdk/config/testing/MemoryCounter.h"

#include "engine/core/Device.h"
#include "engine/core/TypeBuilder.h"

void MemoryCounter::Describe(engine::TypeBuilder<MemoryCounter>& type)
{
    type.Base<Counter>();
}

MemoryCounter::MemoryCounter()
    : Counter({.positionKey = "PM_MEM_COUNTER_POS",
               .showKey = "PM_MEM_COUNTER_SHOW",
               .defaultPosition = DisplayPositionEnum::BottomCenter,
               .linesCount = 1,
               .width = 0.2f})
{
}

void MemoryCounter::Reset()
{
    // The size of the memory never changes: there is nothing to refresh.
    displayString = "RAM: " + std::to_string(engine::Device::Current().memorySize) + " MB";
}
