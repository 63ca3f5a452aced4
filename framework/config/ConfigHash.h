#pragma once

#include <string>

namespace Stavix::Data::Config
{

/// Written by the build.
struct ConfigHash
{
    /// The MD5 digest of the configuration file that this program was built with.
    static std::string HashValue;
};

} // namespace Stavix::Data::Config
