/*
 * Sets the locale variable before it asks for the device, since language and region are expected
 * to follow it, then checks that changes persist.
 */
#include "engine/core/Device.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace engine;

TEST(Device, IsReadFromTheMachineAndCanBeChanged)
{
    setenv("LC_ALL", "pl_PL.UTF-8", 1);
    Device& device = Device::Current();
    EXPECT_EQ(device.language + device.region, "plPL");
    EXPECT_GE(device.processorCount, 1);
    EXPECT_GT(device.memorySize, 100);
    EXPECT_EQ(device.identifier.size(), 32u);

    device.memorySize = 512;
    EXPECT_EQ(Device::Current().memorySize, 512);
}
