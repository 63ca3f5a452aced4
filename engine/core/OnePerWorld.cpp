/*
 * Keeps a stack of functions that run when a world ends, and counts the worlds that have ended, by
 * which PerWorld values notice that they must begin anew.
 */
#include "engine/core/OnePerWorld.h"

#include "engine/core/MainThreadQueue.h"

#include <vector>

namespace engine
{

namespace
{

std::vector<void (*)()>& Farewells()
{
    // Never deleted, so it outlives all statics.
    static auto& farewells = *new std::vector<void (*)()>;
    return farewells;
}

int worldsEnded = 0;

} // namespace

void AtEndOfWorld(void (*function)())
{
    Farewells().push_back(function);
}

void EndWhatServedTheWorld()
{
    ClearMainThreadQueue();
    while (!Farewells().empty()) // one may ask for another, which then goes, too
    {
        const auto farewell = Farewells().back();
        Farewells().pop_back();
        farewell();
    }
    ++worldsEnded;
}

int WorldsEnded()
{
    return worldsEnded;
}

} // namespace engine
