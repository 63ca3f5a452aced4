#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Short identifiers of digits, capitals and small letters, which sort in the order of their
/// making.
namespace Stavix::SimpleGuid
{

/// One by chance.
std::string NewGuid(std::size_t length);

/// The first of its length: "000".
std::string FirstGuid(std::size_t length);

/// The one after this: "0z" is followed by "10", "zz" by "000". One that would be longer than the
/// maximum is an error; 0 for no maximum.
std::string NextGuid(std::string_view previousGuid, std::size_t maxLength = 0);

/// The same, of the given length; one that would be longer is an error.
std::string NextGuidOfLength(std::string_view previousGuid, std::size_t length);

} // namespace Stavix::SimpleGuid
