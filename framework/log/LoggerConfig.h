#pragma once

#include "engine/core/Event.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Type;
template <class T>
class TypeBuilder;
} // namespace engine

/// What decides where log messages go, and which.
namespace Stavix::FilteredLogger
{

/// How grave a message is; filters combine several.
enum class Severity : std::uint32_t
{
    None = 0,
    Info = 1,
    Warning = 2,
    Error = 4,
    All = 7,
};
void Describe(engine::TypeBuilder<Severity>& type);

constexpr Severity operator|(Severity a, Severity b)
{
    return static_cast<Severity>(static_cast<std::uint32_t>(a) | static_cast<std::uint32_t>(b));
}
constexpr bool Overlap(Severity a, Severity b)
{
    return (static_cast<std::uint32_t>(a) & static_cast<std::uint32_t>(b)) != 0;
}

/// The default of filters: every bit, whatever it may come to mean.
inline constexpr Severity everySeverity = static_cast<Severity>(0x7FFFFFFF);

/// Which messages of one part of the program an output takes.
struct CategoryConfig
{
    static void Describe(engine::TypeBuilder<CategoryConfig>& type);

    /// A filter from three switches.
    static Severity EvaluateSeverityFilter(bool logInfo, bool logWarning, bool logError);
    static Severity EvaluateSeverityFilter(const std::array<bool, 3>& switches); ///< in that order

    std::string category; ///< the start of a dotted name: "Stavix.Config"
    Severity logTypeFilter = everySeverity;
    std::uint32_t minimumPriority = 0;
    bool readOnlyCategory = false; ///< for editing tools
};

/// A place that messages are written to. Called from any thread.
class ILoggerOutput
{
public:
    virtual ~ILoggerOutput() = default;

    /// @param context the name of the object that the message is about, or empty
    virtual void Log(std::string_view message, std::uint32_t priority, Severity severity,
                     std::string_view context) = 0;
};

/// Names an output and says what it takes. The logger reads it when it is added.
class ILoggerOutputConfig
{
public:
    virtual ~ILoggerOutputConfig() = default;

    virtual std::vector<CategoryConfig> Categories() const = 0;
    virtual Severity TypeFilter() const = 0;

    /// The class of the output; null for none.
    virtual const engine::Type* OutputProviderType() const = 0;

    /// Whether this one takes the place of the output that is there from the start.
    virtual bool DisableBuiltInOutput() const = 0;
};

using LoggerOutputConfigPtr = std::shared_ptr<ILoggerOutputConfig>;

/// Brings a configuration to the logger. Every registered class of this kind is asked when the
/// logger is made.
class ILoggerOutputConfigLoader
{
public:
    virtual ~ILoggerOutputConfigLoader() = default;

    /// The new configuration and the one that it replaces; either may be null.
    engine::Event<const LoggerOutputConfigPtr&, const LoggerOutputConfigPtr&>
        LoggerOutputConfigChangedFrom;

    /// Whether messages are told apart by the code that writes them.
    virtual bool AutogenerateCategories() const = 0;

    /// Null when there is nothing to configure.
    virtual LoggerOutputConfigPtr Load() = 0;
};

} // namespace Stavix::FilteredLogger
