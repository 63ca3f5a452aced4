#pragma once

#include <string>

namespace Stavix
{

/// The device's language and region, as they were when they were first asked for.
class SystemLocaleProvider
{
public:
    static const std::string& Language(); ///< ISO 639, two small letters
    static const std::string& Region();   ///< ISO 3166, two capitals
};

} // namespace Stavix
