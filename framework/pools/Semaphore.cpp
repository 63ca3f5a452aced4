/*
 * Turns nested raises and releases into two signals: of two raises only the first sends Locked, of
 * two releases only the last sends Unlocked.
 */
#include "framework/pools/Semaphore.h"

#include "framework/utility/Exceptions.h"

#include <stdexcept>

namespace Stavix
{

void Semaphore::Raise()
{
    if (++value == 1)
    {
        Locked();
    }
}

void Semaphore::Release()
{
    if (value == 0)
    {
        Exceptions::Throw(
            std::logic_error("Semaphore exception: Value is 0 when trying to release"));
        return;
    }
    if (--value == 0)
    {
        Unlocked();
    }
}

} // namespace Stavix
