#pragma once

#include "engine/core/Event.h"

#include <exception>

namespace Stavix
{

class PropertyTree;

/// How the framework reports mistakes of programs and configurations: thrown, or only logged where
/// the configuration says so.
class Exceptions
{
public:
    /// Follows the setting "throwExceptions" of the diagnostics; without it errors are thrown.
    static void Initialize(const PropertyTree* diagnosticsConfig);
    static void Deinitialize();

    /// Returns when errors are not thrown: the caller then goes on as well as it can.
    template <class E>
    static void Throw(const E& error)
    {
        if (throwExceptions)
        {
            throw error;
        }
        Report(error);
    }

    /// An error that is not thrown.
    static inline engine::Event<const std::exception&> WouldThrow;

private:
    static void Follow(const std::string& value);
    static void Report(const std::exception& error);

    static inline bool throwExceptions = true;
};

} // namespace Stavix
