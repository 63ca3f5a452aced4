/*
 * Posts work from a second thread, joins it, then drains the queue on the main thread while a
 * string records the order.
 */
#include "engine/core/MainThreadQueue.h"

#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>

using namespace engine;

TEST(MainThreadQueue, WorkPostedWhileItDrainsWaitsForTheNextFrame)
{
    std::string order;
    std::jthread([&] {
        EXPECT_FALSE(IsMainThread());
        RunOnMainThread([&] {
            EXPECT_TRUE(IsMainThread());
            order += "a";
            PostToMainThread([&] { order += "c"; });
            // Already on the main thread, this runs at once, while the c posted just before waits
            // for the second drain.
            RunOnMainThread([&] { order += "!"; });
        });
        // The exception is logged and must not keep b, queued behind it, from running.
        PostToMainThread([] { throw std::runtime_error("broken work"); });
        PostToMainThread([&] { order += "b"; });
    }).join();
    LogCapture log;

    EXPECT_EQ(order, "");
    DrainMainThreadQueue();
    EXPECT_EQ(order, "a!b");
    EXPECT_TRUE(log.Has(LogKind::Exception, "broken work"));
    DrainMainThreadQueue();
    EXPECT_EQ(order, "a!bc");
}
