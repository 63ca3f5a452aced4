/*
 * Makes short identifiers, by chance or by counting up from the one before as with digits, where a
 * full identifier goes on to a longer one.
 */
#include "framework/pools/SimpleGuid.h"

#include "engine/core/Random.h"

#include <stdexcept>

namespace Stavix::SimpleGuid
{
namespace
{

// In ASCII order, so that identifiers of one length compare as strings in the order they are
// counted.
constexpr std::string_view characters =
    "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

}

std::string NewGuid(std::size_t length)
{
    engine::Random random = engine::Random::Unpredictable();
    std::string guid;
    while (guid.size() < length)
    {
        guid += characters[static_cast<std::size_t>(
            random.Int(0, static_cast<int>(characters.size())))];
    }
    return guid;
}

std::string FirstGuid(std::size_t length)
{
    return std::string(length, characters.front());
}

std::string NextGuid(std::string_view previousGuid, std::size_t maxLength)
{
    std::string guid(previousGuid);
    // From the right, like adding one by hand: in "a9z" the z turns to 0 and the 9 to A, giving
    // "aA0".
    for (auto character = guid.rbegin(); character != guid.rend(); ++character)
    {
        if (*character != characters.back())
        {
            *character = characters[characters.find(*character) + 1];
            return guid;
        }
        *character = characters.front(); // and carry one to the left
    }
    // Only an empty identifier or one of z alone comes here: with a maximum of 3, "zz" gives "000"
    // and "zzz" is refused.
    if (maxLength > 0 && guid.size() >= maxLength)
    {
        throw std::length_error("Unable to create next guid within provided length.");
    }
    return FirstGuid(guid.size() + 1);
}

std::string NextGuidOfLength(std::string_view previousGuid, std::size_t length)
{
    return previousGuid.size() < length ? FirstGuid(length) : NextGuid(previousGuid, length);
}

} // namespace Stavix::SimpleGuid
